/*
 * Issues certificates in the browser and compares three things: the message on screen, the
 * downloaded file and the ledger in the service. Each test first stores the designs in the
 * browser, then selects a design and students, and then previews or issues. The ledger starts with
 * 20 certificates, so the first new number ends in 000021. The later tests cover printing, two
 * windows that compete for numbers, and issuing without network or with a page that closes early.
 */
import { readFile } from 'node:fs/promises'
import { expect, type Page } from '@playwright/test'
import { NEEMGROVE } from '../standin/firstData/place.ts'
import { choose, expectAccessible, serviceOf, test } from './support.ts'

/** Certificates are numbered by year. */
const YEAR = new Date().getFullYear()

/** Stores certificate designs in the browser, as the platform's console does. */
async function publishDesigns(page: Page) {
  const { data: templates } = await (await page.request.get('/dev/certificate-designs')).json()
  await page.evaluate(
    (catalogue) => {
      localStorage.setItem('tavrin.korvo.certificate-templates.v1', JSON.stringify(catalogue))
      // The browser reports a storage change only to other windows, so the page that wrote it has
      // to be told by an event of its own.
      dispatchEvent(new Event('tavrin-korvo-certificate-templates-changed'))
    },
    { templates },
  )
}

/**
 * Selects the design and ticks the students one after another. Each search replaces the one
 * before, and the students already ticked stay selected.
 */
async function prepare(page: Page, design: string, ...students: string[]) {
  await choose(page, 'Korvo template', new RegExp(design))
  for (const student of students) {
    await page.getByPlaceholder('Search name, class, admission no.').fill(student)
    await page.getByRole('list', { name: 'Students' }).getByRole('checkbox', { name: student }).check()
  }
}

/**
 * Takes the click as a function, so that the wait for the download begins before it. Reading as
 * latin1 turns each byte into one character, which makes binary files searchable and lets the text
 * be turned back into the same bytes.
 */
const saved = async (page: Page, press: () => Promise<void>) => {
  const [file] = await Promise.all([page.waitForEvent('download'), press()])
  return { name: file.suggestedFilename(), text: await readFile(await file.path(), 'latin1') }
}

test('certificates are issued to three students, found again, and one is revoked', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/templates')
  await publishDesigns(page)
  await prepare(page, 'Sports Day Winner', 'NE-0947', 'NE-0944', 'NE-0941')
  const issue = page.getByRole('button', { name: 'Issue', exact: true })
  await expect(page.getByText('Complete all required fields before issuing (3 students blocked).')).toBeVisible()
  await expect(issue).toBeDisabled()
  await expectAccessible(page)

  const shared = page.getByRole('region', { name: 'Shared for this issuance' })
  await shared.getByLabel('Meet').fill('Annual Sports Day')
  await shared.getByLabel('Sport').fill('High jump')
  await shared.getByRole('button', { name: 'Apply all shared values to selected students' }).click()
  // The position differs for each student, so it is not among the shared values. The first student
  // is already unfolded, and the others have to be opened before their field can be filled.
  for (const [index, place] of ['First', 'Second', 'Third'].entries()) {
    const student = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: /Class 10-A ·/ }) })
    if (index > 0) await student.nth(index).getByRole('button', { expanded: false }).click()
    await page.getByRole('textbox', { name: 'Position' }).fill(`${place} place`)
  }
  await page.getByRole('button', { name: 'Preview', exact: true }).click()
  const preview = page.getByRole('dialog')
  // The s flag lets the dots run across line breaks, so the texts must appear in this order
  // anywhere in the preview.
  await expect(preview).toContainText(
    new RegExp(`Neemgrove School.*Annual Sports Day.*First place.*High jump.*Vidya Hegde.*CERT/${YEAR}/000021`, 's'),
  )
  // The download and the message can come in either order, so both are awaited together.
  const [bundle] = await Promise.all([
    saved(page, () => preview.getByRole('button', { name: 'Issue' }).dblclick()),
    expect(page.getByText(`Issued 3 certificates · CERT/${YEAR}/000021–CERT/${YEAR}/000023`)).toBeVisible(),
  ])
  expect(bundle.name).toMatch(/^certificates-Sports_Day_Winner-.*\.zip$/)
  // A ZIP archive holds each file name more than once, so distinct names are counted.
  expect(new Set(bundle.text.match(/Sports_Day_Winner-CERT_\d{4}_\d+/g)).size).toBe(3)
  const paper = await saved(page, () => preview.getByRole('button', { name: 'Save all as PDF' }).click())
  // No duplicates are removed here: each number must stand in the file exactly once and in order.
  expect(paper.text.match(/CERT\/\d{4}\/\d+/g)).toEqual([
    `CERT/${YEAR}/000021`,
    `CERT/${YEAR}/000022`,
    `CERT/${YEAR}/000023`,
  ])
  expect(paper.text).not.toContain('Preview')
  await preview.getByRole('button', { name: 'Close dialog' }).click()

  await page.getByRole('link', { name: 'Published' }).click()
  // The 20 from the start and the 3 just issued.
  await expect(page.getByText('23 published certificates')).toBeVisible()
  await page.getByPlaceholder('Search student, number, template…').fill('000022')
  // Make sure that the search has left a single certificate before one is revoked.
  await expect(page.getByRole('button', { name: /^Revoke/ })).toHaveCount(1)
  await page.getByRole('button', { name: `Revoke CERT/${YEAR}/000022` }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Revoke' }).click()
  await expect(page.getByRole('row', { name: '000022' })).toContainText('revoked')
  await expectAccessible(page)
})

test('each certificate is printed on one sheet of its own', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/templates')
  await publishDesigns(page)
  const paper = await page.context().newPage()
  // The patterns are A4 in points, about 842 by 595 for landscape and 595 by 842 for upright, with
  // some room for rounding.
  for (const [design, sheet] of [
    ['Certificate of Merit', /84[12]\.?\d* 59[45]/],
    ['Bonafide Certificate', /59[45]\.?\d* 84[12]/],
  ] as const) {
    await prepare(page, design, 'NE-0947', 'NE-0944')
    await page.getByRole('button', { name: 'Preview', exact: true }).click()
    const { text } = await saved(page, () => page.getByRole('button', { name: 'Save all as PDF' }).click())
    await page.getByRole('button', { name: 'Close dialog' }).click()
    // Not issued yet, so no sheet may look like a valid certificate, and no sample text stands for a missing value.
    expect(text.match(/>Preview</g)).toHaveLength(2)
    expect(text).not.toContain('First rank')
    // Turns the characters back into bytes and reads them as UTF-8, so that letters beyond ASCII
    // come out right.
    await paper.setContent(Buffer.from(text, 'latin1').toString())
    // The page size in the design's own styles takes precedence over the A4 format given here, so
    // the orientation comes from the design.
    const pdf = (await paper.pdf({ format: 'A4', preferCSSPageSize: true })).toString('latin1')
    // The word boundary leaves out "/Pages", the node of the page tree, so just the two sheets are
    // counted.
    expect(pdf.match(/\/Type\s*\/Page\b/g)).toHaveLength(2)
    expect(pdf).toMatch(sheet)
  }
})

test('two windows that issue at the same moment give two numbers', async ({ openAs }) => {
  const first = await openAs('vidya.hegde', '/templates')
  await publishDesigns(first)
  // A page of the same context shares the sign-in and the stored designs, so they need not be
  // published again.
  const second = await first.context().newPage()
  await second.goto('/templates')
  await Promise.all([
    prepare(first, 'Bonafide Certificate', 'NE-0947'),
    prepare(second, 'Bonafide Certificate', 'NE-0944'),
  ])
  const press = (page: Page) => saved(page, () => page.getByRole('button', { name: 'Issue', exact: true }).click())
  const files = await Promise.all([press(first), press(second)])
  // Which window gets which number is open, so sets are compared. If both took the same number,
  // the set would have one entry.
  expect(new Set(files.map(({ name }) => /CERT_\d{4}_\d+/.exec(name)?.[0]))).toEqual(
    new Set([`CERT_${YEAR}_000021`, `CERT_${YEAR}_000022`]),
  )
  const service = await serviceOf(first)
  await expect
    .poll(async () => (await service.get(`/certificates?institute_id=${NEEMGROVE.instituteId}`)).length)
    .toBe(22)
})

test('certificates of a new design reach the ledger, also without network and when the page is closed too early', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/templates')
  await publishDesigns(page)
  const service = await serviceOf(page)
  const inSchool = `institute_id=${NEEMGROVE.instituteId}`
  // Counts the ledger entries of this design, none of which the test expects before it issues its
  // own.
  const issued = async () => {
    const ledger: { templateName: string }[] = await service.get(`/certificates?${inSchool}`)
    return ledger.filter(({ templateName }) => templateName === 'Bonafide Certificate').length
  }
  const issue = () => saved(page, () => page.getByRole('button', { name: 'Issue', exact: true }).click())

  await prepare(page, 'Bonafide Certificate', 'NE-0947', 'NE-0944', 'NE-0942')
  // Without the numbers in use, nothing can be issued.
  await expect(page.getByText(`CERT/${YEAR}/000021`)).toBeVisible()
  await page.context().setOffline(true)
  await Promise.all([issue(), expect(page.getByText('Issued 3 certificates')).toBeVisible()])
  await page.context().setOffline(false)
  await expect.poll(issued).toBe(3)
  const templates: { name: string }[] = await service.get(`/documents/templates?${inSchool}&type=certificate`)
  // Three certificates were waiting for the network, but their common design must be registered
  // once.
  expect(templates.filter(({ name }) => name === 'Bonafide Certificate')).toHaveLength(1)

  // The service records the first certificate, but the page closes before it gets the answer.
  await page.route('**/api/v1/certificates', (route) => route.fetch().then(() => {}), { times: 1 })
  // Issuing the same certificates again needs a confirmation, also when another student has been added.
  await prepare(page, 'Bonafide Certificate', 'NE-0941')
  // The three students from before are still selected, so with the new one this issues four
  // certificates.
  await page.getByRole('button', { name: 'Issue', exact: true }).click()
  await saved(page, () => page.getByRole('button', { name: 'Issue again' }).click())
  // The 3 from before and the first of the new four. Its answer is withheld, so the other three
  // are not recorded yet.
  await expect.poll(issued).toBe(4)
  await page.reload()
  // After the reload the page sends what is left: 4 and 3 make 7. An 8 would mean that the
  // certificate without an answer was recorded twice.
  await expect.poll(issued).toBe(7)
  await expect(page.getByText('Not saved')).toBeHidden()
})
