/*
 * Installs packages if they are out of date, then runs Vite.
 */
import { bin, install, run } from './tools.mjs'

install()
run(bin('vite'), [])
