/** Runs the built app with its stand-in back end, and a phone-sized browser in front of it. */
import { spawn } from 'node:child_process'
import { chromium, type Browser, type BrowserContext, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, afterEach, expect } from 'vitest'
import type { RouteName } from '@/routes'
import { Test } from '@/wire/codecs'
import type { LoginRecord } from '@/wire/session'

interface DeskSection {
  title: string
  rows: { id: string; text: string; steps: string[] }[]
}

/** One back end for a test file: its demo world is fresh at the start and keeps what the walks do. */
export async function startApp() {
  const server = spawn('node', ['dist/backend/main.js'], {
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const origin = await new Promise<string>((done, failed) => {
    let said = ''
    server.stdout.on('data', text => {
      const found = (said += text).match(/http:\/\/localhost:\d+/)
      if (found) done(found[0])
    })
    server.on('exit', code => failed(new Error(`the back end stopped with ${code}`)))
  })
  const browser: Browser = await chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
  })
  afterAll(async () => {
    await browser.close()
    server.kill()
  })
  const contexts: BrowserContext[] = []
  const errors: string[] = []
  afterEach(async () => {
    await Promise.all(contexts.splice(0).map(context => context.close()))
    expect(errors.splice(0)).toEqual([])
  })

  /** A phone that has never had the app. Errors that the app throws fail the test. */
  async function phone(options: BrowserContextOptions = {}): Promise<Page> {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
      timezoneId: 'Asia/Shanghai',
      baseURL: origin,
      geolocation: { latitude: 30.5702, longitude: 104.0622 },
      permissions: ['geolocation', 'clipboard-read', 'clipboard-write'],
      ...options,
    })
    contexts.push(context)
    const page = await context.newPage()
    page.setDefaultTimeout(10_000)
    page.on('pageerror', error => errors.push(String(error)))
    // They would cover the home whenever its shops have come, and the user's own tab
    await page.addInitScript(() => {
      localStorage.setItem('app.searchTipState', '"search_permanent_close"')
      localStorage.setItem('app.zhiyin1', 'true')
    })
    return page
  }
  /** A phone on which the start guide has been seen. */
  async function usedPhone(options?: BrowserContextOptions) {
    const page = await phone(options)
    await page.addInitScript(() => localStorage.setItem('app.firststart', '"not"'))
    return page
  }
  /** A phone on which a member is signed in. */
  async function memberPhone(phone = '13800138000', password = 'demo2024') {
    const send = async (path: string, fields: Record<string, string>) =>
      (await fetch(`${origin}/api${path}`, { method: 'POST', body: new URLSearchParams(fields) })).text()
    const results = Test(JSON.stringify({ password, type: 1 }), await send('/getPhonePublicKey', { phone }))
    const { data } = JSON.parse(await send('/user/logins', { phone, results })) as { data: LoginRecord }
    const page = await usedPhone()
    await page.addInitScript(({ tokenValue, loginId }) => {
      if (localStorage.getItem('app.token')) return
      const session = {
        token: tokenValue,
        login_id: loginId,
        loginid: `${loginId}_0`,
        logininfo: { tokenValue, loginId },
        [`${loginId}_0-reminderState`]: false,
      }
      for (const [key, value] of Object.entries(session)) localStorage.setItem(`app.${key}`, JSON.stringify(value))
    }, data)
    return page
  }

  const desk = async (): Promise<DeskSection[]> =>
    (await fetch(origin + '/desk', { headers: { accept: 'application/json' } })).json() as Promise<DeskSection[]>
  /** Presses a button at the desk, in the row that holds the given text. */
  async function press(title: string, row: string, step: string) {
    const section = (await desk()).find(s => s.title === title)
    const found = section?.rows.find(r => r.text.includes(row) || r.id === row)
    const body = new URLSearchParams({ title, id: found?.id ?? row, step })
    const reply = await fetch(origin + '/desk', { method: 'POST', body, headers: { accept: 'application/json' } })
    if (!reply.ok) throw new Error(`desk: ${await reply.text()}`)
  }
  return { origin, phone, usedPhone, memberPhone, desk, press }
}

/** The page on top: the covered ones stay in the document. */
export const topPage = (page: Page) => page.locator('.page:not([inert])')
/** Waits until this page is on top, and gives it. */
export async function onPage(page: Page, name: RouteName) {
  const found = page.locator(`.page:not([inert])[data-page="${name}"]`)
  await found.waitFor()
  return found
}
/** Opens the home, which ties the phone to its member: pushes reach it from then on. */
export async function reach(page: Page) {
  const tied = page.waitForResponse('**/user-device/save', { timeout: 30_000 })
  await page.goto('/pages/index/main') // past the advertisement
  await tied
}
/** Plays the app's going to the background and coming back. */
export const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate(now => {
    Object.defineProperty(document, 'hidden', { value: now, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

/** The next call of this address waits until the returned function lets it go. */
export async function holdBack(page: Page, address: string) {
  let go = () => {}
  const held = new Promise<void>(done => (go = done))
  await page.route(address, async route => (await held, await route.continue()), { times: 1 })
  return go
}
/** The next call of this address arrives, but its answer doesn't. */
export const loseAnswer = (page: Page, address: string) =>
  page.route(address, async route => void (await route.fetch(), await route.abort()), { times: 1 })

/** A finger that goes from one place to the other. */
export async function swipe(page: Page, from: [number, number], to: [number, number]) {
  const cdp = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part = 0) => {
    const [x, y] = from.map((start, axis) => start + (to[axis]! - start) * part) as [number, number]
    return cdp.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [{ x, y }] })
  }
  await touch('touchStart')
  for (let part = 0; part <= 1; part += 0.1) {
    await page.evaluate(() => new Promise(requestAnimationFrame)) // a hand isn't faster: it would throw the row too far
    await touch('touchMove', part)
  }
  await touch('touchEnd')
}

/** Waits for a text that the app shows for a moment. */
export const said = (page: Page, text: string) => page.getByRole('status').getByText(text).first().waitFor()

/** Puts a photo from the album where the button asks for one. */
export async function upload(page: Page, button: string) {
  await topPage(page).getByRole('button', { name: button }).tap()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册选择' }).tap()
  await (await chooser).setFiles({ name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from('a picture') })
  await page.getByRole('status').getByText('上传中').first().waitFor({ state: 'hidden' })
}
/** Fields by their placeholders. */
export async function fill(page: Page, fields: Record<string, string>) {
  for (const [placeholder, text] of Object.entries(fields))
    await topPage(page).getByPlaceholder(placeholder, { exact: true }).fill(text)
}
/** Ticks the box, which stays empty until the agreement was read and confirmed. */
export async function agree(page: Page) {
  const tick = () =>
    topPage(page)
      .getByRole('checkbox')
      .tap({ position: { x: 12, y: 20 } })
  await tick()
  const unread = page.locator('.page:not([inert])[data-page="login/rules"]')
  await unread.or(topPage(page).getByRole('checkbox', { checked: true })).waitFor()
  if (!(await unread.count())) return
  const text = page.frameLocator('iframe')
  await text.locator('body').evaluate(() => (location.hash = 'end')) // a link followed in it
  await text.getByRole('button', { name: '同意并继续' }).tap()
  await tick()
}
/** On the login page. */
export async function login(page: Page, phone: string, password: string) {
  await onPage(page, 'login/index')
  await fill(page, { 请输入手机号: phone, 请输入密码: password })
  await agree(page)
  await topPage(page).getByRole('button', { name: '登录', exact: true }).tap()
}
