import { promisifyRequest } from 'idb-keyval'
import { beforeEach, expect, test } from 'vitest'
import { notifyTenantChanged } from '../../core/tenant/scope.ts'
import { loadStudentDirectory, STUDENTS_CHANGED_EVENT } from './studentDirectory.ts'

const KEY = 'tavrin.admin.students.v2.multi_institute'

beforeEach(() => {
  localStorage.clear()
  notifyTenantChanged()
})

test.each([null, '{broken', '{}'])('a device that holds %s starts with an empty list', (stored) => {
  if (stored) localStorage.setItem(KEY, stored)
  expect(loadStudentDirectory()).toEqual([])
  expect(localStorage.getItem(KEY)).toBe('[]')
})

test.each([
  [{ id: 'S-7', rollNo: ' 12 ' }, '12'],
  [{ id: 'S-7', admissionNumber: 'A-3' }, 'A-3'],
  [{ id: 'S-7', admissionNumber: 'S-7' }, '07'],
  [{ id: 'S-1042' }, '42'],
  [{ id: 'S' }, '—'],
])('the student %o has the roll number %s', (row, rollNo) => {
  localStorage.setItem(KEY, JSON.stringify([row]))
  expect(loadStudentDirectory()).toMatchObject([{ rollNo, accessStatus: 'active', admissionDocuments: [] }])
})

test('photos arrive from the database of the device', async () => {
  const request = indexedDB.open('tavrin-admin-blob-assets', 1)
  request.onupgradeneeded = () => request.result.createObjectStore('assets', { keyPath: 'id' })
  const database = await promisifyRequest(request)
  const assets = database.transaction('assets', 'readwrite').objectStore('assets')
  await promisifyRequest(assets.put({ id: 'photo-1', blob: new Blob(['x'], { type: 'image/png' }) }))
  database.close()

  localStorage.setItem(
    KEY,
    JSON.stringify([
      { id: 'S-1', photoAssetId: 'photo-1' },
      { id: 'S-2', photoAssetId: 'gone' },
    ]),
  )
  const changed = new Promise((resolve) => addEventListener(STUDENTS_CHANGED_EVENT, resolve, { once: true }))
  loadStudentDirectory()
  await changed
  expect(loadStudentDirectory().map(({ photoDataUrl }) => photoDataUrl)).toEqual([
    'data:image/png;base64,eA==',
    undefined,
  ])
})
