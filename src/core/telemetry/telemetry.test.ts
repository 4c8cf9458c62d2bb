import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { phone } from '../phoneBridge.ts'
import { logTavrinAnalyticsEvent } from './analytics.ts'
import { bootstrapFirebaseCrashReporting, isCrashReportingEnabled } from './crashReports.ts'
import { sanitizeAnalyticsParams, scrubCrashMessage } from './privacy.ts'

const uuid = '0b8f9c1e-7a52-4c3d-9e21-5f6a7b8c9d0e'

beforeEach(() => {
  vi.stubGlobal('window', new EventTarget())
  vi.stubEnv('VITE_CRASH_REPORTING', 'true')
})

afterEach(() => {
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

test('analytics events contain what was used, but no personal data', () => {
  const harmless = { feature: 'fees', count: 12345678, code: '1234567', open: true }
  const personal = {
    institute_id: 'x',
    studentCount: 3,
    Email: 'x',
    contact: 'write to asha@school.test',
    digits: ' 98765 43210 ',
    link: `/students/${uuid}`,
    header: 'Bearer abc.def',
  }
  expect(sanitizeAnalyticsParams({ ...harmless, ...personal })).toEqual(harmless)
})

test.each([
  ['asha.rao@school.test is taken', '[redacted] is taken'],
  ['call +91 (987) 654-3210 now', 'call [redacted] now'],
  ['Authorization: Bearer abc-123=', 'Authorization: [redacted]'],
  [`no student ab8f9c1e-aa52-4c3d-9e2f-af6a7b8c9d0e here`, 'no student [redacted] here'],
  ['row 12 of 1234567', 'row 12 of 1234567'],
])('a crash report of "%s" reads "%s"', (message, report) => {
  expect(scrubCrashMessage(message)).toBe(report)
})

test('without a measurement id nothing is counted', async () => {
  expect(await logTavrinAnalyticsEvent({ name: 'feature_used', appId: 'admin' })).toBe(false)
})

const fail = (error: Error) => window.dispatchEvent(Object.assign(new Event('error'), { error, message: 'x' }))

test('an uncaught error is reported until reporting stops', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const stop = bootstrapFirebaseCrashReporting({ appId: 'admin' })
  fail(new TypeError('no row for asha@school.test'))
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: 'gone' }))
  await expect.poll(() => report).toHaveBeenCalledTimes(2)
  expect(report.mock.calls).toEqual([
    ['[tavrin-crashlytics]', '[admin] window.onerror: TypeError: no row for [redacted]'],
    ['[tavrin-crashlytics]', '[admin] unhandledrejection: Error: gone'],
  ])
  stop()
  fail(new Error('later'))
  await Promise.resolve()
  expect(report).toHaveBeenCalledTimes(2)
})

test('on a phone its crash reporter takes the report', async () => {
  const reporter = {
    setEnabled: vi.fn().mockRejectedValue(new Error('not ready')),
    log: vi.fn().mockResolvedValue(undefined),
    recordException: vi.fn().mockResolvedValue(undefined),
  }
  vi.stubGlobal('androidBridge', {})
  vi.spyOn(phone, 'crashReporter').mockResolvedValue({ FirebaseCrashlytics: reporter } as never)
  const stop = bootstrapFirebaseCrashReporting({ appId: 'admin', release: '2.1' })
  fail(new Error('broken'))
  await expect.poll(() => reporter.log).toHaveBeenCalledWith({ message: 'release=2.1 app=admin' })
  expect(reporter.recordException).toHaveBeenCalledWith({ message: '[admin] window.onerror: Error: broken' })
  stop()
})

test.each([
  ['0', false],
  [' TRUE ', true],
  ['', false],
])('the switch "%s" means %s in a build without a cloud project', (setting, enabled) => {
  vi.stubEnv('VITE_CRASH_REPORTING', setting)
  expect(isCrashReportingEnabled()).toBe(enabled)
})
