import { basename } from 'node:path'
import type { Plugin, Rollup } from 'vite'

interface StartFiles {
  /** The modules that name the file of each page. */
  pages: string[]
  /** The module that names the files that all pages of a signed-in user need. */
  signedIn: string
  /** Where the device keeps who is signed in. */
  sessionKey: string
  /** The page that signed-out visitors are led to. */
  signedOutPage: string
  /** What a page asks the service for before anything else, where that needs no sign-in. */
  firstReads: Record<string, string>
}

/**
 * Lets the browser fetch all code and styles of the first page at once, and data that anybody may read. Without this it learns
 * of the page's own file only when the start-up code has arrived and run, and of that file's imports later still: on a phone
 * each step costs a round trip.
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
        /** The places in `files` of everything that these modules need beyond the start-up code. */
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
        // Before the style sheet, which would hold the script up.
        return html.replace('<script type="module"', () => `<script>${script}</script>\n    <script type="module"`)
      },
    },
  }
}

/**
 * A browser compiles each function when it is first called, which holds up the page. With this comment it compiles the whole
 * file beside the page, while others are still on their way. That takes memory for as long as the page is open, so only the
 * file that all wait for has it.
 */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n'

/** "students.index.tsx" holds "/students", "students._id.tsx" a page below it. */
const pageName = (id: string) => basename(id, '.tsx').replace(/\.?index$/, '')

/** All files that hold these modules and what they import. */
const filesOf = (ids: readonly string[], bundle: Rollup.OutputBundle) =>
  ids.flatMap((id) => {
    const chunk = Object.values(bundle).find((file) => file.type === 'chunk' && file.moduleIds.includes(id))
    return chunk?.type === 'chunk' ? [...withImports(chunk, bundle)] : []
  })

/** A file of code, its style sheets, and the same of all that it imports. */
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

/** Runs in the page, as it stands here. */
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
      // As the page itself asks for it later, else it would be fetched twice.
      link.crossOrigin = ''
    }
    link.href = file
    document.head.append(link)
  }
  // Browsers take long over the first date that they write. Now there is time: the files are on their way.
  if (isSignedIn) setTimeout(() => new Date().toLocaleDateString())
}
