import { expect, test } from 'vitest'
import { sampleTemplates } from '../../../standin/designs/catalogue.ts'
import { formatShortDate, todayInTimeZone } from '../../core/format/dates.ts'
import {
  applyCertificateNumber,
  buildCertificateDataRecord,
  type CertificateStudent,
  fieldValuesByTarget,
  isReadyToIssue,
  resolveFields,
} from './fieldRows.ts'
import { buildFilledPptxFiles, buildTemplateSlides } from './templateFile.ts'
import { readZipEntries } from './zip.ts'

const issuer = { name: 'Sunrise School', address: '', principalName: 'Asha Rao', academicYear: '2025-2026' }
const student = (more: Partial<CertificateStudent> = {}): CertificateStudent => ({
  id: '1',
  name: 'Ravi Sen',
  grade: 'Class 10-A',
  rollNo: null,
  ...more,
})
const box = (dataFieldId: string, required = true) => ({
  targetId: dataFieldId,
  displayName: dataFieldId,
  dataFieldId,
  required,
})

test.each([
  ['student.name', { name: ' ', firstName: 'Ravi', surname: 'Sen' }, 'Ravi Sen'],
  ['student.class', {}, 'Class 10'],
  ['student.section', {}, 'A'],
  ['student.class', { grade: 'Grade-10-B' }, 'Grade-10'],
  ['student.class', { grade: 'Nursery' }, 'Nursery'],
  ['student.section', { grade: 'Nursery' }, ''],
  // `null` means that the service knows there is no section.
  ['academic.class', { grade: 'Class 11-Science', sectionLabel: null }, 'Class 11-Science'],
  ['student.class', { grade: 'Class 10-A-1', sectionLabel: 'A-1' }, 'Class 10'],
  ['student.section', { grade: 'Class 10-A-1', sectionLabel: 'A-1' }, 'A-1'],
  ['student.class', { grade: '—' }, ''],
  ['academic.attendancePercent', { attendance: 92.5 }, '92.5%'],
  ['academic.attendancePercent', {}, ''],
  ['institute.name', {}, 'Sunrise School'],
  ['institute.principalName', {}, 'Asha Rao'],
  ['academic.academicYear', {}, '2025-2026'],
  ['sports.sportName', {}, ''],
  ['student.constructor', {}, ''],
])('%s of %j is "%s"', (field, more, expected) => {
  const [row] = resolveFields([box(field)], buildCertificateDataRecord(student(more), issuer))
  expect(row).toMatchObject({ value: expected, missing: expected === '' })
})

test('typed values fill gaps but replace nothing, and a missing number does not block issuing', () => {
  const mappings = [box('student.name'), box('sports.sportName'), box('institute.certificateNumber')]
  const record = buildCertificateDataRecord(student(), issuer)
  expect(isReadyToIssue(resolveFields(mappings, record))).toBe(false)
  const typed = { 'student.name': 'Somebody else', 'sports.sportName': ' Chess ' }
  const fields = resolveFields(mappings, record, typed)
  expect(isReadyToIssue(fields)).toBe(true)
  expect([...fieldValuesByTarget(applyCertificateNumber(fields, 'C-1')).values()]).toEqual(['Ravi Sen', 'Chess', 'C-1'])
})

test('a box without a value is blank on the certificate, and only fixed text of the design stays', async () => {
  const bonafide = (await sampleTemplates()).find(({ name }) => name === 'Bonafide Certificate')!
  const record = buildCertificateDataRecord(student({ grade: '—' }), issuer)
  const values = fieldValuesByTarget(resolveFields(bonafide.mappings, record))
  const filled = await buildFilledPptxFiles(bonafide.file, [{ filename: 'ravi.pptx', values }])
  const slide = (await readZipEntries(filled!.get('ravi.pptx')!)).get('ppt/slides/slide1.xml')
  const inFile = [...new TextDecoder().decode(slide).matchAll(/<a:t>([^<]*)/g)].map(([, text]) => text)
  const [drawn] = (await buildTemplateSlides(bonafide.file, values))!
  expect(drawn!.texts.map(({ text }) => text)).toEqual(inFile)

  const mapped = new Set(bonafide.mappings.map(({ targetId }) => targetId))
  const fixed = bonafide.targets.filter(({ id }) => !mapped.has(id)).map(({ previewText }) => previewText)
  const known = ['Sunrise School', 'Ravi Sen', '2025-2026', formatShortDate(todayInTimeZone()), 'Asha Rao']
  expect(new Set(inFile)).toEqual(new Set(['', ...fixed, ...known]))
})
