/**
 * The files beside this one tell a measuring tool what to open and to tap, and what must be there then. Those that start
 * on a phone in use need this first. It stops the launch advertisement of the running stand-in, and keeps what a first
 * start leaves on the phone. Run it after each start of the stand-in: node test/measure/later-start.mjs
 */
import { chromium } from 'playwright-core'

const origin = 'http://localhost:5180'
const press = new URLSearchParams({ title: '开屏广告', id: '501', step: '停止投放' })
await fetch(origin + '/desk', { method: 'POST', body: press })

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' })
const context = await browser.newContext({
  baseURL: origin,
  geolocation: { latitude: 30.5702, longitude: 104.0622 },
  permissions: ['geolocation'],
})
const page = await context.newPage()
await page.goto('/')
await page.getByLabel('跳过').first().click()
await page.getByText('不再弹出').click()
await page.getByRole('button', { name: '去开启' }).click()
await page.getByText('未开启位置权限').waitFor({ state: 'detached' })
await page.waitForFunction(() => localStorage.getItem('app.currentLocation'))
await context.storageState({ path: 'test/measure/later-start.json' })
await browser.close()
