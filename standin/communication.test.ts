import { expect, test } from 'vitest'
import { startStandin } from './testing.ts'

const { as } = startStandin()

test('the inbox is one person’s own, and marks stay', async () => {
  const [vidya, kavita] = [await as('vidya.hegde'), await as('kavita.joshi')]
  const me = (await vidya.get('/me')).data
  const [{ instituteId }] = me.institutes
  const inbox = async (client = vidya) => (await client.get(`/notifications?institute_id=${instituteId}`)).data
  const unread = async () => (await inbox()).filter(({ readAt }: { readAt: string | null }) => !readAt).length
  const rows = await inbox()
  expect([rows.length, await unread(), (await inbox(kavita)).length]).toEqual([15, 11, 0])

  await vidya.patch(`/notifications/${rows[0].id}`, { read: true })
  expect(await unread()).toBe(10)
  expect(await kavita.delete(`/notifications/${rows[0].id}`)).toMatchObject({ status: 403 })
  await vidya.delete(`/notifications/${rows[0].id}`)
  expect(await vidya.delete(`/notifications/${rows[0].id}`)).toMatchObject({ status: 204 })
  await vidya.post('/notifications/mark-all-read', { institute_id: instituteId })
  expect([await unread(), (await inbox()).length]).toEqual([0, 14])

  const message = { category: 'system', priority: 'normal', title: 'Hello', body: 'All of you', dedupe_key: 'hello' }
  const notice = { institute_id: instituteId, deep_link: null, ...message }
  expect(await kavita.post('/notifications', { ...notice, audience: 'everyone' })).toMatchObject({ status: 403 })
  expect(await vidya.post('/notifications', notice)).toMatchObject({ status: 400 })
  for (const _ of [1, 2]) await vidya.post('/notifications', { ...notice, audience: 'everyone' })
  expect([await unread(), (await inbox(kavita)).length]).toEqual([1, 1])
})

test('a school alert counts people once and is not sent twice', async () => {
  const vidya = await as('vidya.hegde')
  const [{ instituteId }] = (await vidya.get('/me')).data.institutes
  const query = `?institute_id=${instituteId}`
  const recent = async () => (await vidya.get(`/school-alerts/recent${query}`)).data
  expect((await recent()).map(({ severity }: { severity: string }) => severity)).toEqual([
    'emergency',
    'mandatory',
    'mandatory',
  ])
  const [student] = (await vidya.get(`/students${query}&class_label=12&limit=1`)).data
  const alert = {
    institute_id: instituteId,
    title: 'Absent today',
    summary: 'Your child is not in class.',
    detail: 'Please call the office.',
    severity: 'mandatory',
    category: 'absence',
    source_label: 'Attendance',
    audience: 'parents_and_students',
    student_id: student.id,
  }
  const guardians = (await vidya.get(`/students/${student.id}/guardians`)).data
  const { data: first } = await vidya.post('/school-alerts/broadcast', alert)
  expect(first.recipientCount).toBe(guardians.length + 1)
  expect((await vidya.post('/school-alerts/broadcast', alert)).data.id).toBe(first.id)
  expect(await recent()).toHaveLength(4)
})
