import { type ComponentType, use } from 'react'

type PageModule = { component: ComponentType }

/** A page in a file of its own, fetched at its first visit or on intent. A failed fetch is tried anew next time. */
export function lazyPage(load: () => Promise<PageModule>) {
  let page: ComponentType | undefined
  let loading: Promise<void> | undefined

  const fetchPage = () => {
    loading ??= load()
      .then(
        (module) => {
          page = module.component
        },
        (cause: unknown) => {
          throw new Error('The page could not be fetched. Check your connection and try again.', { cause })
        },
      )
      .finally(() => {
        loading = undefined
      })
    return loading
  }

  function LazyPage() {
    // The router waits for `preload`, so this is rarely needed.
    if (!page) use(fetchPage())
    const Page = page
    return Page ? <Page /> : null
  }
  LazyPage.preload = () => (page ? undefined : fetchPage())
  return LazyPage
}
