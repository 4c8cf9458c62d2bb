import type { InstituteProfile } from '../../core/institute/profile.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { AddButton, ProfileSectionCard, RemoveButton } from './ProfileSectionCard.tsx'

type ProfileForm = Pick<FormOf<InstituteProfile>, 'values' | 'change'>
type ListName = 'history' | 'awards' | 'achievements'

/** Adds, changes and removes rows by index, because these rows have no ids. */
function listOf<Name extends ListName>({ change }: ProfileForm, name: Name) {
  type Row = InstituteProfile[Name][number]
  const update = (rows: (before: Row[]) => Row[]) => change((values) => ({ [name]: rows(values[name] as Row[]) }))
  return {
    add: (row: Row) => update((rows) => [...rows, row]),
    set: (index: number, row: Row) => update((rows) => rows.toSpliced(index, 1, row)),
    remove: (index: number) => update((rows) => rows.toSpliced(index, 1)),
  }
}

interface RowTextProps {
  label: string
  className?: string
  value: string
  onChange: (text: string) => void
}

const RowText = ({ label, onChange, ...props }: RowTextProps) => (
  <TextInput
    spellCheck
    {...props}
    aria-label={label}
    placeholder={label}
    onChange={({ target }) => onChange(target.value)}
  />
)

export function HistoryFields({ form }: { form: ProfileForm }) {
  const { history } = form.values
  const rows = listOf(form, 'history')
  return (
    <ProfileSectionCard
      title="History"
      action={<AddButton onClick={() => rows.add({ year: '', event: '' })}>Add entry</AddButton>}
    >
      {history.length === 0 && <p className="tv-muted">No history entries yet.</p>}
      {history.map((row, index) => (
        <div key={index} className="tv-profile-row">
          <RowText
            label="Year"
            className="tv-profile-row__year"
            value={row.year}
            onChange={(year) => rows.set(index, { ...row, year })}
          />
          <RowText label="Event" value={row.event} onChange={(event) => rows.set(index, { ...row, event })} />
          <RemoveButton onClick={() => rows.remove(index)}>Remove history</RemoveButton>
        </div>
      ))}
    </ProfileSectionCard>
  )
}

export function AwardFields({ form }: { form: ProfileForm }) {
  const rows = listOf(form, 'awards')
  return (
    <ProfileSectionCard
      title="Awards"
      action={<AddButton onClick={() => rows.add({ title: '', year: '', body: '' })}>Award</AddButton>}
    >
      {form.values.awards.map((row, index) => (
        <div key={index} className="tv-profile-row tv-profile-row--boxed">
          <RowText label="Award title" value={row.title} onChange={(title) => rows.set(index, { ...row, title })} />
          <RowText
            label="Year"
            className="tv-profile-row__year"
            value={row.year}
            onChange={(year) => rows.set(index, { ...row, year })}
          />
          <RowText label="Awarding body" value={row.body} onChange={(body) => rows.set(index, { ...row, body })} />
          <RemoveButton onClick={() => rows.remove(index)}>Remove award</RemoveButton>
        </div>
      ))}
    </ProfileSectionCard>
  )
}

export function AchievementFields({ form }: { form: ProfileForm }) {
  const rows = listOf(form, 'achievements')
  return (
    <ProfileSectionCard title="Achievements" action={<AddButton onClick={() => rows.add('')}>Achievement</AddButton>}>
      {form.values.achievements.map((achievement, index) => (
        <div key={index} className="tv-profile-row">
          <TextInput
            spellCheck
            aria-label="Achievement"
            placeholder="e.g. 100% board pass rate · Class 12 · 2025"
            value={achievement}
            onChange={({ target }) => rows.set(index, target.value)}
          />
          <RemoveButton onClick={() => rows.remove(index)}>Remove achievement</RemoveButton>
        </div>
      ))}
    </ProfileSectionCard>
  )
}
