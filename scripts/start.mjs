/*
 * Installs if needed, builds, then runs the built back end.
 */
import { build, install, run } from './tools.mjs'

install()
build()
run('node', ['dist/backend/main.js'])
