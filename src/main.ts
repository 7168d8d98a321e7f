import './theme.css' // first: what components say of themselves comes after
import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'

createApp(App).mount('#app')
launch()
