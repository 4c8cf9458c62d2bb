/*
 * Runs `withWaitingChanges` on a table of cases, each with a read path, the answer to it, the
 * writes that wait and the answer that should be shown. `waiting` lets a case list its writes
 * oldest first and then reverses them, because the function expects the newest first and turns
 * them round again before applying them. The function takes all its input as arguments, so no case
 * needs a stored queue, a network or a set-up step, and their order does not matter.
 */
import { expect, test } from 'vitest'
import { withWaitingChanges } from './waitingReads.ts'

/**
 * Has to pass `isUuid`. Otherwise a change at `/students/<id>` would be stored under its path, and
 * no row of a list would be found by its `id`.
 */
const AARAV = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
/**
 * Stands for a student, for the guardian inside `aarav` and for the institute in `SETTINGS`.
 * Because changes are looked up by id at every depth, deleting this student also empties
 * `aarav.guardians`, as several cases expect.
 */
const DIYA = '0b2d7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
/**
 * Ends with an id, so a change here is stored under the id alone and reaches both the single
 * record and its row in `LIST`.
 */
const STUDENT = `/api/v1/students/${AARAV}`
/**
 * Ends with a word, not an id, so a change is stored under the whole path. It is applied to the
 * outermost object of the answer, which has no `id` here.
 */
const SETTINGS = `/api/v1/institutes/${DIYA}/settings`
/**
 * The query is read as filters. No row has a `limit` field, so that value is undefined before and
 * after a change and removes nothing.
 */
const LIST = '/api/v1/students?limit=100'

/** Writes as the queue keeps them; given oldest first, as they were made. */
const waiting = (...writes: [method: string, path: string, body?: object | null, expectedFields?: object | null][]) =>
  writes
    .map(([method, path, body = null, expectedFields], index) => ({
      id: String(index),
      op: 'update' as const,
      module: '',
      label: '',
      payload: { kind: 'admin-api', method, path, body, expectedFields },
      createdAt: '',
      attempts: 0,
      status: 'pending' as const,
    }))
    .reverse()

/**
 * `displayName` equals first name plus surname, so it follows a new surname. `bloodGroup` is null,
 * which accepts a value of any type. The guardian has no `house`, so moving Diya to another house
 * leaves this nested entry as it is.
 */
const aarav = {
  id: AARAV,
  firstName: 'Aarav',
  surname: 'Sharma',
  displayName: 'Aarav Sharma',
  house: 'Banyan',
  bloodGroup: null,
  guardians: [{ id: DIYA, name: 'Diya' }],
}
/**
 * 'Didi' differs from 'Diya Rao', so the display name stays when the surname changes. There is no
 * `bloodGroup` field, so the filter `blood_group=O%2B` sees no difference and keeps the row.
 */
const diya = { id: DIYA, firstName: 'Diya', surname: 'Rao', displayName: 'Didi', house: 'Peepal' }

// In the first case, 'Earlier' and 'B+' are applied first. The second write then sets `house` to
// 'Later', while its undefined `blood_group` is dropped before merging, so 'B+' survives.
test.each<[string, string, unknown, ReturnType<typeof waiting>, unknown]>([
  [
    'a record shows the last of several changes',
    STUDENT,
    aarav,
    waiting(
      ['PATCH', STUDENT, { house: 'Earlier', blood_group: 'B+' }],
      ['PATCH', STUDENT, { house: 'Later', blood_group: undefined }],
    ),
    { ...aarav, house: 'Later', bloodGroup: 'B+' },
  ],
  [
    'a page of a list shows the change and leaves out the deleted student',
    LIST,
    { data: [aarav, diya], next_cursor: 'x' },
    waiting(['PATCH', STUDENT, { house: null }], ['DELETE', `/api/v1/students/${DIYA}`]),
    { data: [{ ...aarav, house: null, guardians: [] }], next_cursor: 'x' },
  ],
  [
    'the display name follows first name and surname, unless another one was typed',
    LIST,
    [aarav, diya],
    waiting(['PATCH', STUDENT, { surname: 'Rao' }], ['PATCH', `/api/v1/students/${DIYA}`, { surname: 'Sen' }]),
    [
      { ...aarav, surname: 'Rao', displayName: 'Aarav Rao' },
      { ...diya, surname: 'Sen' },
    ],
  ],
  [
    'a list with some changed rows is shown as `expectedFields` gives it',
    STUDENT,
    aarav,
    waiting(['PATCH', STUDENT, { guardians: [{ name: 'Some' }] }, { guardians: [{ id: '1', name: 'All' }] }]),
    { ...aarav, guardians: [{ id: '1', name: 'All' }] },
  ],
  [
    'nested settings keep the fields that a change does not set',
    SETTINGS,
    { settings: { theme: 'plain', profile: { name: 'Neemgrove', vision: 'Old', awards: [] } } },
    waiting(
      ['PATCH', SETTINGS, { settings: { profile: { vision: 'New' } } }],
      ['PATCH', SETTINGS, { settings: { profile: { awards: [{ title: 'Clean campus' }] } } }],
    ),
    {
      settings: { theme: 'plain', profile: { name: 'Neemgrove', vision: 'New', awards: [{ title: 'Clean campus' }] } },
    },
  ],
  [
    'unknown fields and values of another type are ignored',
    STUDENT,
    aarav,
    waiting(['PATCH', STUDENT, { house: 7, guardians: ['x'], section_ids: ['y'] }]),
    aarav,
  ],
  [
    'an action shows its effect, in order with the other changes',
    LIST,
    [aarav, diya],
    waiting(
      ['PATCH', STUDENT, { house: 'Earlier' }],
      ['POST', `${STUDENT}/move`, { why: 'x' }, { house: 'Moved' }],
      ['POST', `/api/v1/students/${DIYA}/reset-credentials`, { house: 'No member' }],
    ),
    [{ ...aarav, house: 'Moved' }, diya],
  ],
  [
    'a filtered list leaves out records that no longer match',
    '/api/v1/students?blood_group=O%2B&house=Banyan',
    [aarav, { ...diya, house: 'Banyan' }],
    waiting(
      ['POST', `${STUDENT}/move`, {}, { house: 'Moved' }],
      ['PATCH', `/api/v1/students/${DIYA}`, { surname: 'Sen', house: 'Banyan' }],
    ),
    [{ ...diya, surname: 'Sen', house: 'Banyan' }],
  ],
  [
    'an action that removes its record from the lists',
    LIST,
    [aarav, diya],
    waiting(['PATCH', `/api/v1/students/${DIYA}/cancel`, {}, null]),
    [{ ...aarav, guardians: [] }],
  ],
  [
    'a change that sets another field than its body names, and an action on a whole list',
    LIST,
    [aarav, diya],
    waiting(
      ['POST', '/api/v1/students/move-all', {}, { house: 'Moved' }],
      ['PATCH', STUDENT, { read: true }, { bloodGroup: 'B+' }],
    ),
    [
      { ...aarav, house: 'Moved', bloodGroup: 'B+' },
      { ...diya, house: 'Moved' },
    ],
  ],
  [
    'an action on some rows of a list changes those alone',
    LIST,
    [aarav, diya],
    waiting(['POST', '/api/v1/students/move', {}, { [DIYA]: { house: 'Moved' } }]),
    [aarav, { ...diya, house: 'Moved' }],
  ],
  [
    'an action on several records does not bring back a deleted one',
    LIST,
    [aarav, diya],
    waiting(
      ['DELETE', `/api/v1/students/${DIYA}`],
      ['POST', '/api/v1/students/move', {}, { [AARAV]: { house: 'Moved' }, [DIYA]: { house: 'Moved' } }],
    ),
    [{ ...aarav, house: 'Moved', guardians: [] }],
  ],
  [
    'a record without an id is recognised by its path',
    '/api/v1/transport/settings',
    { radius: 50 },
    waiting(['PUT', '/api/v1/transport/settings', { radius: 80 }]),
    { radius: 80 },
  ],
  [
    'another day of the same register keeps its own values',
    '/api/v1/staff-attendance/day?date=2026-06-05',
    { date: '2026-06-05' },
    waiting(['PUT', '/api/v1/staff-attendance/day', { date: '2026-06-04' }]),
    { date: '2026-06-05' },
  ],
  [
    'the other rows of a list stay as they are when a change names its record in the body',
    '/api/v1/fees/concessions?plan_id=1',
    [{ id: AARAV, studentId: AARAV, amount: 7000 }],
    waiting(['PUT', '/api/v1/fees/concessions', { student_id: DIYA, amount: 6500 }]),
    [{ id: AARAV, studentId: AARAV, amount: 7000 }],
  ],
  [
    'records of another kind with the same id stay as they are',
    '/api/v1/attendance/registers',
    [{ id: AARAV, status: 'present' }],
    waiting(['PATCH', STUDENT, { status: 'inactive' }]),
    [{ id: AARAV, status: 'present' }],
  ],
])('%s', (_, path, answer, items, shown) => {
  // Compares by content, not by identity, and treats a property that is undefined like a missing
  // one.
  expect(withWaitingChanges(path, answer, items)).toEqual(shown)
})
