/** Where each page's code lies, by its address. */
import type { Component } from 'vue'

export const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/**/parts/**'])
