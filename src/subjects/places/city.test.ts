/*
 * Checks how a city's name is cut out of a region or an address, and how the shipped table is
 * searched and grouped.
 */
import { expect, test } from 'vitest'
import table from './city-table.json'
import { cityIn, cityNameOf } from './city'
import { cityGroups, findCities } from './city-table'

// A first part with 市 wins. Otherwise the second is cut at 市, or else at 自治, and stays whole when
// it has neither, as 吐鲁番地区 does. A "_" at the very start separates nothing.
test.each([
  ['四川省_成都市', '成都'],
  ['成都市_武侯区', '成都'],
  ['四川省_阿坝藏族羌族自治州', '阿坝藏族羌族'],
  ['新疆维吾尔自治区_吐鲁番地区', '吐鲁番地区'],
  ['香港特别行政区_香港', '香港'],
  ['成都', '成都'],
  ['_武侯区', '_武侯区'],
])('the city of %s is %s', (region, city) => {
  expect(cityNameOf(region)).toBe(city)
})

test.each([
  ['四川省成都市锦江区红星路三段1号', '成都'],
  ['广西壮族自治区南宁市青秀区', '南宁'],
  ['重庆市渝中区解放碑', '重庆'],
])('%s is in %s', (address, city) => {
  expect(cityIn(address)).toBe(city)
})

test.each([
  ['cd', '成都 承德 常德'],
  ['zz', '郑州 漳州 株洲 枣庄 长治'],
  ['都', '成都'],
  ['xyz', ''],
])('%s finds %s', (text, names) => {
  expect(findCities(text).map(({ name }) => name)).toEqual(names.split(' ').filter(Boolean))
})

test('the table holds every city once, by letter', () => {
  const { list } = table.data
  expect(new Set(list.map(({ citycode }) => citycode)).size).toBe(table.statistics.total)
  expect(list.map(({ pinyin }) => pinyin)).toEqual(list.map(({ pinyin }) => pinyin).toSorted())
  // The first two entries of the alphabet have no group here; the others must follow the order in
  // which the groups were first filled.
  expect([...cityGroups.keys()]).toEqual(table.data.alphabet.slice(2))
})
