/** A camera's live picture in a page's video element, as long as the page stands. */
import { onScopeDispose, ref } from 'vue'

export function useCamera(video: () => HTMLVideoElement | null) {
  const running = ref(false)
  let stream: MediaStream | undefined
  let latest = 0

  function stop() {
    latest++
    running.value = false
    stream?.getTracks().forEach(track => track.stop())
    stream = undefined
  }
  onScopeDispose(stop)

  /** Whether it runs; undefined when it was stopped meanwhile. */
  async function start(facingMode: 'environment' | 'user' = 'environment') {
    stop()
    const mine = latest
    let opened: MediaStream | undefined
    try {
      // Missing on pages that came without encryption
      opened = await navigator.mediaDevices.getUserMedia({ video: { facingMode, width: 1280 } })
      if (mine === latest) {
        stream = opened
        video()!.srcObject = stream
        await video()!.play()
        running.value = mine === latest
      }
    } catch {
      // refused, in use, or not there
    }
    if (mine === latest) return running.value
    opened?.getTracks().forEach(track => track.stop())
    return undefined
  }

  /** The present picture. */
  function snapshot() {
    const { videoWidth: width, videoHeight: height } = video()!
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    canvas.getContext('2d')!.drawImage(video()!, 0, 0)
    return new Promise<Blob | null>(done => canvas.toBlob(done, 'image/jpeg', 0.85))
  }
  return { running, start, stop, snapshot }
}
