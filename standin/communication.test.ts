/*
 * Tests notifications, school alerts, announcements, messages and alert rules through the API, as
 * signed-in users of one institute. The expected counts rest on the first data, so a change to
 * that data can break them. Steps within a test build on each other: many expectations compare a
 * count before and after a request. Four tests use the shared `as`, while the one on scheduled
 * announcements starts its own instance and moves the clock.
 */
import { expect, test, vi } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { type Data, startStandin } from './testing.ts'

const { as } = startStandin()
const { instituteId } = NEEMGROVE
const query = `?institute_id=${instituteId}`

test('users see and change only their own inbox', async () => {
  const [vidya, kavita] = [await as('vidya.hegde'), await as('kavita.joshi')]
  const inbox = async (client = vidya) => (await client.get(`/notifications${query}`)).data
  const unread = async () => (await inbox()).filter(({ readAt }: { readAt: string | null }) => !readAt).length
  const rows = await inbox()
  // Vidya has 15 notifications, 11 of them unread, and Kavita has none, so anything that later
  // appears in Kavita's inbox was sent by this test.
  expect([rows.length, await unread(), (await inbox(kavita)).length]).toEqual([15, 11, 0])

  await vidya.patch(`/notifications/${rows[0].id}`, { read: true })
  // The count drops from 11 to 10, which also shows that the first row was unread.
  expect(await unread()).toBe(10)
  expect(await kavita.delete(`/notifications/${rows[0].id}`)).toMatchObject({ status: 403 })
  await vidya.delete(`/notifications/${rows[0].id}`)
  // Deleting a notification that is already gone still succeeds, so a client can repeat the
  // request.
  expect(await vidya.delete(`/notifications/${rows[0].id}`)).toMatchObject({ status: 204 })
  await vidya.post('/notifications/mark-all-read', { institute_id: instituteId })
  // Marking all as read removes nothing: 14 rows remain because one of the 15 was deleted.
  expect([await unread(), (await inbox()).length]).toEqual([0, 14])

  const message = { category: 'system', priority: 'normal', title: 'Hello', body: 'All of you', dedupe_key: 'hello' }
  const notice = { institute_id: instituteId, deep_link: null, ...message }
  expect(await kavita.post('/notifications', { ...notice, audience: 'everyone' })).toMatchObject({ status: 403 })
  // The notice has no audience here, which makes the request invalid even for a user who may send
  // it.
  expect(await vidya.post('/notifications', notice)).toMatchObject({ status: 400 })
  // Both requests carry the same `dedupe_key`, so each inbox gains one notification and not two.
  for (const _ of [1, 2]) await vidya.post('/notifications', { ...notice, audience: 'everyone' })
  expect([await unread(), (await inbox(kavita)).length]).toEqual([1, 1])
})

test('a school alert counts people once and is not sent twice', async () => {
  const vidya = await as('vidya.hegde')
  const recent = async () => (await vidya.get(`/school-alerts/recent${query}`)).data
  // This fixes the starting point of three alerts for the count at the end.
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
  // The audience is the student and the guardians, each counted once: two guardians would give 3.
  expect(first.recipientCount).toBe(guardians.length + 1)
  expect((await vidya.post('/school-alerts/broadcast', alert)).data.id).toBe(first.id)
  // Two requests added only one alert to the three from the start, because the second returned the
  // first one's id.
  expect(await recent()).toHaveLength(4)
})

test('a scheduled announcement reaches its audience on time', async () => {
  // `service` gives direct access to the stored deliveries, which are counted below.
  const { as: signIn, service } = startStandin()
  const vidya = await signIn('vidya.hegde')
  const list = async (filter = '') => (await vidya.get(`/announcements${query}${filter}`)).data
  // The pinned announcement comes first.
  expect((await list()).map(({ status, pinned }: Data) => [status, pinned])).toEqual([
    ['published', true],
    ['draft', false],
    ['scheduled', false],
    ['published', false],
  ])

  // An existing announcement for classes supplies a valid class and section for the new one, and
  // its id is used below to test archiving.
  const { id, classId: class_id, sectionId: section_id } = (await list('&audience_scope=classes'))[0]
  const place = { audience_scope: 'classes', audience_label: 'Class 10 A', class_id, section_id }
  const draft = {
    institute_id: instituteId,
    title: 'Trip',
    body: null,
    ...place,
    scheduled_at: null,
    publish_now: false,
  }
  const { data: created } = await vidya.post('/announcements', draft)
  const scheduled_at = new Date(Date.now() + 3_600_000).toISOString()
  // The pin ends two hours from now, one hour after publication, so the two jumps of the clock can
  // check each event separately.
  const pin = { pinned: true, pin_until: new Date(Date.now() + 7_200_000).toISOString() }
  expect((await vidya.patch(`/announcements/${created.id}`, { scheduled_at, ...pin })).data.status).toBe('scheduled')
  expect(await vidya.post(`/announcements/${id}/archive`)).toMatchObject({ data: { status: 'archived' } })
  // An archived announcement cannot be published again.
  expect(await vidya.post(`/announcements/${id}/publish`)).toMatchObject({ status: 409 })

  const received = () => service.world.deliveries.where({ instituteId }).length
  const before = received()
  // Only `Date` is faked, so real timers and requests keep working. The jumps add up, because
  // `Date.now()` already returns the moved time on the second call: 1.1 and then 1 hour make 2.1
  // hours.
  const later = (hours: number) => vi.useFakeTimers({ now: Date.now() + hours * 3_600_000, toFake: ['Date'] })
  try {
    later(1.1)
    const again = await signIn('vidya.hegde')
    const read = async () => (await again.get(`/announcements${query}`)).data
    // The publication time is the scheduled one, although the clock is already about six minutes
    // past it.
    expect((await read())[0]).toMatchObject({ id: created.id, status: 'published', publishedAt: scheduled_at })
    const families = received() - before
    // The range shows that the announcement went to a limited group, without fixing the exact
    // number of people.
    expect(families > 10 && families < 50).toBe(true)
    later(1)
    const relogged = await signIn('vidya.hegde')
    const { data } = await relogged.get(`/announcements${query}&pinned=true`)
    // After 2.1 hours the pin of the new announcement has ended, so only the older pinned one is
    // left.
    expect(data.map(({ title }: Data) => title)).toEqual(['Open day on the second Saturday'])
    // Reading the list again must not deliver the announcement a second time.
    expect(received() - before).toBe(families)
  } finally {
    // The clock is restored even if an expectation fails, or the tests that follow would run with
    // the moved time.
    vi.useRealTimers()
  }
})

test('messages are marked as read for each person, and a closed conversation takes no answer', async () => {
  const [vidya, arjun] = [await as('vidya.hegde'), await as('arjun.menon')]
  const me = (await vidya.get('/me')).data
  const [bus, ...others] = (await vidya.get(`/messages/threads${query}`)).data
  // Counts only messages from the person who opened the conversation, as seen by the given client.
  const unread = async (client = vidya) =>
    (await client.get(`/messages/threads/${bus.id}/messages`)).data.filter(
      ({ readAt, senderUserId }: Data) => !readAt && senderUserId === bus.createdByUserId,
    )
  const waiting = await unread()
  expect([waiting.length, (await unread(arjun)).length]).toEqual([2, 3])
  for (const { id } of waiting) await vidya.patch(`/messages/messages/${id}`, { read: true })
  // Vidya's count falls from 2 to 0 while Arjun's stays at 3, so one person's reading does not
  // affect another's.
  expect([(await unread()).length, (await unread(arjun)).length]).toEqual([0, 3])

  const closed = others.find(({ status }: Data) => status === 'closed')
  expect(await vidya.post(`/messages/threads/${closed.id}/messages`, { body: 'Hello' })).toMatchObject({ status: 409 })
  // The labels are deliberately untidy: " 10" must find "Class 10", and "b" must find "B".
  const group = { institute_id: bus.instituteId, class_label: ' 10', section_label: 'b', subject: null, body: 'Hello' }
  const { data: opened } = await vidya.post('/messages/threads/group', group)
  expect(opened).toMatchObject({ groupClassLabel: 'Class 10', groupSectionLabel: 'B' })
  // The conversation just opened moves to the top of the list.
  expect((await vidya.get(`/messages/threads${query}`)).data[0].id).toBe(opened.id)
  expect(await vidya.post('/messages/threads/group', { ...group, section_label: 'z' })).toMatchObject({ status: 404 })

  const { data: people } = await vidya.get(`/messages/recipients${query}`)
  const ids = people.map(({ userId }: Data) => userId)
  // Equal sizes prove that nobody is listed twice. The caller is left out, and the person who
  // opened the first conversation is included.
  expect([new Set(ids).size, ids.includes(me.user.id), ids.includes(bus.createdByUserId)]).toEqual([
    ids.length,
    false,
    true,
  ])
})

test('a rule that still applies does not create a second alert', async () => {
  const vidya = await as('vidya.hegde')
  const evaluate = async () => (await vidya.post(`/alert-rules/evaluate${query}`, {})).data.fired
  const fired = await evaluate()
  expect(fired.map(({ title }: Data) => title)).toEqual(['Pressing complaints', 'Help on the road'])
  // The second evaluation returns the same alerts, ids included, instead of new ones.
  expect(await evaluate()).toEqual(fired)
  await vidya.patch(`/alert-rules/fires/${fired[1].id}/resolve`, {})
  expect((await vidya.get(`/alert-rules/fires${query}`)).data).toEqual([fired[0]])
  // Resolving an alert does not end its cause, so the next evaluation reports two again.
  expect(await evaluate()).toHaveLength(2)
})
