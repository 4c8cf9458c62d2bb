import { type ComponentType, use } from 'react'
import { NOT_FETCHED } from '../../core/api/error.ts'
import { awaited } from '../../core/timing/awaited.ts'

/**
 * After a failed fetch, React renders the part once more before it gives up. That render must not start another fetch.
 */
const RETRY_AFTER_MS = 250

/** A page, or another big part, in a file of its own. After a failed fetch, the next visit tries again. */
export function lazyPage<Props extends object = object>(load: () => Promise<{ component: ComponentType<Props> }>) {
  let page: ComponentType<Props> | undefined
  let loading: Promise<void> | undefined
  let hasWaited = false

  const fetchPage = () => {
    loading ??= awaited(load()).then(
      (module) => {
        page = module.component
      },
      (cause: unknown) => {
        setTimeout(() => {
          loading = undefined
        }, RETRY_AFTER_MS)
        throw new Error(NOT_FETCHED, { cause })
      },
    )
    return loading
  }

  function LazyPage(props: Props) {
    // The router waits for `preload`, so this is rarely needed. Once a render has called `use`, later ones must call it
    // too.
    hasWaited ||= !page
    if (hasWaited) use(fetchPage())
    const Page = page
    return Page ? <Page {...props} /> : null
  }
  LazyPage.preload = () => (page ? undefined : fetchPage())
  return LazyPage
}
