import type { Plugin } from 'vite'

const BEYOND_LATIN = /[\u0100-\uffff]/g
const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`

/**
 * Escapes characters beyond Latin-1, such as "—". A single one makes the browser store the whole script with two bytes
 * per character instead of one, for as long as the page is open.
 */
export function narrowScriptsPlugin(): Plugin {
  return {
    name: 'narrow-scripts',
    apply: 'build',
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = file.code.replace(BEYOND_LATIN, escaped)
    },
  }
}
