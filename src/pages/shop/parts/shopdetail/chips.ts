import { ref, shallowRef } from 'vue'

/** Rows under a row of chips. The mark returns to the chip whose rows show when those of another one don't arrive. */
export function useChips<T>(load: (chip: number) => Promise<T[] | undefined>) {
  const chosen = ref(0)
  /** Undefined before the first answer. */
  const rows = shallowRef<T[]>()
  /** The rows didn't come, and none are there to show. */
  const failed = ref(false)
  let shown = 0

  async function choose(chip = chosen.value) {
    chosen.value = chip
    if (!rows.value?.length) rows.value = undefined
    failed.value = false
    const found = await load(chip)
    if (chip !== chosen.value) return // another chip was tapped meanwhile
    if (found) shown = chip
    else chosen.value = shown
    rows.value = found ?? rows.value ?? []
    failed.value = !found && !rows.value.length
  }
  return { chosen, rows, failed, choose }
}
