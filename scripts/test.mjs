// Runs every check and ends with a one-line summary. Checks that are not test runners count as one test each.
import { spawn } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:net'
import { standinBuild } from './standin-build.mjs'

const results = 'node_modules/.cache/tests'
rmSync(results, { recursive: true, force: true })

/**
 * Resolves to whether the tool succeeded. Prints the tool's output only when it has ended, so that the outputs of
 * parallel tools do not mix.
 */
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

const check = async (...tool) => {
  const passed = await run(...tool)
  return { passed: Number(passed), failed: Number(!passed) }
}

/**
 * Counts the tests of a runner. A runner can also fail without a failed test, for example when a file or server does
 * not load.
 */
async function countTests(report, count, ...runner) {
  const endedWell = await run(...runner)
  let tests = { passed: 0, failed: 0 }
  try {
    tests = count(JSON.parse(readFileSync(report, 'utf8')))
  } catch {
    // The runner ended before it wrote its report.
  }
  return endedWell ? tests : { ...tests, failed: Math.max(tests.failed, 1) }
}

function unitTests(title, project, workers) {
  const report = `${results}/${project}.json`
  const count = ({ numPassedTests, numFailedTests, testResults }) => {
    const unloaded = testResults.filter(
      ({ status, assertionResults }) => status === 'failed' && !assertionResults.length,
    )
    return { passed: numPassedTests, failed: numFailedTests + unloaded.length }
  }
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]
  const args = ['run', '--project', project, `--maxWorkers=${workers}`, ...reporters]
  return countTests(report, count, title, 'node_modules/vitest/vitest.mjs', args)
}

/**
 * Finds a free port, because another checkout may be tested on this machine. It is below the ports that the system gives
 * to connections, which could take it before the server starts.
 */
const freePort = () =>
  new Promise((resolve) => {
    const port = 20_000 + Math.floor(Math.random() * 12_000)
    const server = createServer()
      .on('error', () => resolve(freePort()))
      .listen(port, () => server.close(() => resolve(port)))
  })

async function journeys() {
  const report = `${results}/journeys.json`
  const count = ({ stats }) => ({ passed: stats.expected + stats.flaky, failed: stats.unexpected })
  const args = ['test', '--reporter=list,json']
  const port = process.env.PORT ?? (await freePort())
  const env = { PLAYWRIGHT_JSON_OUTPUT_NAME: report, PORT: port, SKIP_BUILD: '1' }
  return countTests(report, count, 'Journeys', 'node_modules/@playwright/test/cli.js', args, env)
}

const build = check('Production build', 'node_modules/vite/bin/vite.js', [
  'build',
  '--mode',
  'standin',
  '--outDir',
  standinBuild,
  '--logLevel',
  'warn',
])
const components = build.then(() => unitTests('Components', 'page', '50%'))
const sums = await Promise.all([
  build,
  check('Types', 'node_modules/typescript/bin/tsc', []),
  check('Types in older browsers', 'node_modules/typescript/bin/tsc', ['-p', 'src']),
  check('Linter', 'node_modules/oxlint/bin/oxlint', []),
  check('Formatter', 'node_modules/@biomejs/biome/bin/biome', ['format']),
  // Test files in one worker share their loaded modules, so another worker costs more than it saves.
  unitTests('Units', 'node', 2),
  build.then(() => check('Size of the first load', 'scripts/size.mjs', [], { SKIP_BUILD: '1' })),
  components,
  // Run one after the other, because two browsers at once slow each other down.
  components.then(journeys),
])

const sum = (part) => sums.reduce((total, counts) => total + counts[part], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
process.exit(sum('failed') ? 1 : 0)
