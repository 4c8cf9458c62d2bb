/*
 * Draws one image for an institute: the given logo if it can be displayed, otherwise a generated
 * tile whose hue comes from the id.
 */
import { firstCharacters } from '../../core/format/names.ts'
import { hueFromId, isDisplayableImageUrl } from '../../core/institute/logo.ts'
import { monogramDataUrl } from './monogram.ts'

interface InstituteLogoMarkProps {
  name: string
  imageUrl: string | null
  instituteId: string
  size?: 'sm' | 'md' | 'lg'
}

/** The institute's logo; without one, its first letters on a colour derived from its id. */
export function InstituteLogoMark({ name, imageUrl, instituteId, size = 'sm' }: InstituteLogoMarkProps) {
  // Null for a missing, empty or rejected URL, which selects the tile below.
  const logo = imageUrl && isDisplayableImageUrl(imageUrl) ? imageUrl.trim() : null
  // A name of nothing but spaces gives "IN".
  const letters = firstCharacters(name.trim(), 2) || 'IN'
  return (
    <img
      className={`tv-institute-mark tv-institute-mark--${size}`}
      src={logo ?? monogramDataUrl(letters, hueFromId(instituteId))}
      alt=""
      loading="lazy"
    />
  )
}
