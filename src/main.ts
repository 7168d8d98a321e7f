import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'
import './theme.css'

createApp(App).mount('#app')
launch()
