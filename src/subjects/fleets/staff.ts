/** The staff page by page, and the removal of a member. */
import { deleteStaff, listStaff } from './api'
import { carryOut } from './carry-out'
import { usePagedList } from '@/kit/paged-list'
import { ask } from '@/wire/ask'

export const useStaff = () => usePagedList(pageSize => ask(listStaff, { pageSize }), { id: member => member.ids })

/** Whether it was done. */
export const removeMember = (id: string) => carryOut(ask(deleteStaff, { id }), '移除成功！')
