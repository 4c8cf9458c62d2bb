/*
 * Checks the wording, naming and number of the generated documents. The builders are called
 * directly with one awkward applicant, and the finished demo records are then counted.
 */
import { expect, test } from 'vitest'
import { DEMO_APPLICATIONS } from './demoApplications.ts'
import { DEMO_CANDIDATE_DETAILS } from './demoCandidates.ts'
import { buildDemoAdmissionDocuments, buildDemoApplicantDocuments } from './demoDocuments.ts'

/**
 * The double space, quotes and angle brackets exercise the file name and the portrait with a
 * single value.
 */
const applicant = { id: 'APP-1', name: 'Asha  "A" <Rao>', initials: 'AR' }
const known = { dob: '2012-01-31', father: 'Ravi Rao', school: 'Hill View' }

test.each([
  ['bc', known, 'was born on 2012-01-31.'],
  ['bc', {}, 'date of birth as per records.'],
  ['tc', known, 'Leaving school: Hill View'],
  ['tc', {}, 'Leaving school on record.'],
  ['pid', known, 'Parent / guardian: Ravi Rao'],
  ['pid', {}, 'Parent ID proof'],
])('the document %s with %o says "%s"', (suffix, facts, line) => {
  // If no document has this id, the optional access below yields undefined and the assertion
  // fails.
  const document = buildDemoAdmissionDocuments(applicant, facts).find(({ id }) => id === `APP-1-${suffix}`)
  expect(document?.previewLines).toContain(line)
})

test('a name cannot break its file or its portrait', () => {
  // Relies on the photo being the last upload in the builder.
  const photo = buildDemoApplicantDocuments(applicant).at(-1)
  expect(photo).toMatchObject({ kind: 'image', fileName: 'Asha_"A"_<Rao>_photo.jpg' })
  expect(decodeURIComponent(photo?.previewImageUrl ?? '')).toContain('>Asha  A Rao</text>')
})

test('every applicant has a complete file', () => {
  const files = [...DEMO_APPLICATIONS, ...DEMO_CANDIDATE_DETAILS.values()]
  // Applications come first with six documents each, then candidates with five; all have three
  // timeline steps.
  expect(files.map(({ documents, timeline }) => [documents.length, timeline.length])).toEqual([
    ...Array.from({ length: 8 }, () => [6, 3]),
    ...Array.from({ length: 8 }, () => [5, 3]),
  ])
})
