// Runs every check and closes with one line that sums them up. Each check counts as one test.
import { spawn } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'

const results = 'node_modules/.cache/tests'
rmSync(results, { recursive: true, force: true })

/** Resolves to whether the tool ended well. What it says is printed in one piece, once it has ended. */
const run = (title, file, args, env = {}) =>
  new Promise((resolve) => {
    const started = Date.now()
    const tool = spawn(process.execPath, [file, ...args], { env: { ...process.env, ...env } })
    let output = ''
    const collect = (chunk) => {
      output += chunk
    }
    tool.stdout.on('data', collect)
    tool.stderr.on('data', collect)
    tool.on('close', (code) => {
      console.log(
        `\n── ${title}: ${code === 0 ? 'passed' : 'FAILED'} (${((Date.now() - started) / 1000).toFixed(1)} s)`,
      )
      if (output.trim()) console.log(output.trim())
      resolve(code === 0)
    })
  })

const count = (name, read) => {
  try {
    return read(JSON.parse(readFileSync(`${results}/${name}.json`, 'utf8')))
  } catch {
    return { passed: 0, failed: 0 }
  }
}

const checks = await Promise.all([
  run('Types', 'node_modules/typescript/bin/tsc', []),
  run('Linter', 'node_modules/oxlint/bin/oxlint', []),
  run('Formatter', 'node_modules/@biomejs/biome/bin/biome', ['format']),
  run('Production build', 'node_modules/vite/bin/vite.js', ['build', '--mode', 'standin', '--logLevel', 'warn']),
])
checks.push(await run('Size of the first load', 'scripts/size.mjs', []))

const units = await run('Units and components', 'node_modules/vitest/vitest.mjs', [
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${results}/units.json`,
])
const journeys = await run('Journeys', 'node_modules/@playwright/test/cli.js', ['test', '--reporter=list,json'], {
  PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/journeys.json`,
})

const sums = [
  { passed: checks.filter(Boolean).length, failed: checks.filter((passed) => !passed).length },
  count('units', (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests })),
  count('journeys', ({ stats }) => ({ passed: stats.expected, failed: stats.unexpected + stats.flaky })),
]
const passed = sums.reduce((sum, part) => sum + part.passed, 0)
let failed = sums.reduce((sum, part) => sum + part.failed, 0)
// A runner can fail without a failed test: a file that doesn't load, a server that doesn't start.
const ended = checks.every(Boolean) && units && journeys
if (!ended && failed === 0) failed = 1
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
