import { readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'

/** Matches relative paths that a file imports or re-exports statically, but neither type imports nor `import()`. */
const STATIC_IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^'"]*?\sfrom\s+)?['"](\.[^'"]+)['"]/gm

/** The files and all project files that they import, directly or indirectly. */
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
