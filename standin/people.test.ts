/*
 * Drives the student, parent, teacher and photo routes over requests, as a signed-in client would.
 * One server is started for the whole file, and its records are shared, so the tests depend on
 * their order. The paging test counts exactly 1300 students and therefore has to run before the
 * tests that add more. `vidya` is signed in once before the tests and acts for the institute in
 * `query`; only the last test brings in a user of another institute.
 */
import { beforeAll, expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { startStandin, type TestClient } from './testing.ts'

const { as, fetch } = startStandin()
const { instituteId } = NEEMGROVE
const query = `?institute_id=${instituteId}`
let vidya: TestClient

beforeAll(async () => {
  vidya = await as('vidya.hegde')
})

/**
 * Later fields win, so a test can replace a default or add the parent's fields. No display name is
 * sent, so the server builds "Mira Sen" from the two names.
 */
const newStudent = (fields = {}) => ({
  institute_id: instituteId,
  first_name: 'Mira',
  surname: 'Sen',
  gender: 'female',
  address: '1 Lake Road',
  date_of_birth: null,
  class_label: null,
  section_label: null,
  roll_no: null,
  status: 'active',
  access_status: 'active',
  blood_group: null,
  emergency_contact: null,
  house: null,
  admission_number: null,
  legacy_code: null,
  ...fields,
})

test('the pages of a list hold each student once and in order, also when one is added meanwhile', async () => {
  const names: string[] = []
  const ids = new Set<string>()
  let cursor: string | null | undefined
  do {
    // The first round sends no cursor and starts at the beginning. A cursor is text made by the
    // server, so it is encoded before it goes into the URL.
    const page = await vidya.get(`/students${query}&limit=100${cursor ? `&cursor=${encodeURIComponent(cursor)}` : ''}`)
    for (const { id, displayName } of page.data) {
      ids.add(id)
      names.push(displayName)
    }
    expect(page.has_more).toBe(Boolean(page.next_cursor))
    // Only the first round has no cursor, so one student is added, after 100 names were read.
    // "Aaaa Sen" belongs before the cursor and must not appear. With pages counted by position, it
    // would push the 100th student to place 101, and the second page would repeat that student.
    if (!cursor) await vidya.post('/students', newStudent({ first_name: 'Aaaa' }))
    cursor = page.next_cursor
  } while (cursor)
  // The list counts repeated students and the set does not. Both must be 1300: a repeated student
  // raises only the first number, and a skipped one lowers both.
  expect([names.length, ids.size]).toEqual([1300, 1300])
  expect(names).toEqual(names.toSorted((a, b) => (a.toLowerCase() < b.toLowerCase() ? -1 : 1)))
  // A cursor the server did not make is refused. It must not silently start again at the first
  // page.
  expect(await vidya.get(`/students${query}&limit=100&cursor=abc`)).toMatchObject({ status: 400 })
})

test('filters compare class names as people write them', async () => {
  // The three spellings must lead to the same class, and the section is given in lower case. The
  // limit of 200 is well above 45, so the page size cannot hide extra matches.
  for (const label of ['10', 'Class 10', 'grade 10']) {
    const { data } = await vidya.get(`/students${query}&limit=200&class_label=${label}&section_label=a`)
    expect(data).toHaveLength(45)
  }
  // The search finds a number typed without country code and spaces, although it is shown with
  // both.
  const parents = await vidya.get(`/parents${query}&limit=10&q=9000001234`)
  expect(parents.data).toMatchObject([{ phone: '+91 90000 01234' }])
})

test('siblings share a parent with the same phone number', async () => {
  const parent = { parent_name: 'Uma Sen', parent_phone: '98111 22334', parent_relationship: 'mother' }
  const { data: first } = await vidya.post('/students', newStudent({ admission_number: 'X-1', ...parent }))
  // Only the phone number decides who the parent is. The different name is ignored, which is why
  // the parent is still called Uma Sen below.
  const { data: second } = await vidya.post('/students', newStudent({ ...parent, parent_name: 'Somebody else' }))
  expect(second.parentId).toBe(first.parentId)
  const { data: uma } = await vidya.get(`/parents/${first.parentId}`)
  expect(uma).toMatchObject({ name: 'Uma Sen', inviteStatus: 'pending', address: '1 Lake Road' })
  expect(uma.links.map((link: { studentId: string }) => link.studentId)).toEqual([first.id, second.id])
  // The link is primary because the second student had no primary guardian yet, even though the
  // same parent is already primary for the first.
  expect((await vidya.get(`/students/${second.id}/guardians`)).data).toMatchObject([
    { parentName: 'Uma Sen', isPrimary: true },
  ])
  // Admission numbers that differ only in case count as the same, so "x-1" collides with "X-1".
  expect(await vidya.post('/students', newStudent({ admission_number: 'x-1' }))).toMatchObject({ status: 409 })
  expect(await vidya.post('/students', newStudent({ parent_name: 'Uma Sen' }))).toMatchObject({ status: 400 })
})

test('a deleted student disappears from all lists and can be restored completely', async () => {
  // Starting from an active enrollment ensures that the student has a seat to lose and to get
  // back.
  const [seat] = (await vidya.get(`/enrollments${query}&status=active`)).data
  const path = `/students/${seat.studentId}`
  const { data: before } = await vidya.get(path)
  const seats = async () => (await vidya.get(`/enrollments${query}&student_id=${seat.studentId}`)).data
  expect(await vidya.delete(path)).toMatchObject({ status: 204 })
  // Deleting again succeeds as well, so a client can repeat the request after a lost answer.
  expect(await vidya.delete(path)).toMatchObject({ status: 204 })
  expect(await vidya.get(path)).toMatchObject({ status: 404 })
  expect(await seats()).toEqual([])
  const [entry] = (await vidya.get(`/recycle/items${query}`)).data
  await vidya.post(`/recycle/items/${entry.id}/restore`)
  // Compares the whole record, so a restore that resets a single field of the answer fails here.
  expect((await vidya.get(path)).data).toEqual(before)
  expect(await seats()).toHaveLength(1)
})

test('a teacher takes over sections and leaves them again', async () => {
  const { data: sections } = await vidya.get(`/sections${query}&status=active`)
  const { data: years } = await vidya.get(`/academic-years${query}`)
  // Both sections are taken from one academic year, because sections of finished years would not
  // change their class teacher.
  const [first, second] = sections.filter(
    (section: { academicYearId: string }) => section.academicYearId === years[0].id,
  )
  const teacher = {
    institute_id: instituteId,
    display_name: 'Ila Paul',
    department: 'Arts',
    teaching_scope: 'subject_teacher',
    portal_access_level: 'faculty_only',
    phone: '9811100099',
    class_teacher_section_ids: [first.id, second.id],
  }
  const { data: ila } = await vidya.post('/teachers', teacher)
  const leader = async (id: string) => (await vidya.get(`/sections/${id}`)).data.classTeacherId
  expect(await leader(first.id)).toBe(ila.id)
  // The list replaces the former one instead of adding to it: the first section loses its class
  // teacher and the second keeps hers.
  await vidya.patch(`/teachers/${ila.id}`, { class_teacher_section_ids: [second.id], subjects: null })
  expect([await leader(first.id), await leader(second.id)]).toEqual([null, ila.id])
  // The same number with country code and other spacing still counts as taken.
  expect(await vidya.post('/teachers', { ...teacher, phone: '+91 98111 00099' })).toMatchObject({ status: 409 })
  await vidya.delete(`/teachers/${ila.id}`)
  expect(await leader(second.id)).toBeNull()
})

test('photo links open without a header, and uploads are judged by their content', async () => {
  const { data: photos } = await vidya.get(`/photos/teachers${query}`)
  const { id, photoSignedUrl } = photos.find((photo: { photoSignedUrl: string | null }) => photo.photoSignedUrl)
  const drawn = await fetch(new Request(photoSignedUrl))
  expect([drawn.status, drawn.headers.get('content-type')]).toEqual([200, 'image/svg+xml'])
  // One extra character must make the link invalid, since the link alone opens the photo without a
  // header.
  expect((await fetch(new Request(`${photoSignedUrl}x`))).status).toBe(404)

  // Start of image, then a frame header that contains height and width.
  const jpeg = (width: number) =>
    new Uint8Array([0xff, 0xd8, 0xff, 0xc0, 0, 11, 8, 0, 90, width >> 8, width & 255, 1, 0, 0, 0])
  // The declared type and the file name are the same for each upload, so only the bytes can make
  // the difference.
  const upload = async (content: Uint8Array<ArrayBuffer>) => {
    const form = new FormData()
    form.append('file', new Blob([content], { type: 'image/jpeg' }), 'photo.jpg')
    return vidya.send('POST', `/photos/teachers/${id}`, form)
  }
  expect(await upload(new TextEncoder().encode('<svg/>'))).toMatchObject({ status: 400 })
  // One pixel above the limit. The width is split into two bytes: 1201 is 4 * 256 + 177, while
  // 1200 below is 4 * 256 + 176 and just fits.
  expect(await upload(jpeg(1201))).toMatchObject({ status: 400 })
  const { data: stored } = await upload(jpeg(1200))
  expect((await vidya.get(`/teachers/${id}`)).data.photoAssetPath).toBe(stored.photoAssetPath)
  const shown = await fetch(new Request(stored.photoSignedUrl))
  expect(new Uint8Array(await shown.arrayBuffer())).toEqual(jpeg(1200))
})

test('users cannot access the people of another institute', async () => {
  const rohan = await as('rohan.kulkarni@littlemango.example')
  const [student] = (await vidya.get(`/students${query}&limit=1`)).data
  expect(await rohan.get(`/students${query}`)).toMatchObject({ status: 403 })
  expect(await rohan.get(`/students/${student.id}`)).toMatchObject({ status: 403 })
  expect(await rohan.patch(`/students/${student.id}`, { first_name: 'X' })).toMatchObject({ status: 403 })
  const own = (await rohan.get('/me')).data.institutes[0].instituteId
  const link = { student_id: student.id, relationship: 'mother' }
  const parent = {
    name: 'A',
    phone: '9811100011',
    email: null,
    address: null,
    legacy_code: null,
    user_profile_id: null,
  }
  // The parent would belong to Rohan's own institute, but the link names a student of another one.
  // The request must fail as a whole, so the list below has to stay empty.
  const answer = await rohan.post('/parents', { institute_id: own, ...parent, initial_links: [link] })
  expect(answer).toMatchObject({ status: 400 })
  expect((await rohan.get(`/parents?institute_id=${own}&limit=10`)).data).toEqual([])
})
