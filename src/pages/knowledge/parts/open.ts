import type { TipRecord } from '@/subjects/tips/api'
import { push } from '@/phone/pages'
import { stored } from '@/phone/storage'

/** The address of the tip that the detail page shows. */
export const knowledge = stored('knowledge', '')
export function lookItem(tip: TipRecord) {
  knowledge.set(tip.image)
  void push('/pages/knowledge/knowledgedetail')
}
