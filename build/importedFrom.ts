import { readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'

/** What a file fetches with itself: neither types nor `import()`. */
const STATIC_IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^'"]*?\sfrom\s+)?['"](\.[^'"]+)['"]/gm

/** The files and all of our own that they import, directly or through others. */
export function importedFrom(files: readonly string[], found = new Set<string>()) {
  for (const file of files.map((name) => resolve(name))) {
    if (found.has(file)) continue
    found.add(file)
    if (!/\.tsx?$/.test(file)) continue
    const imports = readFileSync(file, 'utf8').matchAll(STATIC_IMPORT)
    importedFrom(
      [...imports].map(([, path]) => resolve(dirname(file), path!)),
      found,
    )
  }
  return found
}
