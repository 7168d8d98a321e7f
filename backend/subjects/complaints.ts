/** Complaints about shops, as the platform's desk reads them. */
import { complaintTypes, insertComplaint, type Complaint } from '@/subjects/complaints/api'
import { desk } from '../desk'
import { newId, type Member } from '../members'
import { answer, refuse } from '../wire'
import { shopOf } from '../world/shops'

interface Filed extends Complaint {
  id: string
  owner: Member
}
const complaints: Filed[] = []

answer(complaintTypes, () => [
  { typeName: '服务态度', res: '态度冷淡,言语不当,推诿责任,长时间无人接待' },
  { typeName: '施工质量', res: '故障未排除,返工多次,损坏车辆,使用劣质材料' },
  { typeName: '价格收费', res: '与报价不符,重复收费,强制消费' },
  { typeName: '其他问题', res: '虚假宣传,泄露信息,环境脏乱' },
])
answer(insertComplaint, ({ user, fields }) => {
  if (!shopOf(fields.storeId)) refuse('没有找到这家门店', { state: '没有找到这家门店' })
  complaints.unshift({ ...fields, id: newId(), owner: user })
  return { state: '提交成功' }
})

desk('投诉与申报', () =>
  complaints.map(({ id, owner, storeId, type, comment }) => ({
    id,
    text: `${shopOf(storeId)!.store.name}\n${owner.nickname}：${type ? type + '，' : ''}${comment}`,
  })),
)
