/** Types, lint, format, build and tests. Words given behind `npm test --` choose test files. */
import { bin, browser, build, install, run } from './tools.mjs'

install()
const CHROMIUM = browser()
run(bin('vue-tsc'), ['--noEmit'])
run(bin('oxlint'), ['--deny-warnings'])
run(bin('prettier'), ['--check', '--log-level=warn', '.'])
build()
run(bin('vitest'), ['run', ...process.argv.slice(2)], { env: { ...process.env, CHROMIUM } })
