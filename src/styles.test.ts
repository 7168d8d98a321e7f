/**
 * Styles without `scoped` hold on every page once their component has loaded. So each of their selectors needs a class
 * of its own, which only files that import the component may use too. Otherwise: scope it, or move it to theme.css.
 */
import { expect, test } from 'vitest'

const sources: Record<string, string> = import.meta.glob(['./**/*.vue', './**/*.ts', '!./**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})
const views = Object.keys(sources).filter(file => file.endsWith('.vue'))

const resolve = (from: string, to: string) =>
  new URL(to.replace('@/', '/src/'), `file:///src/${from}`).pathname.replace('/src/', './')
/** What comes along with a file, itself too. */
function bundle(file: string, all = new Set<string>()) {
  if (all.has(file) || !(file in sources)) return all
  all.add(file)
  for (const [, to] of sources[file]!.matchAll(/^(?:import|export) (?:[^']*? from )?'([.@][^']+)'/gm)) {
    const path = resolve(file, to!)
    bundle(path in sources ? path : `${path}.ts`, all)
  }
  return all
}
const bundles = new Map(views.map(file => [file, bundle(file)]))
const related = (one: string, other: string) => bundles.get(one)!.has(other) || bundles.get(other)!.has(one)

const users = new Map<string, string[]>()
for (const file of views) {
  const used = [...sources[file]!.matchAll(/\s(:?)class="([^"]*)"/g)].flatMap(([, bound, text]) =>
    bound
      ? [...text!.matchAll(/'([^']*)'|(?<=[{,]\s*)([\w-]+)(?=\s*[:,}])/g)].flatMap(m => (m[1] ?? m[2]!).split(' '))
      : text!.split(/\s+/),
  )
  for (const name of new Set(used)) users.set(name, [...(users.get(name) ?? []), file])
}

/** The styles of a component that aren't scoped. */
const openStyles = (file: string) =>
  [...sources[file]!.matchAll(/<style>([^]*?)<\/style>/g)]
    .map(([, text]) => text!.replace(/\/\*[^]*?\*\//g, ''))
    .join('')

test('no style reaches a component that does not know of it', () => {
  const clashes = views.flatMap(file => {
    const selectors = [...openStyles(file).matchAll(/([^{};]+)\{/g)]
      .flatMap(([, text]) => text!.split(/,(?![^(]*\))/))
      .map(text => text.trim())
      .filter(selector => !/^(@|from$|to$|[\d.]+%$)/.test(selector))
    return selectors.flatMap(selector => {
      const names = [...selector.matchAll(/\.([a-z][\w-]*)/gi)].map(m => m[1]!)
      const others = names.map(name => (users.get(name) ?? []).filter(user => !related(file, user)))
      return others.every(some => some.length)
        ? [`${file}: ${selector} also styles ${others.flat()[0] ?? 'everything'}`]
        : []
    })
  })
  expect(clashes).toEqual([])
})

test('no two movements have the same name', () => {
  const names = views.flatMap(file => openStyles(file).match(/@keyframes [\w-]+/g) ?? [])
  expect(names.filter((name, at) => names.indexOf(name) !== at)).toEqual([])
})
