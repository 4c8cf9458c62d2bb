import { beforeEach, expect, test, vi } from 'vitest'
import { writeText } from '../../core/storage/storage.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import { cancelPhase7Reminders, listPhase7Inbox, listPhase8Inbox, pushPhase7Inbox } from './outbox.ts'
import {
  notifyAdminMarksPending,
  notifyCertificateIssued,
  notifyExamTimetablePublished,
  notifyTeacherMarksDeadline,
  notifyTeacherMarksPending,
  notifyTimetablePublished,
} from './producers.ts'

const storage = new FakeStorage()
beforeEach(() => {
  storage.capacity = Number.POSITIVE_INFINITY
  for (const key of storage.entries.keys()) storage.removeItem(key)
  vi.stubGlobal('localStorage', storage)
})

test.each([
  [
    notifyExamTimetablePublished({ examId: 'E1', examName: 'Term 1', dateRange: '1 – 9 Mar' }),
    'exam-tt-pub-E1',
    'Term 1 timetable is now available (1 – 9 Mar).',
    'exams',
    '/exams',
  ],
  [
    notifyTeacherMarksPending({ subject: 'Maths', examName: 'Term 1', classLabel: '8-B' }),
    'exam-marks-pending-teacher-Maths-Term 1',
    'Pending marks entry for Term 1 · Maths (8-B).',
    'exams',
    '/marks',
  ],
  [
    notifyTimetablePublished({ timetableId: 'S1', classLabel: '8 · Sec B' }),
    'tt-pub-S1',
    '8 · Sec B timetable is now live (current term).',
    'academic',
    '/timetable',
  ],
  [
    notifyCertificateIssued({ certificateId: 'C/1', certificateName: 'Merit', certificateNumber: 'M-7' }),
    'cert-issued-C/1',
    'Merit was issued (M-7).',
    'circulars',
    '/certificates?id=C%2F1',
  ],
])('%# says who is told what, and where it leads', ({ foundation, appNotification }, id, body, category, href) => {
  expect(foundation).toMatchObject({ id, message: body, priority: 'important', type: 'warning', unread: true, href })
  expect(appNotification).toMatchObject({ id, desc: body, detail: body, category, priority: 'normal', href })
})

test('the same notice again replaces the earlier one, and each audience finds its own', () => {
  notifyTimetablePublished({ timetableId: 'S1', classLabel: '8 · Sec B' })
  notifyTeacherMarksDeadline({ examName: 'Term 1', deadline: 'soon' })
  notifyTeacherMarksDeadline({ examName: 'Term 1', deadline: 'soon' })
  notifyAdminMarksPending({ examName: 'Pending mark sheets', pendingCount: 2 })
  notifyTimetablePublished({ timetableId: 'S1', classLabel: '8 · Sec B' })
  notifyCertificateIssued({ certificateId: 'C1', certificateName: 'Merit' })

  const ids = (list: { id: string }[]) => list.map(({ id }) => id)
  expect(ids(listPhase7Inbox())).toEqual([
    'tt-pub-S1',
    'exam-admin-pending-Pending mark sheets',
    'exam-deadline-teacher-Term 1-soon',
  ])
  expect(ids(listPhase7Inbox('parent'))).toEqual(['tt-pub-S1'])
  expect(listPhase7Inbox('admin')).toMatchObject([{ audience: 'admin', module: 'exams' }])
  expect(listPhase8Inbox('parent')).toMatchObject([{ desc: 'Merit was issued.', audience: 'student' }])
  expect(listPhase8Inbox('teacher')).toEqual([])
  expect(listPhase8Inbox('institute')).toHaveLength(1)
})

test('the outbox keeps the newest 300, and starts anew when its text is spoilt', () => {
  writeText('tavrin.phase7.notifications.v1', '{"not": "a list"}')
  for (let exam = 0; exam <= 300; exam++)
    notifyExamTimetablePublished({ examId: `E${exam}`, examName: 'Term 1', dateRange: '' })
  expect(listPhase7Inbox()).toHaveLength(300)
  expect(listPhase7Inbox().at(-1)?.id).toBe('exam-tt-pub-E1')

  storage.capacity = 0
  expect(notifyExamTimetablePublished({ examId: 'late', examName: 'Term 1', dateRange: '' }).foundation.id).toBe(
    'exam-tt-pub-late',
  )
})

test('a cancelled exam takes back its own reminders alone', () => {
  const { appNotification } = notifyExamTimetablePublished({ examId: 'E1', examName: 'Term 1', dateRange: '' })
  for (const id of ['exam-reminder-1d-E1', 'exam-reminder-1d-E2'])
    pushPhase7Inbox({ ...appNotification, id, audiences: ['parent'], module: 'exams' })
  cancelPhase7Reminders('E1')
  expect(listPhase7Inbox().map(({ id }) => id)).toEqual(['exam-reminder-1d-E2', 'exam-tt-pub-E1'])
})
