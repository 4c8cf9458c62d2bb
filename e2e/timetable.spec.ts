/*
 * Drives the timetable editor: a week built by keyboard and published, a save that is interrupted
 * by a lost connection, and a timetable whose teacher has left. Preparations such as a new section
 * or a removed teacher go through `serviceOf`, before the timetable page is opened. The tests then
 * work in the grid, where `cell` finds a period, and check what the page sends as well as what it
 * shows. `mapTeacher` has to finish before a lesson can use the pair it makes.
 */
import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, rowOf, serviceOf, test } from './support.ts'

/** Each choice is saved at once, and can be used for a period only then. */
async function mapTeacher(page: Page, subject: RegExp, teacher: string) {
  await choose(page, subject, teacher)
  // The enabled button is taken as the sign that the choice is saved. Without this wait, the next
  // step could ask for a pair that does not exist yet.
  await expect(page.getByRole('button', { name: subject })).toBeEnabled()
}

/**
 * The place is matched as a part of the button's name, so anything else in the name does not
 * matter. A click needs a single match, so a place must not be the start of another one in the
 * same grid.
 */
const cell = (page: Page, place: string) => page.getByRole('grid').getByRole('button', { name: place })

test('a section gets its week by keyboard, publishes it, and finds it again on a phone', async ({ openAs }) => {
  const page = await openAs('vidya.hegde')
  const { get, create, instituteId } = await serviceOf(page)
  const levels = await get(`/classes?institute_id=${instituteId}&status=active`)
  const level = levels.find(({ name }: { name: string }) => name === 'Class 4')
  // The section goes into the same academic year as its class, so both ids are taken from one
  // record.
  const place = { academic_year_id: level.academicYearId, class_id: level.id }
  const section = { name: 'W', code: 'W', sort_order: 20, capacity: 40, room: null, class_teacher_id: null }
  // A new section has no timetable yet, so the test can create one without meeting existing
  // lessons.
  await create('/sections', { ...place, ...section, status: 'active' })

  await page.goto('/timetable?openCreate=true')
  await choose(page, /^Select class/, 'Class 4')
  await choose(page, /^Select section/, 'W')
  await page.getByRole('button', { name: 'Create table' }).click()
  await expect(page.getByRole('heading', { name: 'Class 4 · Sec W' })).toBeVisible()
  await mapTeacher(page, /^English/, 'Abhay Thomas')
  await mapTeacher(page, /^Hindi/, 'Jatin Varma')
  // The total is left out, so the test does not depend on how many subjects the class has.
  await expect(page.getByText('2 of')).toBeVisible()

  // Enter opens a period, a letter finds the lesson, and Enter twice saves it.
  await cell(page, 'Monday, P1').focus()
  for (const [period, letter] of [
    ['P1', 'e'],
    ['P2', 'h'],
  ] as const) {
    // Keys go to whatever has the focus, so each key waits until the focus has arrived. A key sent
    // too early would be lost or would act on another element.
    await expect(cell(page, `Monday, ${period}`)).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(page.getByRole('button', { name: /^Existing assignment/ })).toBeFocused()
    await page.keyboard.press(letter)
    await page.keyboard.press('Enter')
    // The page has a button of the same name that opens this dialog, and `last` is there to take
    // the dialog's own.
    await expect(page.getByRole('button', { name: 'Assign subject' }).last()).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(cell(page, `Monday, ${period}`)).toBeFocused()
    // Saving gives the focus back to the period, and the arrow moves it one down. The first round
    // goes from P1 to P2 and the second ends on P3, which is checked below.
    await page.keyboard.press('ArrowDown')
  }
  // Subject and teacher are separate elements with no space between them, so their texts join.
  await expect(cell(page, 'Monday, P1')).toContainText('EnglishAbhay Thomas')
  await expect(cell(page, 'Monday, P3')).toBeFocused()

  await cell(page, 'Monday, P2').click()
  await page.getByRole('textbox', { name: 'Room' }).fill(' Block B-2 ')
  const [change] = await Promise.all([
    page.waitForRequest((sent) => sent.method() === 'PATCH'),
    page.getByRole('button', { name: 'Save changes' }).click(),
  ])
  // The spaces typed around the room are trimmed, and the unchanged subject and teacher are not
  // sent.
  expect(change.postDataJSON()).toEqual({ room: 'Block B-2' })
  await expect(cell(page, 'Monday, P2')).toContainText('Block B-2')
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Publish', exact: true }).click()
  await expect(page.getByText('Published 2 periods for Class 4 · Sec W')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Publish', exact: true })).toHaveCount(0)

  await page.setViewportSize({ width: 390, height: 844 })
  // The reload drops what the page held in memory. At this width the day is picked first and its
  // periods are list items instead of grid cells.
  await page.reload()
  await page.getByRole('button', { name: /^Mon/ }).click()
  const periods = page.getByRole('listitem')
  await expect(periods.filter({ hasText: 'Hindi' }).first()).toContainText('09:00–10:00 Jatin Varma Block B-2')
  await expectAccessible(page)
})

test('a new pair of subject and teacher is not left waiting without its period', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/timetable?q=12')
  await page.getByRole('link', { name: 'Class 12 · Sec B' }).click()
  await cell(page, 'Monday, P1').click()
  await choose(page, /^Subject/, 'Art')
  await choose(page, /^Teacher/, 'Abhay Thomas')
  // Art with this teacher is a new pair, so saving has to make the pair as well as change the
  // period. The first attempt fails offline, and the second must succeed from the same dialog
  // without choosing anything again.
  await page.context().setOffline(true)
  const save = page.getByRole('button', { name: 'Save changes' })
  await save.click()
  await expect(page.getByText('Network request failed')).toBeVisible()
  await page.context().setOffline(false)
  await save.click()
  await expect(cell(page, 'Monday, P1')).toContainText('ArtAbhay Thomas')

  // Choosing another section in the dialog must not replace the teachers of the section that the page shows.
  await page.getByRole('button', { name: 'Assign subject' }).click()
  await choose(page, /^Section/, 'Class 1 · Sec A')
  await page.getByRole('button', { name: 'Cancel' }).click()
  // Choosing a section already counts as input, so closing the dialog asks first.
  await page.getByRole('button', { name: 'Discard' }).click()
  await expect(cell(page, 'Monday, P1')).toContainText('ArtAbhay Thomas')

  // A lesson can still be added offline, and is shown before it is sent.
  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Assign subject' }).click()
  await choose(page, /^Existing assignment/, 'Art · Abhay Thomas')
  await page.getByRole('dialog').getByRole('button', { name: 'Assign subject' }).click()
  // One match is Monday P1 from before, the other is the lesson just added. The page is still
  // offline, so the second cannot have come from the service.
  await expect(page.getByRole('grid').getByRole('button').filter({ hasText: 'ArtAbhay Thomas' })).toHaveCount(2)
})

test('lessons keep their time under new timings, and the mapped teacher follows one who left', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/teachers')
  const { get, remove, instituteId } = await serviceOf(page)
  const teachers = await get(`/teachers?institute_id=${instituteId}&limit=100`)
  const chauhan = teachers.find(({ displayName }: { displayName: string }) => displayName === 'Vikram Chauhan')
  // The teacher is removed while his lessons remain, which leaves Class 1 A with periods that have
  // no teacher.
  await remove(`/teachers/${chauhan.id}`)

  await page.goto('/timetable')
  await expect(page.getByRole('link', { name: 'Class 1 · Sec A' })).toContainText('without a teacher')
  await page.getByRole('button', { name: 'Create timetable' }).click()
  // A closed year's timetable could only be read.
  await page.getByRole('button', { name: /^Select class/ }).click()
  // A list of expected texts also checks their number and order, so a third Class 12 would fail.
  await expect(page.getByRole('option', { name: /^Class 12/ })).toHaveText(['Class 12', /^Class 12 · /])
  // `Class 1` is also the start of `Class 10` and `Class 12`, hence `exact`.
  await page.getByRole('option', { name: 'Class 1', exact: true }).click()
  await choose(page, /^Select section/, 'A')
  await page.getByRole('button', { name: 'Create table' }).click()
  await page.getByRole('button', { name: 'Replace timings' }).click()
  await expect(cell(page, 'Monday, P1')).toContainText('08:30–09:15')

  await page.getByText('Subject ↔ teacher map').click()
  await mapTeacher(page, /^Mathematics · MTH 101/, 'Abhay Thomas')
  await cell(page, 'Monday, P1').click()
  // The dialog already proposes the newly mapped teacher, although nothing was chosen in it.
  await expect(page.getByRole('button', { name: /^Teacher/ })).toHaveText('Abhay Thomas')
  const [change] = await Promise.all([
    page.waitForRequest((sent) => sent.method() === 'PATCH'),
    page.getByRole('button', { name: 'Save changes' }).click(),
  ])
  // The keys alone are compared, as the id is not known to the test. One key means that subject,
  // room and time stay as they are.
  expect(Object.keys(change.postDataJSON())).toEqual(['teacher_assignment_id'])

  await page.goto('/subjects')
  // Waiting for a text such as `+2` proves that the row is filled. The zero count below would also
  // pass on a page that is still loading.
  await expect(rowOf(page, 'MTH 101')).toContainText(/\+\d/)
  await expect(page.getByTitle(/Teacher · /)).toHaveCount(0)
})
