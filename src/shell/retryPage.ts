import type { AnyRouter } from '@tanstack/react-router'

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
  if (await doesServerAnswer()) location.reload()
}

const doesServerAnswer = () =>
  fetch(location.href, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  )
