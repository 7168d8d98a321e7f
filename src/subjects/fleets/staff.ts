/** The staff page by page, and the removal of a member. */
import { deleteStaff, listStaff } from './api'
import { carryOut } from './carry-out'
import { usePagedList } from '@/kit/paged-list'
import { ask } from '@/wire/ask'

export const useStaff = () => usePagedList(pageSize => ask(listStaff, { pageSize }), { id: member => member.ids })

/** At the foot of the lists of staff and of their cars. */
export const footTexts = { loading: '加载中', noMore: '没有更多' }
/** Whether it was done. */
export const removeMember = (id: string) => carryOut(ask(deleteStaff, { id }), '移除成功！')
