import { computed, ref, watchEffect, type Ref } from 'vue'
import { painted } from './rest'

const step = 3
/** A list that begins with what fills the screen; the rest of its first rows joins a few a frame. */
export function inSteps<T>(rows: Readonly<Ref<readonly T[]>>) {
  const drawn = ref(step)
  watchEffect(() => {
    if (!rows.value.length) drawn.value = step
    else if (drawn.value >= rows.value.length) drawn.value = Infinity
    else void painted().then(() => (drawn.value += step))
  })
  return computed(() => rows.value.slice(0, drawn.value))
}
