/*
 * Feeds workbooks to the student import dialog. openImport opens it and returns it with a function
 * that puts a file from memory into its upload field. The first test downloads the template, fills
 * it once with a wrong class and once correctly, and follows the import until a new student can be
 * found. The second uploads a huge sheet and checks that reading it is given up without blocking
 * the page.
 */
import { readFileSync } from 'node:fs'
import { read, utils, write } from '@e965/xlsx'
import { expect, type Page } from '@playwright/test'
import { strToU8, unzipSync, zipSync } from 'fflate'
import { expectAccessible, test } from './support.ts'

const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

async function openImport(page: Page) {
  await page.getByRole('button', { name: 'Bulk Import' }).click()
  const dialog = page.getByRole('dialog', { name: 'Bulk import students' })
  const choose = (name: string, buffer: Buffer) =>
    dialog.getByLabel(/template · up to/).setInputFiles({ name, mimeType: XLSX, buffer })
  return { dialog, choose }
}

test('300 students come in from the filled template, once its refused rows are corrected', async ({ openAs }) => {
  // The import takes as long as the machine needs for it. Instead of the whole test, each step has a limit.
  test.setTimeout(0)
  const page = await openAs('vidya.hegde', '/students')
  page.setDefaultTimeout(60_000)
  const { dialog, choose } = await openImport(page)
  await expect(dialog.getByText(/^Template includes \d+ classes and \d+ sections/)).toBeVisible()
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    dialog.getByRole('button', { name: 'Download institute Excel template' }).click(),
  ])
  const template = read(readFileSync(await download.path()))
  // With header set to 1, each row is an array of cells instead of an object. The first is the
  // header and the second the sample student, both in column order.
  const [headers, sample] = utils.sheet_to_json<string[]>(template.Sheets['Students']!, { header: 1 })
  const filled = (lastClass: string) => {
    // Each student is a copy of the sample row. Columns listed in changes get their own value, and
    // the others fall back to the sample.
    const students = Array.from({ length: 300 }, (_, row) => {
      const changes: Record<string, string> = {
        surname: `Zimbare ${row}`,
        admission_number: `IMPORT-${row}`,
        roll_no: '',
      }
      // The header is row 1 of the sheet, so index 0 is row 2 and index 299 is row 301, which the
      // message has to name.
      if (row === 299) changes['class'] = lastClass
      return headers!.map((header, column) => changes[header] ?? sample![column])
    })
    // The sheet is replaced as a whole, so the second call keeps nothing of the wrong class from
    // the first.
    template.Sheets['Students'] = utils.aoa_to_sheet([headers!, ...students])
    return write(template, { type: 'buffer' }) as Buffer
  }

  await choose('new.xlsx', filled('Class 99'))
  await expect(dialog.getByText('Row 301: class "Class 99" is not in this institute’s class list')).toBeVisible()
  // One refused row blocks the import of all 300.
  await expect(dialog.getByRole('button', { name: 'Import 300 Students' })).toBeDisabled()
  await expectAccessible(page)

  await choose('new.xlsx', filled(sample![headers!.indexOf('class')]!))
  await expect(dialog.getByText('Ready to import')).toBeVisible()
  let enrolled = 0
  page.on('response', (response) => {
    if (response.request().method() === 'POST' && response.url().endsWith('/enrollments')) enrolled++
  })
  await dialog.getByRole('button', { name: 'Import 300 Students' }).click()
  await expect(dialog.getByRole('progressbar')).toBeVisible()
  // Escape during the import must not stop it, as all 300 are still expected below.
  await page.keyboard.press('Escape')
  // Each row has its own time limit, so the import may be slow but not stall. With 120 enrolled,
  // rows 1 to 120 pass at once and row 121 waits.
  for (let row = 1; row <= 300; row++) await expect.poll(() => enrolled).toBeGreaterThanOrEqual(row)
  await expect(
    page.getByText('300 created · 300 enrolled · student logins were not created', { exact: true }),
  ).toBeVisible()
  await expect(dialog).toHaveCount(0)

  await page.getByPlaceholder('Search by name or ID…').fill('IMPORT-299')
  await expect(page.getByText('Zimbare 299')).toBeVisible()
})

test('a workbook that keeps its reader busy is refused while the page stays alive', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  const { dialog, choose } = await openImport(page)
  // A small real workbook supplies the other parts of the package, and only its sheet is
  // exchanged.
  const book = write(read('first_name', { type: 'string' }), { type: 'array' }) as ArrayBuffer
  // That makes 3200 rows of 2000 cells, or 6.4 million. The text repeats, so it shrinks to a small
  // file when zipped.
  const cells = `<row>${'<c><v>1</v></c>'.repeat(2000)}</row>`.repeat(3200)
  const hostile = {
    ...unzipSync(new Uint8Array(book)),
    'xl/worksheets/sheet1.xml': strToU8(`<worksheet><sheetData>${cells}</sheetData></worksheet>`),
  }

  // Measure the processor time of the page's own thread, because on a busy machine it may pause without working.
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  const workedSeconds = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration')!.value
  }
  const before = await workedSeconds()
  // The check starts before the upload and is awaited after it, so that a short-lived message is
  // not missed.
  const reading = expect(dialog.getByText('Reading file…')).toBeVisible()
  await choose('hostile.xlsx', Buffer.from(zipSync(hostile)))
  await reading
  await expect(dialog.getByText('This file takes too long to read.')).toBeVisible()
  // TaskDuration adds up from the start, so the difference is the work caused by this file.
  expect((await workedSeconds()) - before).toBeLessThan(5)
})
