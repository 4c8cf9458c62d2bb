import { resolveFirebaseWebConfig } from '../cloud.ts'
import { phone } from '../phoneBridge.ts'
import { isNativeShell } from '../platform.ts'
import { readSetting } from '../settings.ts'
import { scrubCrashMessage } from './privacy.ts'

const CONSOLE_TAG = '[tavrin-crashlytics]'

interface CrashReport {
  error: unknown
  appId: string
  /** Where the error was caught. */
  context: string
}

export function isCrashReportingEnabled(): boolean {
  const setting = readSetting('VITE_CRASH_REPORTING').toLowerCase()
  if (setting === 'false' || setting === '0') return false
  return setting === 'true' || setting === '1' || resolveFirebaseWebConfig() !== null
}

/** Only the phone shell has a crash reporter; browsers log to the console instead. */
async function loadCrashReporter() {
  if (!isNativeShell()) return null
  return (await phone.crashReporter().catch(() => null))?.FirebaseCrashlytics ?? null
}

/** Reports an error that did not stop the page. Never fails. */
async function recordNonFatalError({ error, appId, context }: CrashReport): Promise<void> {
  if (!isCrashReportingEnabled()) return
  const { name, message } = error instanceof Error ? error : new Error(String(error))
  const report = scrubCrashMessage(`[${appId}] ${context}: ${name}: ${message}`)
  const reporter = await loadCrashReporter()
  if (reporter) await reporter.recordException({ message: report }).catch(() => undefined)
  else console.error(CONSOLE_TAG, report)
}

interface CrashReporting {
  appId: string
  enabled?: boolean
  release?: string
}

/** Reports every uncaught error. Returns a function that stops it. */
export function bootstrapFirebaseCrashReporting({
  appId,
  enabled = isCrashReportingEnabled(),
  release = readSetting('VITE_RELEASE'),
}: CrashReporting): () => void {
  if (typeof window === 'undefined' || !enabled) return () => undefined
  void announceRelease(appId, release)

  const report = (context: string, error: unknown) => void recordNonFatalError({ appId, context, error })
  const onError = ({ error, message }: ErrorEvent) => report('window.onerror', error ?? message)
  const onRejection = ({ reason }: PromiseRejectionEvent) => report('unhandledrejection', reason)
  window.addEventListener('error', onError)
  window.addEventListener('unhandledrejection', onRejection)
  return () => {
    window.removeEventListener('error', onError)
    window.removeEventListener('unhandledrejection', onRejection)
  }
}

async function announceRelease(appId: string, release: string): Promise<void> {
  const message = scrubCrashMessage(`release=${release || 'unknown'} app=${appId}`)
  const reporter = await loadCrashReporter()
  if (reporter) {
    await reporter.setEnabled({ enabled: true }).catch(() => undefined)
    await reporter.log({ message }).catch(() => undefined)
  } else if (release) {
    console.info(CONSOLE_TAG, message)
  }
}
