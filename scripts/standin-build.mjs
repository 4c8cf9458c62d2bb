// The application built against the stand-in, for tests, screenshots and measurements. `dist/` is reserved for
// production builds.
export const standinBuild = 'node_modules/.cache/standin-build'
const options = { mode: 'standin', build: { outDir: standinBuild } }

export async function buildStandin() {
  const { build } = await import('vite')
  await build({ ...options, logLevel: 'warn' })
}

/** Serves the build on the given port, or on the next free one. */
export async function previewStandin(port) {
  const { preview } = await import('vite')
  return preview({ ...options, logLevel: 'silent', preview: { port } })
}
