/** The staff page by page, and the removal of a member. */
import { deleteStaff, listStaff, type StaffMember } from './api'
import { usePagedList } from '@/kit/paged-list'
import { during, toast } from '@/phone/feedback'
import { ask } from '@/wire/ask'

export const useStaff = () =>
  usePagedList<StaffMember>(
    async pageSize => {
      const found = await ask(listStaff, { pageSize })
      return found === undefined ? undefined : (found?.records ?? [])
    },
    { id: member => member.ids },
  )

/** Whether it was done. */
export async function removeMember(id: string) {
  const done = (await during('请求中', ask(deleteStaff, { id }), true)) !== undefined
  if (done) toast('移除成功！', { icon: 'success' })
  return done
}
