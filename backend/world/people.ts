/** Car owners who are no members of the demo: the friends, askers and group members around them. */
import { drawn } from '../pictures'

export interface Person {
  id: string
  name: string
  phone: string
  avatar: string
  introduction: string
  /** Has given up the account since. */
  left?: boolean
}
const people = new Map<string, Person>()
export const everybody = () => [...people.values()]
export const personOf = (id: string) => people.get(id)
export function person(name: string, introduction = '', more: Partial<Person> = {}) {
  const number = String(people.size + 1).padStart(2, '0')
  const who = {
    id: `18600000000000010${number}`,
    name,
    phone: `137001370${number}`,
    avatar: drawn('person', name),
    introduction,
    ...more,
  }
  people.set(who.id, who)
  return who
}
