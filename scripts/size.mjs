// Prints the gzip size of the JavaScript that the sign-in page loads first; fails above the limit.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'

const LIMIT_KB = 150
const manifest = JSON.parse(readFileSync('dist/.vite/manifest.json', 'utf8'))

const files = new Set()
const addWithImports = (key) => {
  const chunk = manifest[key]
  if (!chunk) throw new Error(`The build has no ${key}`)
  if (files.has(chunk.file)) return
  files.add(chunk.file)
  for (const imported of chunk.imports ?? []) addWithImports(imported)
}
addWithImports('index.html')
addWithImports('src/onboarding/login.tsx')

const sizes = [...files].map((file) => [file, gzipSync(readFileSync(`dist/${file}`)).length / 1000])
const total = sizes.reduce((sum, [, size]) => sum + size, 0)
for (const [file, size] of sizes.sort((a, b) => b[1] - a[1])) console.log(`${size.toFixed(1).padStart(7)} kB  ${file}`)
console.log(`${total.toFixed(1).padStart(7)} kB  in ${files.size} files; the limit is ${LIMIT_KB} kB`)
if (total > LIMIT_KB) process.exit(1)
