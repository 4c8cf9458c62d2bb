import type { AnyRouter } from '@tanstack/react-router'

/**
 * Loads the page on screen again after a failure. A file that cannot be had although the server answers went with an
 * earlier release, or the browser remembers the failure: then only a new start helps.
 */
export async function retryPage(router: AnyRouter) {
  await router.invalidate()
  const isFailing = router.state.matches.some(({ status }) => status === 'error')
  if (isFailing && (await doesServerAnswer())) location.reload()
}

const doesServerAnswer = () =>
  fetch(location.href, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  )
