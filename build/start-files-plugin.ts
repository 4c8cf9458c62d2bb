import { basename } from 'node:path'
import type { Plugin, Rollup } from 'vite'

interface StartFiles {
  /** Modules that import each page dynamically. */
  pages: string[]
  /** The module that dynamically imports what all pages of a signed-in user need. */
  signedIn: string
  /** The localStorage key of the session. */
  sessionKey: string
  /** The page to which signed-out visitors are redirected. */
  signedOutPage: string
  /** API paths of public data, by the page that requests them first. */
  firstReads: Record<string, string>
}

/**
 * Preloads all code and styles of the first page, and its public data. Without this, the browser requests the page's
 * own file only after the start-up code has run, and that file's imports even later. On a phone each step costs a
 * round trip.
 */
export function startFilesPlugin({ pages, signedIn, sessionKey, signedOutPage, firstReads }: StartFiles): Plugin {
  const dynamicImports: Record<string, readonly string[]> = {}
  let base = '/'
  let service = ''
  return {
    name: 'start-files',
    apply: 'build',
    configResolved(config) {
      base = config.base
      const address = String(config.env.VITE_API_BASE_URL ?? '')
      service = address === 'same-origin' ? '' : address.replace(/\/+$/, '')
    },
    moduleParsed({ id, dynamicallyImportedIds }) {
      const source = [...pages, signedIn].find((file) => id.endsWith(file))
      if (source) dynamicImports[source] = dynamicallyImportedIds
    },
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        for (const file of Object.values(bundle))
          if (file.type === 'chunk' && file.isEntry) file.code = COMPILE_AHEAD + file.code
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle, chunk: entry }) {
        if (!bundle || !entry) return html
        const known = withImports(entry, bundle)
        const files: string[] = []
        const placeOf = (file: string) => (files.includes(file) ? files.indexOf(file) : files.push(file) - 1)
        /** Returns the indexes in `files` of everything that the given modules need beyond the start-up code. */
        const placesOf = (ids: readonly string[]) =>
          [...new Set(filesOf(ids, bundle))].filter((file) => !known.has(file)).map((file) => placeOf(base + file))
        const frame = placesOf(dynamicImports[signedIn]!)
        const byPage = Object.fromEntries(
          pages.flatMap((file) => dynamicImports[file]!).map((id) => [pageName(id), placesOf([id])]),
        )
        for (const [page, path] of Object.entries(firstReads)) byPage[page]!.push(placeOf(service + path))
        const script = `(${preloadStart})(${[files, byPage, frame, sessionKey, signedOutPage].map((value) =>
          JSON.stringify(value),
        )})`
        // Placed before the style sheet, because an inline script waits for the style sheets above it.
        return html.replace('<script type="module"', () => `<script>${script}</script>\n    <script type="module"`)
      },
    },
  }
}

/**
 * Browsers compile each function when it is first called, which blocks the page. This comment makes them compile the
 * whole file in the background, while other files are still loading. The compiled code uses memory for as long as the
 * page is open, so only the entry file, which everything else waits for, gets the comment.
 */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n'

/** "students.index.tsx" becomes "students", the page's path. "students._id.tsx" becomes "students._id". */
const pageName = (id: string) => basename(id, '.tsx').replace(/\.?index$/, '')

/** The files that contain these modules, with their imports and style sheets. */
const filesOf = (ids: readonly string[], bundle: Rollup.OutputBundle) =>
  ids.flatMap((id) => {
    const chunk = Object.values(bundle).find((file) => file.type === 'chunk' && file.moduleIds.includes(id))
    return chunk?.type === 'chunk' ? [...withImports(chunk, bundle)] : []
  })

/** A chunk's file, its style sheets, and the same for all chunks that it imports. */
function withImports(start: Rollup.OutputChunk, bundle: Rollup.OutputBundle, found = new Set<string>()) {
  if (found.has(start.fileName)) return found
  found.add(start.fileName)
  for (const sheet of start.viteMetadata?.importedCss ?? []) found.add(sheet)
  for (const name of start.imports) {
    const chunk = bundle[name]
    if (chunk?.type === 'chunk') withImports(chunk, bundle, found)
  }
  return found
}

/** Inlined into the page as text, so it must not use anything defined outside the function. */
function preloadStart(
  files: string[],
  pages: Record<string, number[]>,
  frame: number[],
  sessionKey: string,
  signedOutPage: string,
) {
  let isSignedIn = false
  try {
    isSignedIn = localStorage.getItem(sessionKey) !== null
  } catch {}
  const [, name = '', id] = location.pathname.split('/')
  const page = pages[id ? `${name}._id` : name]
  const wanted = isSignedIn ? [...frame, ...(page ?? [])] : name ? page : pages[signedOutPage]
  for (const place of new Set(wanted)) {
    const file = files[place]!
    const link = document.createElement('link')
    link.rel = 'modulepreload'
    if (!file.endsWith('.js')) {
      link.rel = 'preload'
      link.as = file.endsWith('.css') ? 'style' : 'fetch'
      // Must match the page's later request, or the browser fetches the file twice.
      link.crossOrigin = ''
    }
    link.href = file
    document.head.append(link)
  }
  // The first date is slow to format, so format one now, while the files are loading.
  if (isSignedIn) setTimeout(() => new Date().toLocaleDateString())
}
