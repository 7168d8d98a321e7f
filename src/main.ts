// First: components refine what it says
import './theme.css'
import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'

createApp(App).mount('#app')
launch()
