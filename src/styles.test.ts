import { expect, test } from 'vitest'

/** A style without `scoped` dresses every page, once its component has been loaded. */
const components = import.meta.glob<string>('./**/*.vue', { query: '?raw', import: 'default', eager: true })

test('no two components give the same class its look', () => {
  const owners: Record<string, string[]> = {}
  for (const [file, text] of Object.entries(components)) {
    const styles = [...text.matchAll(/<style>(.*?)<\/style>/gs)].map(([, style]) => style).join('')
    const names = styles.match(/^(\.[\w-]+|@keyframes [\w-]+)(?=,$| \{$)/gm) ?? []
    for (const name of new Set(names)) (owners[name] ??= []).push(file)
  }
  expect(Object.entries(owners).filter(([, files]) => files.length > 1)).toEqual([])
})
