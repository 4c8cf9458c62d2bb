/*
 * Checks which state a list or record screen shows for combinations of institute state and query
 * outcome. The first table calls resolveListView directly with a valid starting input and a few
 * changes; the other two go through listViewOfQuery and recordViewOfQuery with query outcomes
 * written by hand. Together they pin the order of the rules: the institute's state is judged
 * first, and the query's own result counts only once an institute is ready.
 */
import { expect, test } from 'vitest'
import { ApiClientError } from './api/error.ts'
import { initialInstituteContextState } from './institute/loadContext.ts'
import { type ListViewInput, listViewOfQuery, recordViewOfQuery, resolveListView } from './listState.ts'

/**
 * One row loaded for A while A is active and ready. Each case overrides only what it is about, so
 * a changed default here affects the whole table.
 */
const shown: ListViewInput<string> = {
  apiMode: true,
  instituteStatus: 'ready',
  instituteErrorMessage: 'Institute message',
  activeInstituteId: 'A',
  resolvedForInstituteId: 'A',
  storedItems: ['row'],
  storedStatus: 'ready',
  storedErrorMessage: null,
}

/**
 * The second item is the number of rows, not the rows themselves.
 */
type Expected = [status: string, rows: number, message: string | null, rowsValid: boolean]

// Rows of A survive a reload or failure of the institute, and a stored 'error' then shows as
// 'ready' without a message. Rows of B are hidden behind 'loading', because they must not appear
// under A. With a null id, rows survive only a failed institute load; when the institute is
// 'ready' without an id, the answer is 'needs_institute'.
test.each<[string, Partial<ListViewInput<string>>, Expected]>([
  ['rows while the institute is read again', { instituteStatus: 'loading' }, ['ready', 1, null, true]],
  [
    'failed rows while the institute is read again',
    { instituteStatus: 'loading', storedStatus: 'error' },
    ['ready', 1, null, true],
  ],
  [
    'rows of another institute while it is read',
    { instituteStatus: 'loading', resolvedForInstituteId: 'B' },
    ['loading', 0, null, false],
  ],
  ['a refused institute list', { instituteStatus: 'forbidden' }, ['forbidden', 0, 'Institute message', false]],
  ['rows after a failed institute load', { instituteStatus: 'error' }, ['ready', 1, null, true]],
  [
    'rows after a failed institute load without an id',
    { instituteStatus: 'error', activeInstituteId: null },
    ['ready', 1, null, true],
  ],
  [
    'no rows after a failed institute load',
    { instituteStatus: 'error', storedItems: [] },
    ['error', 0, 'Institute message', false],
  ],
  ['a choice still to make', { instituteStatus: 'needs_selection' }, ['needs_institute', 0, null, false]],
  ['no institute at all', { instituteStatus: 'empty' }, ['needs_institute', 0, null, false]],
  ['ready without an id', { activeInstituteId: null }, ['needs_institute', 0, null, false]],
  ['rows of the institute that was left', { activeInstituteId: 'B' }, ['loading', 0, null, false]],
  [
    "the screen's own refusal",
    { storedItems: [], storedStatus: 'forbidden', storedErrorMessage: 'No' },
    ['forbidden', 0, 'No', true],
  ],
])('%s', (_, change, expected) => {
  const { status, items, errorMessage, rowsValid } = resolveListView({ ...shown, ...change })
  expect([status, items.length, errorMessage, rowsValid]).toEqual(expected)
})

/**
 * The cases rely on this context being ready with A active. Otherwise the institute's state would
 * decide the result before the query is looked at.
 */
const institute = initialInstituteContextState('A')
const refused = new ApiClientError({ status: 403, code: 'FORBIDDEN', message: 'No' })

// The last two cases differ only in the error: a 403 hides rows that were already loaded, while
// another failure leaves them on screen.
test.each([
  ['still loading', undefined, null, 'loading'],
  ['failed', undefined, new Error('Down'), 'error'],
  ['refused', undefined, refused, 'forbidden'],
  ['loaded', { status: 'ready', items: ['row'] }, null, 'ready'],
  ['loaded, and refused since', { status: 'ready', items: ['row'] }, refused, 'forbidden'],
  ['loaded, with a failed refresh', { status: 'ready', items: ['row'] }, new Error('Down'), 'ready'],
] as const)('a query that is %s', (_, data, error, expected) => {
  // The const assertion makes the items a readonly tuple, so they are copied into an ordinary
  // array that fits the type of a list result.
  const query = { data: data && { ...data, items: [...data.items] }, error }
  expect(listViewOfQuery(institute, query).status).toBe(expected)
})

// A disabled query without data means 'empty', but the missing institute is checked earlier, so
// the last case gives 'needs_institute' although its query is disabled too.
test.each([
  ['whose address names no record', institute, { isEnabled: false }, 'empty', null],
  ['before its record has come', institute, {}, 'loading', null],
  ['after a refusal', institute, { error: refused }, 'forbidden', 'No'],
  ['after a failure', institute, { error: new Error('Down') }, 'error', 'Down'],
  ['without an institute', { ...institute, activeInstituteId: null }, { isEnabled: false }, 'needs_institute', null],
] as const)('a record page %s', (_, context, query, status, errorMessage) => {
  // The case's values are spread last, so they replace the defaults of an enabled query with
  // neither data nor error.
  const view = recordViewOfQuery(context, { data: undefined, error: null, isEnabled: true, ...query })
  expect(view).toEqual({ status, errorMessage })
})
