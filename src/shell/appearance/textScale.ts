import { readText, removeKey, writeText } from '../../core/storage/storage.ts'

type TextScale = 'small' | 'default' | 'large' | 'xl'

export const TEXT_SCALES: { id: TextScale; label: string; fontSize: string }[] = [
  { id: 'small', label: 'Small', fontSize: '14px' },
  { id: 'default', label: 'Default', fontSize: '16px' },
  { id: 'large', label: 'Large', fontSize: '18px' },
  { id: 'xl', label: 'Very Large', fontSize: '20px' },
]

const KEY = 'tavrin.text-scale.v1'
/** Key under which older applications stored the text size. `LEGACY_WORDS` translates their names for the sizes. */
const LEGACY_KEY = 'ovk_text_size'
const LEGACY_WORDS = new Map<string | null, TextScale>([
  ['xs', 'small'],
  ['sm', 'small'],
  ['md', 'default'],
  ['default', 'default'],
  ['lg', 'large'],
  ['xl', 'xl'],
  ['xxl', 'xl'],
])

const listeners = new Set<() => void>()

export function readTextScale(): TextScale {
  const stored = readText(KEY)
  return TEXT_SCALES.find(({ id }) => id === stored)?.id ?? LEGACY_WORDS.get(readText(LEGACY_KEY)) ?? 'default'
}

/** The whole interface is sized in rem, so the root's font size scales everything. */
export function applyTextScale(scale = readTextScale()) {
  if (typeof document === 'undefined') return
  const root = document.documentElement
  root.dataset.textSize = scale
  root.style.setProperty('--tv-root-font-size', TEXT_SCALES.find(({ id }) => id === scale)?.fontSize ?? '16px')
}

export function setTextScale(scale: TextScale) {
  writeText(KEY, scale)
  removeKey(LEGACY_KEY)
  // Apply the stored size and not `scale`: if the device can't store the new size, the control and the text both keep
  // the old one.
  applyTextScale()
  for (const listener of listeners) listener()
  return scale
}

export function subscribeTextScale(listener: () => void) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
