import { ref } from 'vue'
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
  const loginId = loginid.get()
  const entries = () => mainsearch.get().filter(entry => entry.loginId !== loginId)
  const historylist = ref(mainsearch.get().find(entry => entry.loginId === loginId)?.historylist ?? [])

  function remember(word: string) {
    historylist.value = [word, ...historylist.value.filter(known => known !== word)].slice(0, most)
    mainsearch.set([...entries(), { loginId, historylist: historylist.value }])
  }
  function forget() {
    historylist.value = []
    mainsearch.set(entries())
  }
  return { historylist, remember, forget }
}
