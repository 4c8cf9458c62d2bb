import { useMemo } from 'react'
import { instituteProfileFromSettings } from '../../core/institute/profile.ts'
import { type InstituteDto, type InstituteSettingsDto, updateInstituteSettings } from '../../core/institute/records.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { InstituteProfileEditor } from './InstituteProfileEditor.tsx'
import { shrinkLogo } from './shrinkLogo.ts'

/** Photos of older editors are larger than anybody needs to load. */
const LARGEST_PHOTO_CHARS = 120_000

interface PublicProfileCardProps {
  institute: InstituteDto
  settings: InstituteSettingsDto['settings']
}

export function PublicProfileCard({ institute, settings }: PublicProfileCardProps) {
  const { id, name } = institute
  // Kept, as parts without an id get another one each time.
  const profile = useMemo(() => instituteProfileFromSettings({ name }, { settings }), [name, settings])
  const form = useForm({
    record: profile,
    rules: (values) => ({ name: !values.name.trim() && 'Institute name is required' }),
    send: async (changes, values) => {
      const { profilePhoto: photo } = values
      const smaller = photo.length > LARGEST_PHOTO_CHARS && (await shrinkLogo(photo))
      // The first save also keeps what the form began with.
      const changed = settings.profile ? changes : values
      return updateInstituteSettings(id, {
        settings: { profile: { ...changed, ...(smaller && { profilePhoto: smaller }) } },
      })
    },
    changes: ['institute'],
    done: 'Institute profile saved',
    failed: 'Failed to save institute profile',
  })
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
