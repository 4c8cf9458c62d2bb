import type { InstituteDto, InstituteSettingsDto } from './records.ts'

interface ProfileCustomField {
  id: string
  label: string
  value: string
}

export interface ProfileCustomEntry {
  id: string
  heading: string
  year: string
  subheading: string
  fields: ProfileCustomField[]
}

export interface ProfileCustomSection {
  id: string
  title: string
  entries: ProfileCustomEntry[]
}

interface ProfileMilestone {
  year: string
  event: string
}

interface ProfileAward {
  title: string
  year: string
  /** The organisation that gave the award. */
  body: string
}

/** The public profile of an institute. Every text may be empty. */
export interface InstituteProfile {
  name: string
  founded: string
  founder: string
  principal: string
  vision: string
  mission: string
  ranking: string
  /** An image URL, or a short text that is not shown as an image. */
  logo: string
  profilePhoto: string
  phone: string
  email: string
  address: string
  history: ProfileMilestone[]
  awards: ProfileAward[]
  achievements: string[]
  customFields: ProfileCustomSection[]
}

/**
 * A profile from free-form settings, an older version or another window: any field may be missing or have another type.
 */
type Loose<Shape> = { [Field in keyof Shape]?: unknown } | null | undefined
type LooseSection = Loose<ProfileCustomSection & { label: string; description: string; value: string }>

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')
const listOf = <Item>(value: unknown): Item[] => (Array.isArray(value) ? (value as Item[]) : [])

/**
 * A unique id, because the editor changes and removes items by id. The random part distinguishes items of the same
 * millisecond.
 */
export function makeProfileItemId(kind: 'section' | 'entry' | 'field'): string {
  const random = Math.floor(Math.random() * 36 ** 4)
  return `${kind}-${Date.now().toString(36)}-${random.toString(36).padStart(4, '0')}`
}

function normalizeProfileField(field: Loose<ProfileCustomField>): ProfileCustomField {
  return {
    id: textOf(field?.id) || makeProfileItemId('field'),
    label: textOf(field?.label),
    value: textOf(field?.value),
  }
}

export function normalizeProfileEntry(entry: Loose<ProfileCustomEntry>): ProfileCustomEntry {
  const id = textOf(entry?.id) || makeProfileItemId('entry')
  const heading = textOf(entry?.heading)
  const year = textOf(entry?.year)
  const subheading = textOf(entry?.subheading)
  const fields = listOf<Loose<ProfileCustomField>>(entry?.fields).map(normalizeProfileField)
  // Older entries have no fields, and their text is in the subheading.
  if (!year && subheading && fields.length === 0) {
    return { id, heading, year, subheading: '', fields: [normalizeProfileField({ value: subheading })] }
  }
  return { id, heading, year, subheading, fields }
}

export function normalizeProfileSection(section: LooseSection): ProfileCustomSection {
  const id = textOf(section?.id) || makeProfileItemId('section')
  const title = textOf(section?.title) || textOf(section?.label)
  if (Array.isArray(section?.entries)) {
    return { id, title, entries: listOf<Loose<ProfileCustomEntry>>(section.entries).map(normalizeProfileEntry) }
  }
  // Sections saved by early versions have a single text instead of entries.
  const heading = textOf(section?.description) || textOf(section?.value)
  return { id, title, entries: heading ? [normalizeProfileEntry({ heading })] : [] }
}

const asTyped = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

export function normalizeInstituteProfile(profile: Loose<InstituteProfile>): InstituteProfile {
  return {
    // Keep fields that another application has added.
    ...profile,
    name: asTyped(profile?.name),
    founded: asTyped(profile?.founded),
    founder: asTyped(profile?.founder),
    principal: asTyped(profile?.principal),
    vision: asTyped(profile?.vision),
    mission: asTyped(profile?.mission),
    ranking: asTyped(profile?.ranking),
    logo: asTyped(profile?.logo),
    profilePhoto: asTyped(profile?.profilePhoto),
    phone: asTyped(profile?.phone),
    email: asTyped(profile?.email),
    address: asTyped(profile?.address),
    history: listOf<Loose<ProfileMilestone>>(profile?.history).map((milestone) => ({
      year: asTyped(milestone?.year),
      event: asTyped(milestone?.event),
    })),
    awards: listOf<Loose<ProfileAward>>(profile?.awards).map((award) => ({
      title: asTyped(award?.title),
      year: asTyped(award?.year),
      body: asTyped(award?.body),
    })),
    achievements: listOf(profile?.achievements).map(asTyped),
    customFields: listOf<LooseSection>(profile?.customFields).map(normalizeProfileSection),
  }
}

export function defaultInstituteProfile({ name }: { name?: string } = {}): InstituteProfile {
  return normalizeInstituteProfile({ name: name?.trim() || 'Institute' })
}

export function instituteProfileFromSettings(
  institute: Pick<InstituteDto, 'name'> | null,
  response: Pick<InstituteSettingsDto, 'settings'> | null,
): InstituteProfile {
  const profile = response?.settings?.profile
  if (typeof profile !== 'object' || profile === null) return defaultInstituteProfile({ name: institute?.name })
  return normalizeInstituteProfile(profile)
}

/** The whole settings object with the new profile. Unknown keys are kept, because the service replaces the object. */
export function withInstituteProfile(
  settings: InstituteSettingsDto['settings'] | null | undefined,
  profile: Partial<InstituteProfile>,
): InstituteSettingsDto['settings'] {
  return { ...settings, profile: normalizeInstituteProfile(profile) }
}
