/*
 * Checks how the set-up page guards a school that is not ready: a blocked page leads back to it,
 * and each finished step unlocks the next. Records are mostly created directly through the service
 * with the session of a signed-in page, so the set-up page has to be refreshed before it counts
 * them. The order of creation is fixed, because later records refer to earlier ones by id, code or
 * label.
 */
import { expect, type Page } from '@playwright/test'
import { expectAccessible, secrets, serviceOf, test } from './support.ts'

const ROHAN = 'rohan.kulkarni@littlemango.example'

/**
 * The title must match exactly. Otherwise "Classes" would also find the step of the students,
 * whose text says "Finish first: Academic year, Classes, Sections".
 */
const step = (page: Page, title: string) =>
  page.getByRole('listitem').filter({ has: page.getByText(title, { exact: true }) })

test('a role with only one page stays on the set-up page', async ({ openAs }) => {
  const { create } = await serviceOf(await openAs(ROHAN))
  const email = 'fee.desk@littlemango.example'
  // The inner call runs first: it creates the role, and its id then goes into the new person's
  // record. The role grants "/fees" and nothing else.
  await create('/access-assignees', {
    access_role_id: await create('/access-roles', {
      name: 'Fee desk',
      scope: '',
      description: null,
      permissions: { '/fees': 'full' },
    }),
    display_name: 'Fee Desk',
    email,
    phone: null,
    username: 'fee.desk',
    ...secrets,
  })

  const page = await openAs(email, '/logo.svg')
  const seen: string[] = []
  // Also fires when the router changes the address without loading a document, so redirects inside
  // the application are recorded. Attach it before the first visit.
  page.on('framenavigated', (frame) => seen.push(new URL(frame.url()).pathname))
  await page.goto('/fees')
  await expect(page.getByText('those pages are not available to your role')).toBeVisible()
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText([/^Fee plan/])
  // By the end of another count, a redirect loop would have been through many pages.
  const counted = page.waitForResponse('**/api/v1/academic-years?**')
  await page.getByRole('button', { name: 'Refresh' }).click()
  await counted
  expect(seen.at(-1)).toBe('/setup')
  // Going from "/fees" to "/setup" makes two entries. The limit leaves room for a few more, but
  // not for a loop between the two.
  expect(seen.length).toBeLessThan(5)
})

test('a new school is led step by step to the moment when its whole menu opens', async ({ openAs }) => {
  const page = await openAs(ROHAN)
  const { create } = await serviceOf(page)
  const openFromMenu = async (section: string, name: string) => {
    const menu = page.getByRole('complementary').getByRole('navigation')
    const link = menu.getByRole('link', { name, exact: true })
    // A page that is still opening opens its own section, and so closes this one.
    await expect(async () => {
      // The button opens and closes the section, so press it only while the link is hidden.
      if (!(await link.isVisible())) await menu.getByRole('button', { name: section }).click()
      // The short timeout ends an attempt soon if the section closes just before the click, so
      // that the next one can open it again.
      await link.click({ timeout: 1000 })
    }).toPass()
  }

  await page.getByRole('link', { name: 'Continue' }).click()
  await expect(page.getByText('Finish core setup · 0/7')).toBeVisible()
  await expectAccessible(page)
  await expect(step(page, 'Students')).toContainText('Finish first: Academic year, Classes, Sections')
  await expect(step(page, 'Students').getByRole('link')).toHaveCount(0)

  // A page whose step is blocked opens neither from the menu nor by its URL.
  await page.getByRole('link', { name: 'Home' }).first().click()
  await openFromMenu('People', 'Students')
  await expect(page).toHaveURL('/setup')
  await page.goto('/students')
  await expect(page).toHaveURL('/setup')
  await step(page, 'Academic year').getByRole('link').click()
  await expect(page).toHaveURL('/academic-management?view=years')

  // Created behind the page's back, so the page does not know of it until it counts again.
  const academic_year_id = await create('/academic-years', {
    name: '2026-2027',
    starts_on: '2026-06-01',
    ends_on: '2027-04-30',
  })
  // The students are still blocked, so this click serves as the way back to the set-up page, where
  // the refresh button is.
  await openFromMenu('People', 'Students')
  // Takes the title of the step that comes next, not of the one just finished: after the academic
  // year is created, "Classes" must be marked.
  const finished = async (next: string) => {
    await page.getByRole('button', { name: 'Refresh' }).click()
    await expect(step(page, next)).toContainText('Next')
  }
  await finished('Classes')

  const level = { academic_year_id, name: 'Class 1', code: 'CLASS-1', sort_order: 1, status: 'active' }
  const class_id = await create('/classes', level)
  await finished('Sections')
  const section = { class_id, name: 'A', code: 'A', capacity: 30, class_teacher_id: null }
  // The later spread wins, so name and code become "A", while the year, the sort order and the
  // status are taken over from the class.
  await create('/sections', { ...level, ...section })
  await finished('Subjects')
  await create('/subjects', {
    name: 'English',
    code: 'ENG',
    category: 'Languages',
    periods_per_week: 5,
    applicable_class_codes: ['CLASS-1'],
    status: 'active',
  })
  await finished('Teachers')
  await create('/teachers', {
    display_name: 'Leela Rao',
    department: 'Languages',
    teaching_scope: 'subject_teacher',
    portal_access_level: 'faculty_grading',
    phone: null,
  })
  await finished('Students')
  // Opened while the students are still missing, so it is sent to the set-up page and stays there
  // as a witness for the last check.
  const otherTab = await page.context().newPage()
  await otherTab.goto('/timetable')
  await expect(otherTab).toHaveURL('/setup')
  await page.bringToFront()
  // The class and the section are given by label, not by id, so "Class 1" and "A" have to match
  // the names used above.
  await create('/students', {
    first_name: 'Asha',
    surname: 'Rao',
    gender: 'female',
    address: '',
    date_of_birth: null,
    class_label: 'Class 1',
    section_label: 'A',
    roll_no: null,
    status: 'active',
    access_status: 'active',
    blood_group: null,
    emergency_contact: null,
    house: null,
    admission_number: null,
    legacy_code: null,
    // The parent is created together with the student.
    parent_name: 'Uma Rao',
    parent_phone: '9811100011',
  })
  await page.getByRole('button', { name: 'Refresh' }).click()
  await expect(page.getByText('Core setup complete · optional modules below')).toBeVisible()

  // The same click led back to the set-up page before the last step was done.
  await openFromMenu('People', 'Students')
  await expect(page).toHaveURL('/students')
  // Nobody pressed the refresh button in this tab, so it must have learned of the finished set-up
  // by itself.
  await expect(otherTab.getByText('Core setup complete')).toBeVisible()
})
