import type { Plugin } from 'vite'

const BEYOND_LATIN = /[\u0100-\uffff]/g
const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`

/**
 * Writes "—" and its like as escapes. A browser keeps a script with a single character beyond Latin-1 at two bytes for
 * each of its characters: twice the memory, for as long as the page is open.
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
