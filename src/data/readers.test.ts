/*
 * Checks which addresses the list readers request, without a network. Each test makes its own
 * recording client, passes it to the readers as their last argument, and then compares the
 * recorded paths with the expected ones. The answers carry no rows, because only the requests
 * matter here.
 */
import { expect, test } from 'vitest'
import { createApiClient } from '../core/api/client.ts'
import { listAttendanceRegisters } from './attendance/attendance.ts'
import { listSections } from './classes/classes.ts'
import { listDiaryEntries } from './diary.ts'
import { getStudentFeeAccount } from './fees/fees.ts'
import { listStudentsPage } from './people/students.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'

function recorder() {
  const asked: string[] = []
  const client = createApiClient({
    getBaseUrl: () => 'https://service.example',
    getAccessToken: () => Promise.resolve('token'),
    isOnline: () => true,
    fetchImpl: (input) => {
      // Recorded before the answer is given, without the base address and with the institute's id
      // cut to "I", so that the expected paths stay short.
      asked.push(String(input).replace(`https://service.example/api/v1/`, '').replace(INSTITUTE, 'I'))
      return Promise.resolve(Response.json({ data: [] }))
    },
  })
  return { asked, client }
}

test('filters travel trimmed, and only when they have a value', async () => {
  const { asked, client } = recorder()
  await listStudentsPage({ instituteId: ` ${INSTITUTE} `, classLabel: ' 7 ', q: '   ', cursor: 'p2' }, client)
  // False is a value and has to be sent, while the next call leaves the filter out and must send
  // nothing for it.
  await listDiaryEntries({ instituteId: INSTITUTE, submitted: false }, client)
  await listDiaryEntries({ instituteId: INSTITUTE }, client)
  await listAttendanceRegisters({ instituteId: INSTITUTE, sectionId: 'any' }, client)
  // The comparison covers the order of the requests and of their parameters. The spaces around the
  // institute's id and around "7" are gone, and the blank search text sends no `q`.
  expect(asked).toEqual([
    'students?institute_id=I&limit=100&class_label=7&cursor=p2',
    'diary?institute_id=I&submitted=false',
    'diary?institute_id=I',
    'attendance/registers?institute_id=I&section_id=any',
  ])
})

test('a class in the search text becomes a class filter, and the word after it is left out', async () => {
  const { asked, client } = recorder()
  // Awaited one by one, so the paths are recorded in the order of the searches. Of "rao anil",
  // only the last word is sent.
  for (const q of ['Class 5 rose', 'rao anil']) await listStudentsPage({ instituteId: INSTITUTE, q }, client)
  expect(asked).toEqual(['students?institute_id=I&limit=100&class_label=5', 'students?institute_id=I&limit=100&q=anil'])
})

test('a malformed id is refused by name before anything is sent', async () => {
  const { asked, client } = recorder()
  await expect(listSections({ instituteId: INSTITUTE, classId: '7' }, client)).rejects.toThrow(
    'class_id must be a valid UUID',
  )
  // All three ids are malformed, and the message names the plan.
  await expect(getStudentFeeAccount({ planId: 'x', studentId: 'y', classId: 'z' }, client)).rejects.toThrow(
    'plan_id must be a valid UUID',
  )
  // Still empty after both calls, which proves that the ids were checked before the client fetched
  // anything.
  expect(asked).toEqual([])
})
