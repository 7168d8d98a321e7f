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

createApp(App).mount('#app')
launch()
