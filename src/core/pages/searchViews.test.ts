/*
 * Checks that `resolveSearchView` follows aliases and otherwise falls back to the default view for
 * a number, different letter case or an inherited property name.
 */
import { expect, test } from 'vitest'
import { DOCUMENTS_VIEW_CONFIG, FEES_VIEW_CONFIG, resolveSearchView, TRANSPORT_VIEW_CONFIG } from './searchViews.ts'

test.each([
  ['an alias', TRANSPORT_VIEW_CONFIG, 'sos', 'emergencies'],
  ['a view in other letter case', TRANSPORT_VIEW_CONFIG, 'Trips', 'dashboard'],
  ['a number', FEES_VIEW_CONFIG, 7, 'overview'],
  ['a property that every object has', DOCUMENTS_VIEW_CONFIG, 'constructor', 'templates'],
])('%s in the address', (_, config, value, view) => {
  expect(resolveSearchView(value, config)).toBe(view)
})
