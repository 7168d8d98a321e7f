/** Complaints about shops, as the platform's desk reads them. */
import { insertComplaint, type Complaint } from '@/subjects/complaints/api'
import { desk } from '../desk'
import { newId, type Member } from '../members'
import { answer, refuse } from '../wire'
import { shopOf } from '../world/shops'

interface Filed extends Complaint {
  id: string
  owner: Member
}
const complaints: Filed[] = []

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
