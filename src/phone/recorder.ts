/** The microphone. */
interface Recording {
  sound: Blob
  /** Milliseconds. */
  duration: number
}
const settings = { audioBitsPerSecond: 192_000 }
/** As phones record it, where the browser can. */
const wanted = 'audio/mp4'

/**
 * Records until `stop` is called, at most so long; `done` then has the sound. Undefined when the user lets nobody
 * listen, or the browser can't: it does so on https addresses only.
 */
export async function record(most: number) {
  const stream = await navigator.mediaDevices
    ?.getUserMedia({ audio: { channelCount: 1, sampleRate: 44_100 } })
    .catch(() => undefined)
  if (!stream) return undefined
  const mimeType = MediaRecorder.isTypeSupported(wanted) ? wanted : undefined
  const recorder = new MediaRecorder(stream, { ...settings, mimeType })
  const parts: Blob[] = []
  const start = performance.now()
  let end = 0
  const done = new Promise<Recording>(finish => {
    recorder.ondataavailable = ({ data }) => parts.push(data)
    recorder.onstop = () => {
      end ||= performance.now() // the microphone has gone
      stream.getTracks().forEach(track => track.stop())
      finish({ sound: new Blob(parts, { type: recorder.mimeType }), duration: Math.min(end - start, most) })
    }
  })
  function stop() {
    if (recorder.state === 'inactive') return
    clearTimeout(late)
    end = performance.now()
    recorder.stop()
  }
  const late = setTimeout(stop, most)
  recorder.start()
  return { stop, done }
}
