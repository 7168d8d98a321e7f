/**
 * The stack of live pages. The browser's history holds an entry for each of them, with the page's key and the
 * entry's place in the row; whatever moves the history (the app, the back key, forward, a reload), the live pages
 * are then those of the entries below, and on them the page of the entry reached.
 */
import { inject, markRaw, nextTick, onScopeDispose, ref, shallowReactive, shallowRef, watch } from 'vue'
import type { Component, InjectionKey, Ref, ShallowRef } from 'vue'
import { loadView, rows, type PageRow, type Route } from '@/routes'
import { settings } from '@/settings'
import { frontPage, toast } from './feedback'
import { isOutdated } from './release'
import { glide } from './scroll'
import { shieldPage } from './veil'

export type Query = Record<string, string | number | boolean | undefined>
interface Hooks {
  show: () => unknown
  hide: () => unknown
  bottom: () => unknown
  /** The pull ends when the returned promise does. */
  pull: () => unknown
  /** Points from the top. */
  scroll: (top: number) => unknown
  /** A button of the title bar, counted from the left. */
  button: (index: number) => unknown
  /** True keeps the page. */
  back: () => unknown
}

export interface Page {
  id: number
  key: string
  index: number
  /** Without the leading "/pages/". */
  name: string
  address: string
  query: Record<string, string>
  row: PageRow
  view: ShallowRef<Component | undefined>
  failure: Ref<unknown>
  title: Ref<string>
  buttons: Ref<string[]>
  hooks: { [K in keyof Hooks]: Set<Hooks[K]> }
  /** Closes the pop-ups that are open, the last one on top. */
  popups: (() => void)[]
  /** What the page's component exposes. */
  exposed: Record<string, any> | null
  /** The box that scrolls, and the place for pop-ups in it. */
  box: HTMLElement | null
  layer: ShallowRef<HTMLElement | null>
  /** Where the keyboard was when another page covered it. */
  focused?: HTMLElement | null
}

/** Bottom first. */
export const stack = shallowReactive<Page[]>([])
/** The tab pages stay alive beside the stack until the app is relaunched. */
export const tabs = shallowReactive<Page[]>([])
export const top = () => stack.at(-1)
/** The page directly under the given one, if it is alive. */
export const below = (page = top()) => (page ? stack[stack.indexOf(page) - 1] : undefined)

// ---- Addresses

const nameOf = (path: string) => path.replace(/^\/?(pages\/)?/, '').replace(/\/$/, '')
const isTab = (name: string) => !!rows[name]?.tab
export function addressOf(path: string, query: Query = {}) {
  const given = Object.entries(query).filter(([, value]) => value !== undefined)
  const search = new URLSearchParams(given.map(([key, value]) => [key, String(value)])).toString()
  return `/pages/${nameOf(path)}${search && '?' + search}`
}
const here = () => location.pathname + location.search

// ---- Pages

interface Entry {
  key: string
  index: number
}
const entry = () => (history.state ?? { key: '', index: 0 }) as Entry
let serial = 0
const newKey = () => `${Date.now().toString(36)}.${++serial}`

const loaded = new Map<string, Component>()
async function viewOf(path: string) {
  const name = nameOf(path)
  const known = loaded.get(name)
  if (known) return known
  const view = markRaw(await loadView(name))
  loaded.set(name, view)
  return view
}
/** Fetches a page's code ahead of its opening, which tells a failure. */
export const prepare = (path: string) => void viewOf(path).catch(() => {})

async function fill(page: Page) {
  page.failure.value = undefined
  try {
    page.view.value = await viewOf(page.name)
  } catch (error) {
    console.error(error)
    page.failure.value = error
  }
}
/** Builds a page again that failed to load or to draw. */
export async function retry(page: Page) {
  page.view.value = page.failure.value = undefined
  shownPages.delete(page)
  if (await isOutdated()) location.reload()
  else await fill(page)
}

/** Long loading is better seen on the new page than on the old one. */
const patience = 200
async function make(address: string, { key, index }: Entry): Promise<Page> {
  const [path = '', search] = address.split('?')
  const name = nameOf(path)
  const row = rows[name] ?? { title: '页面不存在', bar: 'white' }
  const page: Page = {
    id: ++serial,
    key,
    index,
    name,
    address,
    query: Object.fromEntries(new URLSearchParams(search)),
    row,
    view: shallowRef(loaded.get(name)),
    failure: ref(),
    title: ref(row.title ?? ''),
    buttons: ref([...(row.buttons ?? [])]),
    hooks: {
      show: new Set(),
      hide: new Set(),
      bottom: new Set(),
      pull: new Set(),
      scroll: new Set(),
      button: new Set(),
      back: new Set(),
    },
    popups: shallowReactive([]),
    exposed: null,
    box: null,
    layer: shallowRef(null),
  }
  if (!page.view.value) await Promise.race([fill(page), new Promise(done => setTimeout(done, patience))])
  return page
}

/** A page's mistake doesn't keep anybody on it. */
function run(page: Page | undefined, hook: 'show' | 'hide') {
  for (const f of page?.hooks[hook] ?? [])
    try {
      f()
    } catch (error) {
      console.error(error)
    }
}
const shownPages = new WeakSet<Page>()
/** Called by the frame when a page's component stands. */
export function mounted(page: Page) {
  if (top() === page && !shownPages.has(page)) show(page)
  const call = owed
  owed = undefined
  call?.(page)
}
function show(page: Page) {
  shownPages.add(page)
  run(page, 'show')
}

/** What the phone draws around the page. */
function dressWindow({ title, row }: Page) {
  document.title = title.value || settings.appName
  /** The browser goes through the whole page again after each new value, be it the old one. */
  function dress(name: string, content: string) {
    const meta = document.querySelector<HTMLMetaElement>(`meta[name=${name}]`)!
    if (meta.content !== content) meta.content = content
  }
  dress('theme-color', row.lightStatus ? '#fe5e42' : '#ffffff')
  const keyboard = `interactive-widget=resizes-${row.keyboard === 'slide' ? 'visual' : 'content'}`
  dress('viewport', `width=device-width, initial-scale=1, viewport-fit=cover, ${keyboard}`)
}

/** Brings the live pages in line with the history's present entry. */
async function arrive() {
  const mark = entry()
  const before = top()
  const page =
    [...stack, ...tabs].find(p => p.key === mark.key) ??
    tabs.find(p => p.name === nameOf(location.pathname)) ??
    (await make(here(), mark))
  if (page !== before) {
    await closeDialogs()
    if (before) before.focused = before.box?.querySelector(':is(a, button, [tabindex]):focus-visible')
    // A tap leaves a caret in the text under it, for which the browser would lay out the whole covered page
    getSelection()?.removeAllRanges()
  }
  const stood = !!page.exposed // a new page shows when its component stands
  page.key = mark.key
  page.index = mark.index
  const kept = stack.filter(p => p !== page && p.index < mark.index)
  if (isTab(page.name) && !tabs.includes(page)) tabs.push(page)
  if (before && before !== page && (kept.includes(before) || tabs.includes(before))) run(before, 'hide')
  stack.splice(0, stack.length, ...kept, page)
  if (page !== before) shieldPage()
  frontPage.value = page
  // It was replaced while another page covered it: the address follows now, unless the user has pressed back since.
  if (entry().key === mark.key && page.address !== here() && !isTab(page.name))
    history.replaceState(mark, '', page.address)
  dressWindow(page)
  await nextTick()
  if (before !== page) page.focused?.focus({ preventScroll: true })
  if (stood && before !== page && top() === page) show(page)
}

// ---- Moving the history

let moved: (() => void) | undefined
/**
 * Resolves also when the browser sends no event. It waits long for one: taken for the back key, a late event would close
 * a pop-up, or one page too many.
 */
const moving = (move: () => void, most = 3000) =>
  new Promise<void>(done => {
    const late = setTimeout(() => moved?.(), most)
    moved = () => {
      moved = undefined
      clearTimeout(late)
      done()
    }
    move()
  })
/** Moves to the entry of that place, or to the oldest one left: browsers keep fifty. */
async function reach(index: number) {
  const { navigation } = window as { navigation?: Navigation }
  const by = index - entry().index
  if (!by) return
  if (navigation?.currentEntry) {
    const to = navigation.entries()[Math.max(navigation.currentEntry.index + by, 0)]
    if (!to || to === navigation.currentEntry) return
    return moving(() => {
      const { committed, finished } = navigation.traverseTo(to.key)
      committed?.catch(() => moved?.())
      finished?.catch(() => {})
    })
  }
  // An older browser also counts the links followed inside a web view, and says nothing when it only undoes one
  let most = top()?.box?.querySelector('iframe') ? 400 : undefined
  for (let tries = 5; tries && entry().index !== index; tries--) {
    await moving(() => history.go(Math.max(index - entry().index, 1 - history.length)), most)
    most = 400 // nothing is on its way any more
  }
}

let last: Promise<unknown> = Promise.resolve()
/** Navigation calls run one after another, and each settles. */
function queue<T>(move: () => Promise<T>) {
  const next = last.then(move)
  last = next.catch(error => console.error(error))
  return next
}

/** Closes what lies over the page and belongs to none: dialogs, sheets, viewers. The last one is on top. */
export const dialogs: { close: () => void; back: () => void }[] = shallowReactive([])
/** Lets the back key close it, or ask first; returns what forgets it again. */
export function layOver(close: () => void, back = close) {
  const dialog = { close, back }
  dialogs.push(dialog)
  guardBottom()
  return () => {
    const at = dialogs.indexOf(dialog)
    if (at >= 0) dialogs.splice(at, 1)
  }
}
/** They belong to the page below them, and would cover the next one. */
async function closeDialogs() {
  for (let most = 9; dialogs.length && most; most--) {
    dialogs.at(-1)!.close()
    await nextTick()
  }
}
/** An open pop-up closes first, then the page is asked. */
function held(page: Page) {
  const close = dialogs.at(-1)?.back ?? page.popups.at(-1)
  if (close) {
    close()
    return true
  }
  return [...page.hooks.back].some(hold => hold() === true)
}
/**
 * Nothing of the app lies under its bottom page, so the browser would leave before the page could be asked:
 * a second entry for the same page takes the press.
 */
function guardBottom() {
  const page = top()
  if (!page || stack.length > 1 || entry().index !== page.index || page.index > 0) return
  page.index++
  history.pushState({ key: page.key, index: page.index }, '')
}

addEventListener('popstate', () => {
  if (moved) return moved()
  void queue(async () => {
    const page = top()
    const to = entry()
    if (page && to.index < page.index) {
      const bottom = to.key === page.key
      const hold = held(page)
      if (hold) {
        if (bottom) page.index = to.index
        else return reach(page.index)
      } else if (bottom) {
        page.index = to.index
        return void history.back()
      }
    }
    await arrive()
  })
})

// ---- What pages call

let running = ''
/** Opens a page on top. A second tap while the page is on its way is dropped. */
export function push(path: Route, query?: Query): Promise<void> {
  return open(addressOf(path, query))
}
function open(address: string): Promise<void> {
  const name = nameOf(address.split('?')[0]!)
  if (isTab(name)) return switchTab(`/pages/${name}` as Route)
  if (address === running) return Promise.resolve()
  running = address
  return queue(async () => {
    history.pushState({ key: newKey(), index: entry().index + 1 }, '', address)
    await arrive()
  }).finally(() => (running = ''))
}

let leaving: Page | undefined
/**
 * Back by n pages. Where there aren't as many, the home tab is what lies below them. The second of two quick taps on
 * what closes a page would close the next one too: it is dropped.
 */
export function back(n = 1): Promise<unknown> {
  const page = top()
  if (page && page === leaving) return last
  leaving = page
  return goBack(n).finally(() => (leaving = undefined))
}
const goBack = (n: number) =>
  queue(async () => {
    const page = top()
    if (!page) return
    const live = Math.min(n, stack.length - 1)
    const target = stack[stack.length - 1 - live]!
    // Pages further down aren't built yet after a reload or a link; the history still knows them.
    const further = n - live
    await reach(target.index - Math.min(further, target.index))
    const beyond = further > target.index || (further > 0 && entry().key === target.key)
    if (beyond && !rows[nameOf(location.pathname)]?.root) return replaceBottom('/pages/index/main')
    await arrive()
  })
/** Back by one page, whose place this one takes. */
export const replaceBelow = (address: string) =>
  queue(async () => {
    await reach(Math.max(entry().index - 1, 0))
    const { key, index } = entry()
    if (index === 1) {
      await reach(0) // the bottom page may have two entries
      if (entry().key !== key) await reach(1)
    }
    history.replaceState({ key: newKey(), index: entry().index }, '', address)
    await arrive()
  })
let pressed = 0
/** As if the back key was pressed: the page may hold. The second of two quick taps would leave the next page too. */
export function pressBack() {
  const page = top()
  if (Date.now() - pressed < 300 || !page || held(page)) return
  pressed = Date.now()
  void back()
}
/** On a keyboard the back key for what lies over the page; within a composition it belongs to that. */
addEventListener('keydown', ({ key, isComposing }) => {
  const over = dialogs.length || top()?.popups.length || top()?.row.popup
  if (key === 'Escape' && !isComposing && over) pressBack()
})

async function replaceBottom(path: string, query?: Query) {
  await reach(0)
  history.replaceState({ key: newKey(), index: 0 }, '', addressOf(path, query))
  await arrive()
}
/** Ends all pages, the tabs too, and opens this one. */
export const relaunch = (path: Route, query?: Query) =>
  queue(async () => {
    tabs.splice(0) // the one on screen stays in the stack until the new page stands
    await replaceBottom(path, query)
  })
/** Ends the tab pages under the top one: each is built anew when the user comes to it. */
export const renewTabs = () =>
  queue(async () => {
    tabs.splice(0)
    stack.splice(0, stack.length, ...stack.filter(page => page === top() || !page.row.tab))
  })
/** Shows a tab and closes the pages above the tabs. */
export const switchTab = (path: Route) => queue(() => replaceBottom(path))

/** Opens an address that came from outside: only pages of this app, and a tab as a tab. False when there is none. */
export function openLink(link: string) {
  if (!link) return false // it would name the present page
  const url = new URL(link, location.origin + (top() ? `/pages/${top()!.name}` : '/pages/'))
  const name = nameOf(url.pathname)
  if (!rows[name]) return false
  void open(addressOf(name, Object.fromEntries(url.searchParams)))
  return true
}

/** Takes the place of the given page, also while others cover it. */
const replacePage = (page: Page, path: Route, query?: Query) =>
  queue(async () => {
    const at = stack.indexOf(page)
    if (at < 0) return
    const address = addressOf(path, query)
    if (page === top()) {
      history.replaceState({ key: newKey(), index: entry().index }, '', address)
      return arrive()
    }
    stack[at] = await make(address, page)
  })
export const replaceTop = (path: Route, query?: Query) => {
  const page = top()
  return page ? replacePage(page, path, query) : relaunch(path, query)
}

let owed: ((page: Page) => unknown) | undefined
/** Calls a method of the page below, where it has one. After a reload that page is built first, on the way back. */
export function callBelow(method: string, ...args: unknown[]) {
  const call = (page: Page) => page.exposed?.[method]?.(...args)
  const page = below()
  if (page) call(page)
  else owed = call
}
/** Waits until the navigation calls made so far are through. */
export const settled = () => last

// ---- What scrolls

/** A page, or a part of one that scrolls by itself: for what lies in it, that part is the page that scrolls. */
export interface ScrollBox {
  box: HTMLElement | null
  hooks: Pick<Page['hooks'], 'bottom' | 'scroll'>
}
export const scrollKey: InjectionKey<ScrollBox> = Symbol('scrollBox')
/** Tells of each scroll, and once of each coming near the end, within so many points. */
export function tellScrolls(of: ScrollBox, near = 300) {
  let told = 0 // the height at which the end was last told
  return () => {
    const { scrollTop, clientHeight, scrollHeight } = of.box!
    of.hooks.scroll.forEach(f => f(scrollTop))
    if (scrollHeight - clientHeight - scrollTop > near) told = 0
    else if (told !== scrollHeight) {
      told = scrollHeight
      of.hooks.bottom.forEach(f => f())
    }
  }
}

// ---- What a page's set-up uses

export const pageKey: InjectionKey<Page> = Symbol('page')
export function usePage() {
  const page = inject(pageKey)!
  const scrolling = inject(scrollKey, page)
  return {
    /** The values of the address, as texts. */
    query: page.query,
    /** Outlives a reload; the same page opened anew has another. */
    key: page.key,
    title: page.title,
    buttons: page.buttons,
    replace: (path: Route, query?: Query) => replacePage(page, path, query),
    isOnTop: () => top() === page,
    /** A toast, unless the user has left the page meanwhile. */
    say: (...notice: Parameters<typeof toast>) => void (top() === page && toast(...notice)),
    /** Whether the page is longer than the screen. */
    scrolls: () => !!scrolling.box && scrolling.box.scrollHeight > scrolling.box.clientHeight,
    /** How many screens lie below the one that shows. */
    screensLeft() {
      const { scrollTop, clientHeight, scrollHeight } = scrolling.box!
      return (scrollHeight - scrollTop) / clientHeight - 1
    },
    below: () => below(page),
    scrollTo(offset: number, smooth = true) {
      if (scrolling.box && smooth) glide(scrolling.box, offset)
      else scrolling.box?.scrollTo(0, offset)
    },
    /** Brings an element to the top edge, or to the title bar there, less an offset in points. */
    scrollToElement(element: Element | null | undefined, offset = 0) {
      if (!element || !scrolling.box) return
      const bar = parseFloat(getComputedStyle(scrolling.box).scrollPaddingTop) || 0 // set by the title bar
      const edge = scrolling.box.getBoundingClientRect().top + bar
      const by = element.getBoundingClientRect().top - edge
      glide(scrolling.box, scrolling.box.scrollTop + by - offset)
    },
  }
}
const hook =
  <K extends keyof Hooks>(name: K) =>
  (f: Hooks[K]) => {
    const page = inject(pageKey)!
    const hooks: Page['hooks'] = { ...page.hooks, ...inject(scrollKey, page).hooks }
    hooks[name].add(f)
    onScopeDispose(() => hooks[name].delete(f))
  }
/** Each time the page comes to the front: opened, uncovered, or the app returns from the background. */
export const onShow = hook('show')
export const onHide = hook('hide')
export const onReachBottom = hook('bottom')
export const onPullDown = hook('pull')
export const onPageScroll = hook('scroll')
export const onBarButton = hook('button')
/** The back key or the bar's arrow; true keeps the page. Calls of back() don't ask. */
export const onBackPress = hook('back')
/** While something of the page is open, the back key closes it and keeps the page. */
export function closedByBack(open: () => boolean, close: () => void) {
  const { popups } = inject(pageKey)!
  const forget = () => {
    const index = popups.indexOf(close)
    if (index >= 0) popups.splice(index, 1)
  }
  watch(
    open,
    now => {
      forget()
      if (!now) return
      popups.push(close)
      guardBottom()
    },
    { immediate: true },
  )
  onScopeDispose(forget)
}

// ---- Start

const covers = new Set<string>()
/** Another app takes the screen, or gives it back. The page shows again once none is left before it. */
export function coverApp(by: string, covered: boolean) {
  const before = covers.size
  if (covered) covers.add(by)
  else covers.delete(by)
  if (!before !== !covers.size) run(top(), covers.size ? 'hide' : 'show')
}
document.addEventListener('visibilitychange', () => coverApp('background', document.hidden))

/** The entry page, unless the address names another: that one then stands above the home tab. */
export const start = (entryPage: Route, firstReady: () => Promise<unknown>) =>
  queue(async () => {
    const name = nameOf(location.pathname)
    const row = rows[name]
    if (!row || name === nameOf(entryPage) || name === 'index/start') {
      history.replaceState({ key: newKey(), index: 0 }, '', addressOf(entryPage))
    } else {
      prepare(name) // its code travels meanwhile
      await firstReady()
      if (!history.state?.key) {
        const address = here()
        const home = isTab(name) ? address : addressOf('/pages/index/main')
        history.replaceState({ key: newKey(), index: 0 }, '', home)
        if (!isTab(name)) history.pushState({ key: newKey(), index: 1 }, '', address)
      }
    }
    await arrive()
  })
