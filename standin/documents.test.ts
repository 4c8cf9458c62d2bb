/*
 * Checks generated documents and certificates through HTTP calls made by one signed-in user. The
 * client is created once for both tests, and nothing is reset between them, so records made by the
 * first still exist in the second. The first test follows a document from draft to published PDF;
 * the second tries to reuse the number of a revoked certificate.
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

test('a document is created once, numbered once and then cannot be deleted', async () => {
  const [template] = (await vidya.get(`/documents/templates${query}&status=active&type=document`)).data
  const [student] = (await vidya.get(`/students${query}&limit=1&q=NE-0100`)).data
  const body = {
    institute_id: instituteId,
    template_id: template.id,
    title: 'Letter (copy)',
    student_id: student.id,
    recipient_name: student.displayName,
    recipient_ref: student.admissionNumber,
    generation_key: 'batch:template:student',
    payload: { classLabel: student.classLabel },
  }
  const { data: draft } = await vidya.post('/documents/generated', body)
  expect(draft).toMatchObject({ workflowState: 'draft', certificateNumber: null, type: 'document' })
  // The same `generation_key` returns the first draft instead of making another.
  expect((await vidya.post('/documents/generated', body)).data.id).toBe(draft.id)

  const publish = () => vidya.post(`/documents/generated/${draft.id}/transition`, { workflow_state: 'published' })
  const { data: published } = await publish()
  const { data: all } = await vidya.get(`/documents/generated${query}`)
  // Drafts have a null number, so they are filtered out before looking for duplicates.
  const numbers = all.map((document: typeof draft) => document.certificateNumber).filter(Boolean)
  expect(published.certificateNumber).toMatch(/^DOC\/\d{4}\/\d{6}$/)
  expect(new Set(numbers).size).toBe(numbers.length)
  // Publishing again must change nothing, neither the number nor the publication time.
  expect((await publish()).data).toEqual(published)

  // Both deletions conflict: the document is published, and the template now has a document made
  // from it.
  expect(await vidya.delete(`/documents/generated/${draft.id}`)).toMatchObject({ status: 409 })
  expect(await vidya.delete(`/documents/templates/${template.id}`)).toMatchObject({ status: 409 })

  const { signedUrl } = (await vidya.get(`/documents/generated/${draft.id}/signed-url`)).data
  const file = await (await fetch(new Request(signedUrl))).text()
  expect(file).toMatch(/^%PDF-1\.4\n/)
  // Parentheses delimit strings in a PDF, so those in the title must arrive escaped.
  expect(file).toContain('(Letter \\(copy\\))')
  // PDF readers find the objects by the byte offsets in this table.
  const table = Number(/startxref\n(\d+)/.exec(file)![1])
  // Six entries: the reserved object 0 and the five real objects.
  expect(file.slice(table)).toMatch(/^xref\n0 6\n/)
  // Entries in use end in `n`. Object 0 is marked free with `f`, so the pattern skips it.
  const places = [...file.slice(table).matchAll(/^(\d{10}) 00000 n/gm)].map(([, place]) => Number(place))
  // Seven characters are enough for `1 0 obj`. Byte offsets work as string positions only while
  // every character of the file takes a single byte.
  expect(places.map((place) => file.slice(place, place + 7))).toEqual([1, 2, 3, 4, 5].map((id) => `${id} 0 obj`))
})

test('a certificate number is never reused', async () => {
  const [known] = (await vidya.get(`/certificates${query}&status=revoked`)).data
  const body = {
    institute_id: instituteId,
    template_id: known.templateId,
    student_id: known.studentId,
    title: 'Winner',
    category: null,
    recipient_name: known.recipientName,
    recipient_ref: null,
    certificate_number: known.certificateNumber,
    year: 1999,
    file_kind: 'html',
    asset_path: null,
    metadata_only: true,
  }
  // The certificate is revoked and the request names the year 1999, yet the number alone causes
  // the conflict.
  expect(await vidya.post('/certificates', body)).toMatchObject({
    status: 409,
    error: { message: 'Certificate number already issued' },
  })
  // The sequence comes from the digits at the end, so `000777` becomes 777.
  const free = await vidya.post('/certificates', { ...body, certificate_number: 'CERT/2026/000777' })
  expect(free.data).toMatchObject({ sequence: 777, status: 'issued' })
})
