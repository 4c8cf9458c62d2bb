import type { InstituteProfile } from './profile.ts'

export function isDisplayableImageUrl(text: string): boolean {
  return /^(data:image\/|https?:\/\/|blob:)/.test(text.trim())
}

/** The profile photo, else the logo, else null: many logos are only a short text. */
export function instituteLogoUrl(profile: Pick<InstituteProfile, 'profilePhoto' | 'logo'> | null | undefined) {
  const images = [profile?.profilePhoto, profile?.logo].map((text) => text?.trim() ?? '')
  return images.find(isDisplayableImageUrl) ?? null
}

/** A colour angle that stays the same for the same id. */
export function hueFromId(id: string): number {
  let hue = 0
  for (let unit = 0; unit < id.length; unit++) hue = (hue + id.charCodeAt(unit) * 17) % 360
  return hue
}
