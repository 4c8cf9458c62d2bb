// The application built against the stand-in, for tests, pictures and measurements. `dist/` is left to what is put into service.
export const standinBuild = 'node_modules/.cache/standin-build'
const options = { mode: 'standin', build: { outDir: standinBuild } }

export async function buildStandin() {
  const { build } = await import('vite')
  await build({ ...options, logLevel: 'warn' })
}

/** On the next free port. */
export async function previewStandin(port) {
  const { preview } = await import('vite')
  return preview({ ...options, logLevel: 'silent', preview: { port } })
}
