import { afterAll, expect, test, vi } from 'vitest'
import { graduateEnrollments } from './academics/graduation/graduationWrites.ts'
import { promoteEnrollments } from './academics/promotion/promotionWrites.ts'
import { updateSubject } from './academics/subjects/subjectWrites.ts'
import { updateMarksEntry } from './assessment/marks/marksWrites.ts'
import { createAttendanceRegister, updateAttendanceRegister } from './attendance/registers/attendanceWrites.ts'
import { saveStaffAttendanceDay } from './attendance/staff/staffDayWrites.ts'
import type { CompletionName } from './core/api/write.ts'
import { changeAuthState } from './core/auth/authStore.ts'
import { readStoredApiUser } from './core/auth/session.ts'
import { updateInstituteSettings } from './core/institute/records.ts'
import { openFakeBrowser } from './core/testing/fakeBrowser.ts'
import { updateAccessRole } from './data/administration/accessRoles.ts'
import { updateMembership } from './data/administration/memberships.ts'
import { createCertificateRecord } from './documents/certificates/certificateWrites.ts'
import type { IssuedCertificateRecord } from './documents/certificates/numbering.ts'
import { recordFeePayment } from './fees/feeWrites.ts'

/**
 * Waiting writes as each version of the application has stored them, one in each line, with their names from `WRITES`
 * as ids. Lines may be added for new writes. If this test fails for an existing line, an update would misread writes
 * that wait on the devices of schools: raise `STORED_VERSION`, add a translation, and save the writes of the new version
 * as a new file.
 */
const STORED = import.meta.glob<string>('./storedWrites.v*.jsonl', { eager: true, query: '?raw', import: 'default' })

const id = (digit: number) => `${digit}0000000-0000-4000-8000-000000000000`
const [instituteId, academicYearId, classId, sectionId, personId] = [1, 2, 3, 4, 5].map(id) as [
  string,
  string,
  string,
  string,
  string,
]
const day = '2026-06-05'

/** The writes whose bodies are completed when they are sent, and one of each other kind. */
const WRITES: Record<CompletionName | 'create' | 'record', () => Promise<unknown>> = {
  withChoicesOfOthers: () =>
    updateSubject(id(6), { applicableClassCodes: ['C1', 'C2'], previous: { applicableClassCodes: ['C1'] } }),
  withCurrentSeats: () =>
    promoteEnrollments({
      instituteId,
      sourceAcademicYearId: academicYearId,
      targetAcademicYearId: id(7),
      items: [{ enrollmentId: personId, targetClassId: classId, targetSectionId: sectionId, action: 'promote' }],
    }),
  withLedgerTemplate: () =>
    createCertificateRecord(instituteId, {
      certificateNumber: 'CERT/2026/000001',
      studentId: personId,
      studentName: 'Asha Rao',
      templateName: 'Merit',
      templateVersion: 1,
      categoryName: 'Merit',
      year: 2026,
      fileKind: 'pptx',
    } as IssuedCertificateRecord),
  withMarksOfOthers: () => updateAttendanceRegister(id(6), { marks: [{ enrollmentId: personId, status: 'absent' }] }),
  withOpenEnrollments: () => graduateEnrollments({ instituteId, academicYearId, enrollmentIds: [personId] }),
  withRolesOfOthers: () =>
    updateMembership({ id: id(6), instituteId }, { roles: ['teacher', 'clerk'], previous: { roles: ['teacher'] } }),
  withWholeDay: () =>
    saveStaffAttendanceDay({
      instituteId,
      date: day,
      marks: [{ teacherId: personId, status: 'present', checkIn: '08:00', checkOut: null, note: null, previous: null }],
    }),
  withWholeRole: () => updateAccessRole({ id: id(6), instituteId }, { permissions: { '/fees': 'full' } }),
  withWholeScores: () => updateMarksEntry(id(6), { scores: [{ enrollmentId: personId, internalMarks: 18 }] }),
  withWholeSettings: () =>
    updateInstituteSettings(instituteId, { settings: { profile: { vision: 'Every child reads' } } }),
  create: () =>
    recordFeePayment({
      feePlanId: id(6),
      studentId: personId,
      classId,
      feeComponentId: id(7),
      amount: 500,
      method: 'cash',
      paidOn: day,
      note: '',
    }),
  record: () =>
    createAttendanceRegister({
      instituteId,
      academicYearId,
      classId,
      sectionId,
      configVersionId: id(6),
      attendanceDate: day,
      slotKind: 'period',
      slotCode: 'P1',
      slotLabel: 'Period 1',
      periodIndex: 1,
      marks: [{ enrollmentId: personId, status: 'present' }],
    }),
}

const WRITE_KEY = 'tavrin.offline-write.v1.'

interface StoredWrite {
  id: string
  createdAt: string
}

/** Leaves out the texts that are only shown to users. */
const parseWrite = (item: string) =>
  JSON.parse(item, (name, value) =>
    ['label', 'module', 'subject', 'afterwards'].includes(name) ? undefined : value,
  ) as StoredWrite

// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())

test.each(Object.entries(STORED))('the waiting writes in %s are read like those of today', async (_, stored) => {
  const browser = openFakeBrowser()
  const { storage } = browser
  vi.stubGlobal('location', { origin: 'http://school.test' })
  browser.signIn('asha')
  changeAuthState({ user: readStoredApiUser() })
  browser.setOnline(false)
  const today: StoredWrite[] = []
  for (const [name, write] of Object.entries(WRITES)) {
    await write().catch(() => {})
    const [key, text] = [...storage.entries].find(([entry]) => entry.startsWith(WRITE_KEY))!
    storage.removeItem(key)
    today.push({ ...parseWrite(text), id: name, createdAt: day })
  }

  for (const line of stored.trim().split('\n')) storage.setItem(WRITE_KEY + parseWrite(line).id, line)
  vi.resetModules()
  const { readQueue } = await import('./core/offline/storedQueue.ts')
  const read = readQueue().map((item) => parseWrite(JSON.stringify(item)))
  expect(today.map(({ id: name }) => read.find((item) => item.id === name))).toEqual(today)
})
