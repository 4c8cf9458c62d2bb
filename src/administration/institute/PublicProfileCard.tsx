import { useMemo, useState } from 'react'
import { getServiceClient } from '../../core/api/admin.ts'
import { type InstituteProfile, instituteProfileFromSettings } from '../../core/institute/profile.ts'
import {
  getInstituteSettings,
  type InstituteDto,
  type InstituteSettingsDto,
  updateInstituteSettings,
} from '../../core/institute/records.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { InstituteProfileEditor } from './InstituteProfileEditor.tsx'
import { withColleagues } from './profileItems.ts'
import { shrinkLogo } from './shrinkLogo.ts'

/** Older versions stored larger photos. They are shrunk on the next save. */
const LARGEST_PHOTO_CHARS = 120_000

const LISTS = ['history', 'awards', 'achievements', 'customFields'] as const

interface PublicProfileCardProps {
  institute: InstituteDto
  settings: InstituteSettingsDto['settings']
}

export function PublicProfileCard({ institute, settings }: PublicProfileCardProps) {
  const { id, name } = institute
  // Memoised, because each call gives new ids to those list items that have no stored id.
  const profile = useMemo(() => instituteProfileFromSettings({ name }, { settings }), [name, settings])
  /** The profile before the user's first unsaved change. */
  const [before, setBefore] = useState(profile)

  async function joined(changes: Partial<InstituteProfile>): Promise<Partial<InstituteProfile>> {
    const changed = LISTS.filter((list) => changes[list])
    if (changed.length === 0) return changes
    const newest = await getInstituteSettings(id, getServiceClient()).catch(() => null)
    // Offline, colleagues' latest changes are unknown, so queue the lists as the user typed them.
    if (!newest) return changes
    const theirs = instituteProfileFromSettings({ name }, newest)
    const lists = changed.map((list) => [list, withColleagues<unknown>(before[list], changes[list]!, theirs[list])])
    return { ...changes, ...(Object.fromEntries(lists) as Partial<InstituteProfile>) }
  }

  const form = useForm({
    record: profile,
    rules: (values) => ({ name: !values.name.trim() && 'Institute name is required' }),
    send: async (changes, values) => {
      const { profilePhoto: photo } = values
      const smaller = photo.length > LARGEST_PHOTO_CHARS && (await shrinkLogo(photo))
      // The first save sends all fields, including unchanged defaults, because nothing is stored yet.
      const changed = settings.profile ? await joined(changes) : values
      return updateInstituteSettings(id, {
        settings: { profile: { ...changed, ...(smaller && { profilePhoto: smaller }) } },
      })
    },
    changes: ['institute'],
    done: 'Institute profile saved',
    failed: 'Failed to save institute profile',
  })
  if (!form.isChanged && before !== profile) setBefore(profile)

  return (
    <CardForm
      form={form}
      title="Public institute profile"
      hint="Stored in institute_settings.settings.profile · shown in Admissions and Careers"
      submitLabel={form.busy ? 'Saving…' : 'Save public profile'}
    >
      <InstituteProfileEditor form={form} />
    </CardForm>
  )
}
