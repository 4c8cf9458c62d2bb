import type { AnyRouter } from '@tanstack/react-router'
import { NOT_FETCHED } from '../core/api/error.ts'
import { readText, writeText } from '../core/storage.ts'
import { unsavedForms } from './form/unsaved.ts'

/** Loads the page on screen again after a failure. */
export async function retryPage(router: AnyRouter) {
  await router.invalidate()
  if (router.state.matches.some(({ status }) => status === 'error')) await startAnew()
}

/**
 * A file that cannot be had although the server answers went with an earlier release, or the browser remembers the
 * failure: then only a new start helps.
 */
export async function startAnew() {
  if (!(await doesServerAnswer())) return
  await replaceWrongFiles()
  location.reload()
}

/** A server may have answered `index.html` for a missing file, and a browser keeps that for as long as the file itself. */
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

/** After a new release a page starts anew unasked, unless something typed would be lost. */
export async function startAnewWithoutFile(error: unknown) {
  const isFirst = Date.now() - Number(readText(STARTED_ANEW, 'session')) > ONCE_IN_MS
  if (!(error instanceof Error && error.message === NOT_FETCHED) || !isFirst || unsavedForms.get() > 0) return
  // Where this can't be noted, it might go on for ever.
  if (writeText(STARTED_ANEW, String(Date.now()), 'session')) await startAnew()
}

const doesServerAnswer = () =>
  fetch(location.href, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  )
