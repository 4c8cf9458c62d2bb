import type { HtmlTagDescriptor, Plugin } from 'vite'

/**
 * Font families for certificates and documents, one style sheet per line. Weights are written as the font service
 * expects them.
 */
const SHEETS = [
  'Inter:wght@300;400;500;600;700|JetBrains Mono:wght@400;500',
  'Great Vibes|Playfair Display:ital,wght@0,400;0,700;1,400',
  'Merriweather:wght@400;700|Lora:ital,wght@0,400;0,700;1,400|PT Serif:ital,wght@0,400;0,700;1,400|Libre Baskerville:ital,wght@0,400;0,700;1,400|Cormorant Garamond:ital,wght@0,400;0,600;1,400|EB Garamond:ital,wght@0,400;0,600;1,400|Cinzel:wght@400;600;700|Crimson Text:ital,wght@0,400;0,600;1,400|Spectral:ital,wght@0,400;0,600;1,400|Cardo:ital,wght@0,400;1,400|Alegreya:ital,wght@0,400;0,700;1,400|Bitter:wght@400;700|Arvo:ital,wght@0,400;0,700;1,400|Roboto Slab:wght@400;700|Source Serif 4:ital,wght@0,400;0,600;1,400|Noto Serif:ital,wght@0,400;0,700;1,400',
  'Roboto:wght@400;500;700|Open Sans:wght@400;600;700|Montserrat:wght@400;600;700|Poppins:wght@400;500;600;700|Raleway:wght@400;600;700|Nunito:wght@400;600;700|Oswald:wght@400;600|Source Sans 3:wght@400;600;700|Josefin Sans:wght@400;600|Ubuntu:wght@400;500;700|Fira Sans:wght@400;500;700|Work Sans:wght@400;600;700|Manrope:wght@400;600;700|DM Sans:wght@400;500;700|Space Grotesk:wght@400;500;700|Quicksand:wght@400;600;700|Comfortaa:wght@400;700|Mulish:wght@400;600;700|Outfit:wght@400;600;700',
  'Dancing Script:wght@400;700|Pacifico|Satisfy|Allura|Alex Brush|Pinyon Script|Tangerine:wght@400;700|Parisienne|Sacramento|Italianno|Rouge Script|Cinzel Decorative:wght@400;700|Bebas Neue|Anton|Abril Fatface|Lobster|Righteous|Inconsolata:wght@400;700|Roboto Mono:wght@400;500|Source Code Pro:wght@400;600',
]

const link = (attrs: Record<string, string | boolean>): HtmlTagDescriptor => ({ tag: 'link', attrs, injectTo: 'head' })

/** Loads web fonts if both hosts of the font service are configured. */
export function webFontsPlugin(): Plugin {
  let stylesHost = ''
  let filesHost = ''
  return {
    name: 'web-fonts',
    configResolved({ env }) {
      stylesHost = String(env.VITE_FONT_STYLES_HOST ?? '').replace(/\/+$/, '')
      filesHost = String(env.VITE_FONT_FILES_HOST ?? '').replace(/\/+$/, '')
    },
    transformIndexHtml() {
      if (!stylesHost || !filesHost) return []
      const sheets = SHEETS.map((sheet) => {
        const families = sheet.split('|').map((family) => `family=${family.replaceAll(' ', '+')}`)
        return `${stylesHost}/css2?${families.join('&')}&display=swap`
      })
      return [
        link({ rel: 'preconnect', href: stylesHost }),
        link({ rel: 'preconnect', href: filesHost, crossorigin: 'anonymous' }),
        // Add the style sheets by a script, because the Content-Security-Policy blocks `onload` attributes.
        { tag: 'script', children: `(${addSheets})(${JSON.stringify(sheets)})`, injectTo: 'head' },
      ]
    },
  }
}

/** Runs in the page. The sheets load with `media="print"`, so that a slow font service does not delay rendering. */
function addSheets(sheets: string[]) {
  for (const href of sheets) {
    const sheet = Object.assign(document.createElement('link'), { rel: 'stylesheet', media: 'print', href })
    sheet.onload = () => {
      sheet.media = 'all'
    }
    document.head.append(sheet)
  }
}
