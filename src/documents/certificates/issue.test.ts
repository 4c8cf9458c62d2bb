import { beforeEach, expect, test, vi } from 'vitest'
import { sampleTemplates } from '../../../standin/designs/catalogue.ts'
import { changeAuthState } from '../../core/auth/authStore.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { enqueueOfflineWrite } from '../../core/offline/queue.ts'
import { readQueue, removeItem } from '../../core/offline/storedQueue.ts'
import { openSchool, type School } from '../../data/testing.ts'
import { type IssueRow, issueCertificates } from './issue.ts'
import { syncIssuedCertificatesToLedger } from './ledger.ts'

let school: School
const emptyLedger = () => {
  for (const { id } of school.world.ledgerCertificates.all()) school.world.ledgerCertificates.delete(id)
}
beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2026-06-05T10:00:00Z'), toFake: ['Date'] })
  school = await openSchool()
  emptyLedger()
})

const template = { ...(await sampleTemplates())[1]!, name: 'Certificate: Merit' }
const row = (studentName: string, admissionNumber?: string): IssueRow => ({
  studentId: 'not in the service',
  studentName,
  admissionNumber,
  fields: [],
})

async function issue(...rows: IssueRow[]) {
  const { instituteId } = school
  const result = await issueCertificates({ template, categoryName: 'Merit', rows, instituteId, taken: [] })
  return { ...result, unnoted: await syncIssuedCertificatesToLedger(instituteId, result.issued) }
}
const ledger = () =>
  school.world.ledgerCertificates.all().map((record) => [record.certificateNumber, record.recipientName])

test('one certificate is saved as a slide file, several as a zip, and each is recorded in the ledger', async () => {
  const one = await issue(row('Student One', 'A-102'))
  expect(one).toMatchObject({
    kind: 'pptx',
    filename: 'Certificate_Merit-CERT_2026_000001-Student_One-A-102.pptx',
    unnoted: { taken: [], refused: [] },
  })
  const two = await issue(row('Asha'), row('रवि'))
  expect(two).toMatchObject({
    kind: 'zip',
    filename: 'certificates-Certificate_Merit-2026-06-05.zip',
    issued: [
      { fileName: 'Certificate_Merit-CERT_2026_000002-Asha.pptx', bundleFileName: two.filename },
      { fileName: 'Certificate_Merit-CERT_2026_000003-_.pptx', bundleFileName: two.filename },
    ],
  })
  expect(ledger()).toEqual([
    ['CERT/2026/000001', 'Student One'],
    ['CERT/2026/000002', 'Asha'],
    ['CERT/2026/000003', 'रवि'],
  ])
  const made = school.world.documentTemplates.all().filter(({ name }) => name === template.name)
  expect(made).toMatchObject([{ type: 'certificate', status: 'active', tags: ['korvo-hybrid-ledger'] }])
})

test('a bundle has a file for each certificate, also where a long number format leaves no room for names', async () => {
  const format = `${'NEEMGROVE/'.repeat(5)}{NUMBER}`
  localStorage.setItem('tavrin.admin.certificate-numbering.v1.multi_institute', JSON.stringify({ format }))
  const { issued } = await issue(row('Asha'), row('Ravi'), row('Meena'))
  expect(new Set(issued.map(({ fileName }) => fileName)).size).toBe(3)
})

test('no number is given twice: not by another browser, and not where the storage is full', async () => {
  await issue(row('Asha'))
  localStorage.removeItem('tavrin.admin.certificate-numbering.v1.multi_institute')
  await issue(row('Ravi'))
  Object.assign(localStorage, { capacity: 0 })
  await issue(row('Meena'))
  // With the ledger unavailable, the device must remember the numbers itself.
  await school.failNext('/certificates', 503, 'Later')
  await issue(row('Omkar'))
  expect(ledger().map(([number]) => number)).toEqual([1, 2, 3, 4].map((sequence) => `CERT/2026/00000${sequence}`))
})

test('two institutes of one user do not share their numbers', async ({ onTestFinished }) => {
  onTestFinished(() => changeAuthState({ user: null }))
  await issue(row('Asha'))
  changeAuthState({ user: { instituteId: 'e41eb5e9-cecc-40c0-a83f-67ba964896f3' } as AuthUser })
  emptyLedger()
  expect(await issue(row('Ravi'))).toMatchObject({ issued: [{ certificateNumber: 'CERT/2026/000001' }] })
})

test('a new device issues nothing while it cannot check which numbers are taken', async () => {
  const { instituteId } = school
  const wanted = { template, categoryName: 'Merit', rows: [row('Asha')], instituteId, taken: null }
  await school.failNext('/certificates', 503, 'Later')
  await expect(issueCertificates(wanted)).rejects.toThrow('could not check which numbers are already in use')
  expect(await issueCertificates(wanted)).toMatchObject({ issued: [{ certificateNumber: 'CERT/2026/000001' }] })
})

test('a page that comes back after it could not queue all entries still records each certificate', async ({
  onTestFinished,
}) => {
  const { instituteId } = school
  const rows = [row('Asha'), row('Ravi'), row('Meena')]
  const { issued } = await issueCertificates({ template, categoryName: 'Merit', rows, instituteId, taken: [] })
  onTestFinished(() => readQueue().forEach(({ id }) => removeItem(id)))
  // Fill the offline queue until only one place is left.
  for (let count = 1; count < 500; count++) enqueueOfflineWrite({ op: 'update', module: '', label: '', payload: {} })
  let leave: (event: { type: string }) => void = () => {}
  vi.stubGlobal('addEventListener', (_: string, listener: typeof leave) => (leave = listener))

  const syncing = syncIssuedCertificatesToLedger(instituteId, issued)
  expect(() => leave({ type: 'pagehide' })).toThrow('already waiting')
  await syncing
  expect(ledger().map(([, name]) => name)).toEqual(['Asha', 'Ravi', 'Meena'])
})

test('students whose number a colleague used at the same moment are named', async () => {
  const { instituteId } = school
  const { issued } = await issue(row('Asha'))
  const [known] = issued
  const unnoted = await syncIssuedCertificatesToLedger(instituteId, [{ ...known!, studentName: 'Ravi' }])
  expect(unnoted.taken).toMatchObject([{ studentName: 'Ravi', certificateNumber: 'CERT/2026/000001' }])
})

test('a certificate is recorded later if the service is down', async ({ onTestFinished }) => {
  onTestFinished(() => readQueue().forEach(({ id }) => removeItem(id)))
  await school.dev('POST', '/faults', { method: 'POST', path: '/api/v1/certificates', status: 503, times: 2 })
  expect(await issue(row('Asha'))).toMatchObject({ unnoted: { taken: [], refused: [] } })
  expect(readQueue()).toMatchObject([{ payload: { body: { recipient_name: 'Asha' } } }])
})
