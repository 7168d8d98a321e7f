import { reactive, watch, type ShallowRef } from 'vue'
import { toast } from '@/phone/feedback'

/** Brings a field into sight as soon as something is wrong with it. */
export const useErrorInSight = (box: Readonly<ShallowRef<HTMLElement | null>>, error: () => unknown) =>
  watch(error, now => now && box.value?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }), { flush: 'post' })

/**
 * The digits of what was typed or pasted: a number copied from elsewhere comes with gaps, hyphens, invisible marks and
 * its country. A "+" stays until the country behind it is complete.
 */
export const cleaned = (given: string, kind: 'phone' | 'digits') =>
  kind === 'phone' ? given.replace(/^\W*\+\W*86/, '').replace(/[^\d+]/g, '') : given.replace(/\D/g, '')

/** Checks a form in a fixed order; the first thing wrong is said, and marked at its field until the form changes. */
export function useChecks<F extends object>(form: F) {
  const errors = reactive<Partial<Record<keyof F, string>>>({}) as Partial<Record<keyof F, string>>
  const clear = () => (Object.keys(errors) as (keyof F)[]).forEach(field => delete errors[field])
  watch(form, clear)

  function passes(rules: [field: keyof F, wrong: boolean, text: string][]) {
    clear()
    const failed = rules.find(([, wrong]) => wrong)
    if (!failed) return true
    const [field, , text] = failed
    errors[field] = text
    toast(text)
    return false
  }
  return { errors, passes }
}
