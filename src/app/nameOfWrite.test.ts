import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { knownNames, subjectOfWrite } from '../core/offline/waitingNames.ts'
import { changedFacts } from '../core/offline/waitingWords.ts'
import { shareAdminQueryClient } from '../core/query/sharedClient.ts'
import { nameOfWrite } from './nameOfWrite.ts'

const idOf = (digit: string) => `${digit}f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30`
const [AARAV, MIRA, CLASS_6, PAYMENT, LINK, UNKNOWN] = [
  idOf('1'),
  idOf('2'),
  idOf('3'),
  idOf('4'),
  idOf('5'),
  idOf('6'),
]
const [SECTION_A, REGISTER, ENROLLMENT, RAVI, OTHER_RAVI] = [idOf('7'), idOf('8'), idOf('9'), idOf('a'), idOf('b')]

const client = new QueryClient()
shareAdminQueryClient(client)
client.setQueryData(['students'], {
  pages: [{ items: [{ id: AARAV, name: 'Aarav Sharma', admissionNumber: 'NG-1' }] }],
})
client.setQueryData(
  ['others'],
  [RAVI, OTHER_RAVI].map((id, index) => ({ id, name: 'Ravi Rao', admissionNumber: `NG-${index + 7}` })),
)
client.setQueryData(['guardians'], { guardians: [{ linkId: LINK, parentId: MIRA, parentName: 'Mira Sharma' }] })
client.setQueryData(['classes'], [{ id: CLASS_6, name: 'Class 6' }])
client.setQueryData(['sections'], [{ id: SECTION_A, name: 'A' }])
client.setQueryData(['enrollments'], [{ id: ENROLLMENT, studentId: AARAV }])
client.setQueryData(
  ['registers'],
  [{ id: REGISTER, classId: CLASS_6, sectionId: SECTION_A, attendanceDate: '2026-06-05' }],
)
client.setQueryData(['payments'], [{ id: PAYMENT, studentId: RAVI, studentName: 'Ravi Rao', amount: 4500 }])

test.each<
  [method: string, path: string, body: object | null, subject: string | undefined, deed: string, facts: string]
>([
  [
    'PATCH',
    `students/${AARAV}`,
    { house: 'Later', access_status: 'hold' },
    'Aarav Sharma',
    'Student',
    'House: Later, Access status: Hold',
  ],
  [
    'PATCH',
    `parents/${MIRA}`,
    { email: null, phone: '9820000001' },
    'Mira Sharma',
    'Parent',
    'Email: removed, Phone: 9820000001',
  ],
  ['PATCH', `students/${OTHER_RAVI}`, { house: null }, 'Ravi Rao (NG-8)', 'Student', 'House: removed'],
  [
    'POST',
    `parents/${MIRA}/links`,
    { student_id: RAVI, relationship: 'mother' },
    'Mira Sharma · Ravi Rao (NG-7)',
    'New link',
    'Student: Ravi Rao (NG-7), Relationship: Mother',
  ],
  [
    'POST',
    'marks/entries',
    {
      class_id: CLASS_6,
      section_id: SECTION_A,
      teacher_id: MIRA,
      scores: [
        { enrollment_id: ENROLLMENT, marks: 41 },
        { enrollment_id: UNKNOWN, marks: null },
      ],
    },
    'Class 6 · Sec A',
    'New marks sheet',
    'Class: Class 6, Section: A, Teacher: Mira Sharma, Scores: Aarav Sharma (41)',
  ],
  ['DELETE', `students/${AARAV}`, null, 'Aarav Sharma', 'Delete student', ''],
  [
    'POST',
    'students',
    { institute_id: UNKNOWN, first_name: 'Diya', surname: 'Rao', house: null, date_of_birth: '2015-06-05' },
    'Diya Rao',
    'New student',
    'First name: Diya, Surname: Rao, Date of birth: 5 Jun 2015',
  ],
  [
    'POST',
    'fees/payments',
    { student_id: AARAV, amount: 125000, method: 'bank_transfer', note: 'For June' },
    'Aarav Sharma',
    'New fee payment',
    'Student: Aarav Sharma, Amount: ₹1,25,000, Method: Bank transfer, Note: For June',
  ],
  [
    'POST',
    `fees/payments/${PAYMENT}/void`,
    { reason: 'Twice' },
    'Ravi Rao (NG-7)',
    'Void fee payment',
    'Reason: Twice',
  ],
  ['DELETE', `parents/${MIRA}/links/${LINK}`, null, 'Mira Sharma', 'Delete link', ''],
  [
    'POST',
    'attendance/registers',
    { class_id: CLASS_6, section_id: UNKNOWN, entries: [{ late: 1 }, { late: 2 }], is_final: true },
    undefined,
    'New attendance register',
    'Class: Class 6, Entries: 2 entries, Final: Yes',
  ],
  [
    'PATCH',
    `attendance/registers/${REGISTER}`,
    { marks: [{ enrollment_id: ENROLLMENT, status: 'absent' }, { enrollment_id: UNKNOWN }] },
    'Class 6 · Sec A, 5 Jun 2026',
    'Attendance register',
    'Marks: Aarav Sharma (Absent) and 1 more',
  ],
  ['POST', `messages/threads/${UNKNOWN}/messages`, { body: 'Yes' }, undefined, 'New message', 'Body: Yes'],
  [
    'POST',
    `complaints/${UNKNOWN}/transition`,
    { status: 'in_progress' },
    undefined,
    'Complaint',
    'Status: In progress',
  ],
  [
    'PUT',
    'transport/settings',
    { alerts: { radius: 50 }, days: ['monday', 'friday'] },
    undefined,
    'Transport settings',
    'Alerts: Radius: 50, Days: Monday, Friday',
  ],
  [
    'PATCH',
    `institutes/${UNKNOWN}/settings`,
    { settings: { profile: { vision: 'To see far' } } },
    undefined,
    'Institute settings',
    'Settings: Profile: Vision: To see far',
  ],
])('%s %s %j is described in plain words', (method, place, body, subject, deed, facts) => {
  const path = `/api/v1/${place}`
  const item = { module: '', payload: { kind: 'admin-api', method, path, body } }
  expect(subjectOfWrite(path, body)).toBe(subject)
  expect(nameOfWrite(item)).toBe(deed)
  expect(
    changedFacts(item, knownNames())
      .map((fact) => fact.join(': '))
      .join(', '),
  ).toBe(facts)
})
