import type { InstituteProfile } from './profile.ts'

export function isDisplayableImageUrl(text: string): boolean {
  return /^(data:image\/|https?:\/\/|blob:)/.test(text.trim())
}

/** The profile photo, else the logo. Null when neither is an image, because many logos are only a short text. */
export function instituteLogoUrl(profile: Pick<InstituteProfile, 'profilePhoto' | 'logo'> | null | undefined) {
  const images = [profile?.profilePhoto, profile?.logo].map((text) => text?.trim() ?? '')
  return images.find(isDisplayableImageUrl) ?? null
}

/** A hue from 0 to 359, always the same for the same id. */
export function hueFromId(id: string): number {
  let hue = 0
  for (let unit = 0; unit < id.length; unit++) hue = (hue + id.charCodeAt(unit) * 17) % 360
  return hue
}
