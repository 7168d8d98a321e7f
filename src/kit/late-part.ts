import { defineAsyncComponent, h, shallowRef, type Component } from 'vue'
import FailedState from './FailedState.vue'
import { isOutdated } from '@/phone/release'

/** A part of a page that is downloaded when it first shows. Should it not arrive, its place offers another try. */
export function latePart<T extends Component>(load: () => Promise<{ default: T }>) {
  const again = shallowRef<() => void>()
  async function retry() {
    const tryAgain = again.value
    again.value = undefined
    if (await isOutdated()) location.reload()
    else tryAgain?.()
  }
  return defineAsyncComponent({
    loader: load,
    delay: 0,
    loadingComponent: () => again.value && h(FailedState, { onRetry: retry }),
    onError: (_, tryAgain) => (again.value = tryAgain),
  })
}

/** A part that only opens over a page, and has no place to offer another try in: it is fetched until it is there. */
export const hiddenPart = <T extends Component>(load: () => Promise<{ default: T }>) =>
  defineAsyncComponent({ loader: load, onError: (_, tryAgain) => void setTimeout(tryAgain, 5000) })
