/** A shop's people: its list of them, and each one's own card. */
import { staffCard, storeWorList } from '@/subjects/staff/api'
import { split } from '@/wire/split'
import { drawn } from '../pictures'
import { answer, refuse } from '../wire'
import { evaluationsOf, mean } from '../world/comments'
import { shopOf } from '../world/shops'
import { staffOf, workerOf, type Worker } from '../world/staff'

/**
 * Answers a shop's list of workers and the card of a single one. Both take the worker from the
 * world's staff and count, through saidOf, the evaluations of the shop that carry the worker's id.
 * Nothing is stored here, so a new evaluation shows in the next answer.
 */
const saidOf = ({ storeId, worId }: Worker) => evaluationsOf(storeId).filter(e => e.worId === worId)

answer(storeWorList, ({ fields: { storeId } }) =>
  staffOf(storeId).map(worker => {
    const { worId, name, title, life, singular, praise } = worker
    // Fetched once for count, score and comment. Stars of 4, 5 and 5 give 4.7; without evaluations
    // the score is 0 and the comment empty.
    const said = saidOf(worker)
    return {
      worId,
      name,
      avatar: drawn('person', name),
      title,
      life,
      singular,
      praise,
      commentSize: said.length,
      score: said.length ? Number(mean(said.map(e => e.worStar)).toFixed(1)) : 0,
      comment: said.find(e => e.worComment)?.worComment ?? '',
    }
  }),
)

answer(staffCard, ({ fields: { worId } }) => {
  const worker = workerOf(worId) ?? refuse('该技师已离职')
  const { storeId, name, certified, title, skill, introduction, certificates, praise, singular } = worker
  const known = split(shopOf(storeId)!.store.model)
  // Only a certified worker gets a name and a nickname, made of the name's first character. model
  // and certificate go out as JSON text, not as lists.
  return {
    nickname: certified ? `${name.slice(0, 1)}师傅` : null,
    name: certified ? name : null,
    avatar: drawn('person', name),
    title,
    praiseSize: praise,
    commentSize: saidOf(worker).length,
    singular,
    model: JSON.stringify(known.map(model => ({ logo: drawn('brand', model), model }))),
    skill,
    introduction,
    certificate: JSON.stringify(certificates),
    storeId,
  }
})
