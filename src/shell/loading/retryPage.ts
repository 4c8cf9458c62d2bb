import type { AnyRouter } from '@tanstack/react-router'
import { NOT_FETCHED } from '../../core/api/error.ts'
import { readText, writeText } from '../../core/storage/storage.ts'
import { isRecent } from '../../core/timing/recent.ts'
import { unsavedForms } from '../form/unsaved.ts'

/** Loads the page on screen again after a failure. */
export async function retryPage(router: AnyRouter) {
  await router.invalidate()
  if (router.state.matches.some(({ status }) => status === 'error')) await reloadApplication()
}

/**
 * If the server responds but a file can't be loaded, the file belonged to an earlier release, or the browser has cached
 * the failure. Only a reload of the application helps then.
 */
export async function reloadApplication() {
  if (!(await doesServerAnswer())) return
  await replaceWrongFiles()
  location.reload()
}

/**
 * Fetches files again for which the browser has cached `index.html`. A server may have sent that page for a missing
 * file, and the browser caches it for as long as the file itself.
 */
async function replaceWrongFiles() {
  const fetched = performance.getEntriesByType('resource').map(({ name }) => name)
  const files = new Set(fetched.filter((name) => /\/assets\/.+\.(js|css)$/.test(name)))
  const replace = async (file: string) => {
    const { headers } = await fetch(file, { cache: 'force-cache' })
    if (headers.get('content-type')?.startsWith('text/html')) await fetch(file, { cache: 'reload' })
  }
  await Promise.allSettled([...files].map(replace))
}

const STARTED_ANEW = 'tavrin.admin.started-anew.v1'
const ONCE_IN_MS = 60_000

/**
 * Reloads the application automatically when a file is missing after a new release, unless unsaved changes would be
 * lost.
 */
export async function reloadIfFileMissing(error: unknown) {
  const isFirst = !isRecent(Number(readText(STARTED_ANEW, 'session')), ONCE_IN_MS)
  if (!(error instanceof Error && error.message === NOT_FETCHED) || !isFirst || unsavedForms.get() > 0) return
  // Don't reload if the time can't be stored, because the page might then reload for ever.
  if (writeText(STARTED_ANEW, String(Date.now()), 'session')) await reloadApplication()
}

const doesServerAnswer = () =>
  fetch(location.href, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  )
