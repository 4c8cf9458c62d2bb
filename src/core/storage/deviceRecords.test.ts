import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appendAdminAuditLog } from '../auditLog.ts'
import { type PlatformFeedback, setPlatformFeedbackSubmitter, submitPlatformFeedback } from '../feedback.ts'
import { FakeStorage } from '../testing/fakeStorage.ts'
import { readJson, writeJson } from './storage.ts'

beforeEach(() => void vi.stubGlobal('localStorage', new FakeStorage()))
afterEach(() => {
  setPlatformFeedbackSubmitter(null)
  vi.unstubAllGlobals()
})

const note = (action: string, target = 'Asha') =>
  appendAdminAuditLog({ user: 'Ravi', action, target, module: 'People' })

test('the audit log keeps the latest 500 actions of administrators, and nothing private', () => {
  writeJson('tavrin.admin.audit-log.v1', [{ actorScope: 'parent', action: 'Read' }])
  expect(note('Opened Message thread')).toBeNull()
  expect(note('Sent', 'a DM to Asha')).toBeNull()
  for (let count = 1; count <= 501; count++) note(`Admitted ${count}`)
  const log = readJson('tavrin.admin.audit-log.v1') as { action: string }[]
  expect(log).toHaveLength(500)
  expect(log[0]).toMatchObject({ action: 'Admitted 501', role: 'Admin', status: 'success', actorScope: 'admin' })
  expect(log.at(-1)?.action).toBe('Admitted 2')
})

const feedback: PlatformFeedback = { source: 'settings', kind: 'bug', rating: 2, message: ' It hangs ' }

test('feedback goes to the service if there is a submitter, else it stays on the device', async () => {
  expect(await submitPlatformFeedback(feedback)).toMatchObject({ mode: 'demo', entry: { message: 'It hangs' } })
  expect(readJson('tavrin.platform.feedback.v1')).toHaveLength(1)

  const submit = vi.fn().mockResolvedValue(undefined)
  setPlatformFeedbackSubmitter({ resolveInstituteId: () => 'school', submit })
  expect(await submitPlatformFeedback(feedback)).toEqual({ mode: 'api' })
  expect(submit).toHaveBeenCalledExactlyOnceWith({ ...feedback, instituteId: 'school' })

  setPlatformFeedbackSubmitter({ resolveInstituteId: () => null, submit })
  await expect(submitPlatformFeedback(feedback)).rejects.toThrow('Feedback requires an active institute.')
  expect(submit).toHaveBeenCalledOnce()
})
