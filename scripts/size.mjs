// Prints the gzip size of the code and the style sheets that the sign-in page loads first; fails above the limits.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { buildStandin, standinBuild as folder } from './standin-build.mjs'

const LIMITS_KB = { js: 117, css: 10.5 }
if (!process.env.SKIP_BUILD) await buildStandin()
const manifest = JSON.parse(readFileSync(`${folder}/.vite/manifest.json`, 'utf8'))

const files = new Set()
const addWithImports = (key) => {
  const chunk = manifest[key]
  if (!chunk) throw new Error(`The build has no ${key}`)
  if (files.has(chunk.file)) return
  for (const file of [chunk.file, ...(chunk.css ?? [])]) files.add(file)
  for (const imported of chunk.imports ?? []) addWithImports(imported)
}
addWithImports('index.html')
// The file group of the sign-in page, see `vite.config.ts`.
addWithImports(Object.keys(manifest).find((key) => manifest[key].name === 'visitors'))

for (const [type, limit] of Object.entries(LIMITS_KB)) {
  const sizes = [...files]
    .filter((file) => file.endsWith(`.${type}`))
    .map((file) => [file, gzipSync(readFileSync(`${folder}/${file}`)).length / 1000])
  const total = sizes.reduce((sum, [, size]) => sum + size, 0)
  for (const [file, size] of sizes.sort((a, b) => b[1] - a[1]))
    console.log(`${size.toFixed(1).padStart(7)} kB  ${file}`)
  console.log(`${total.toFixed(1).padStart(7)} kB  in ${sizes.length} files; the limit is ${limit} kB`)
  if (total > limit) process.exitCode = 1
}
