/** What start, test and dev share. */
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'

// Runs on import, before any step of the calling script, so relative paths like `node_modules`
// resolve from the project's root wherever it was started.
process.chdir(dirname(dirname(fileURLToPath(import.meta.url))))

/**
 * Blocks until the command ends, so steps run in order, and a failure ends the whole script with
 * the same code. The status is null when a command can't start or is killed; that becomes 1.
 */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}
export const bin = name => `node_modules/.bin/${name}`

/** Installs the packages on a fresh clone, and after the list of packages has changed. */
export function install() {
  const marker = 'node_modules/.package-lock.json'
  // npm rewrites the marker when it installs, so a newer `package-lock.json` means the packages
  // are out of date.
  if (existsSync(marker) && statSync(marker).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages...')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
}

export function build() {
  run(bin('vite'), ['build', '--logLevel=warn'])
  // The back end gets its own build, after the front end's.
  run(bin('vite'), ['build', '--logLevel=warn', '--ssr', 'backend/main.ts'])
}

const onPath = name => spawnSync('which', [name], { encoding: 'utf8' }).stdout.trim()
const hasChineseFont = () => spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout?.trim()

/** Chromium for the walks, with a font that can draw the app's words. */
export function browser() {
  // A function, so that it looks again after the installation below.
  const found = () => process.env.CHROMIUM || onPath('chromium') || onPath('google-chrome')
  if (found() && (process.platform !== 'linux' || hasChineseFont())) return found()
  const debian = existsSync('/etc/os-release') && /debian|ubuntu/i.test(readFileSync('/etc/os-release', 'utf8'))
  // Only root can install with `apt-get`.
  if (debian && process.getuid?.() === 0) {
    console.log('Installing Chromium and a Chinese font...')
    const options = {
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      stdio: ['ignore', 'ignore', 'inherit'],
    }
    run('apt-get', ['update', '-qq'], options)
    run(
      'apt-get',
      ['install', '-y', '-qq', '--no-install-recommends', 'chromium', 'fonts-noto-cjk', 'fontconfig'],
      options,
    )
  }
  // Here a browser is enough, even without the font.
  if (found()) return found()
  console.error('The tests need Chromium and fonts-noto-cjk: install them, or name a browser in CHROMIUM.')
  process.exit(1)
}
