import { parseSearchWith, stringifySearchWith } from '@tanstack/react-router'
import { expect, test } from 'vitest'
import { addressWithFilters, filtersOfAddress } from './useAddressFilters.ts'

const defaults = { q: '', class: 'all', page: '1' }
const write = stringifySearchWith(JSON.stringify, JSON.parse)
const read = parseSearchWith(JSON.parse)

test.each([
  [{ class: '5', page: '3' }, '?class=5&page=3'],
  [{ q: 'A&B +91' }, '?q=A%26B+%2B91'],
  [{ q: '007' }, '?q=007'],
  [{ q: '1e5' }, '?q=%221e5%22'],
  [{ q: '', class: 'all' }, ''],
])('%o is stored in the URL and read back unchanged', (filters, address) => {
  const search = addressWithFilters({ q: 'old' }, { q: '', ...filters }, defaults)
  expect(write(search)).toBe(address)
  expect(filtersOfAddress(read(address), defaults)).toEqual({ ...defaults, ...filters })
})
