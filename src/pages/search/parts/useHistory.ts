/*
 * Keeps one stored array for all users of the phone, with an entry per login id. Both changes
 * write the whole array back, the other users' entries included.
 */
import { ref } from 'vue'
import { onOtherUser } from '@/subjects/account/user'
import { stored } from '@/phone/storage'
import { loginid } from '@/wire/session'

interface SearchHistoryEntry {
  loginId: string
  /** Newest first. */
  historylist: string[]
}
const mainsearch = stored<SearchHistoryEntry[]>('mainsearch', [])
const most = 15

/** The words that this user has searched for on this phone. */
export function useHistory() {
  const others = () => mainsearch.get().filter(({ loginId }) => loginId !== loginid.get())
  const own = () => mainsearch.get().find(({ loginId }) => loginId === loginid.get())?.historylist ?? []
  const historylist = ref(own())
  onOtherUser(() => (historylist.value = own()))

  function remember(word: string) {
    // A known word moves to the front: "b" turns [a, b] into [b, a]. With 15 words kept, a new one
    // pushes out the oldest.
    historylist.value = [word, ...historylist.value.filter(known => known !== word)].slice(0, most)
    mainsearch.set([...others(), { loginId: loginid.get(), historylist: historylist.value }])
  }
  function forget() {
    historylist.value = []
    // Drops the user's entry altogether, so `own` falls back to an empty list.
    mainsearch.set(others())
  }
  return { historylist, remember, forget }
}
