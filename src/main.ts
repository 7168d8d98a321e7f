// First: components refine what it says
import './theme.css'
import { createApp } from 'vue'
import App from './app/App.vue'
import { launch } from './app/launch'

// A picture that doesn't arrive leaves a grey place, not the browser's torn sheet.
const mark = ({ type, target }: Event) =>
  target instanceof HTMLImageElement && target.toggleAttribute('data-missing', type === 'error')
for (const event of ['error', 'load']) document.addEventListener(event, mark, true)
addEventListener('online', () => {
  for (const picture of document.querySelectorAll<HTMLImageElement>('img[data-missing]'))
    picture.setAttribute('src', picture.src)
})

/** A foreign page shown inside the app could hold the app once more, signed in, and have its readers tap there unseen. */
function isHeldInside() {
  try {
    return self !== top && !frameElement && !!top!.document
  } catch {
    return false // the window is somebody else's: nobody is signed in there
  }
}
if (!isHeldInside()) {
  createApp(App).mount('#app')
  launch()
}
