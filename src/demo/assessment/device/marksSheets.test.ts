/*
 * Covers the sheets that a device gets when it has neither classes nor marks, using a fake storage
 * in place of the browser's.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../../../core/testing/fakeStorage.ts'
import { loadMarksEntries } from './marksSheets.ts'

const MARKS = 'tavrin.admin.marks-entries.v1'
let stored: FakeStorage

beforeEach(() => {
  stored = new FakeStorage()
  vi.stubGlobal('localStorage', stored)
})

test('a device without sheets begins with one for each exam, section and subject', () => {
  // Without classes, the builder falls back on its own grades and sections.
  stored.setItem('tavrin.admin.classes.v2.multi_institute', '[]')
  stored.setItem(MARKS, '[]')
  const sheets = loadMarksEntries()
  // Four grades, three sections, six subjects and four exams give 4 × 3 × 6 × 4 = 288, and the set
  // proves that no id repeats.
  expect(new Set(sheets.map(({ id }) => id)).size).toBe(288)
  // Loading must leave the stored value as it was.
  expect(stored.getItem(MARKS)).toBe('[]')

  const sheet = (id: string) => sheets.find((own) => own.id === id)
  expect(sheet('T-001|EX-FIN|Grade 10|A|Mathematics')).toMatchObject({
    status: 'published',
    maxMarks: 100,
    students: [{ rollNo: '1001', marks: 84 }, { marks: 95 }],
  })
  expect(sheet('T-001|EX-UT1|Grade 10|A|Mathematics')).toMatchObject({ status: 'submitted', publishedAt: undefined })
  // This section has no demo marks, so it gets three numbered students.
  expect(sheet('T-002|EX-MID|Grade 12|C|Physics')).toMatchObject({
    status: 'pending',
    students: [{ rollNo: '12C1', name: 'Student 1', marks: null }, {}, {}],
  })
})
