import { flushSync } from 'react-dom'
import { type InstituteProfile, makeProfileItemId, type ProfileCustomSection } from '../../core/institute/profile.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { CustomSectionEditor } from './CustomSectionEditor.tsx'
import { InstituteLogoPicker } from './InstituteLogoPicker.tsx'
import { AddButton, ProfileSectionCard } from './ProfileSectionCard.tsx'
import { newEntry, withItem } from './profileItems.ts'
import { AchievementFields, AwardFields, HistoryFields } from './profileLists.tsx'

/** Edits the public profile shown in the portals, the family app and on certificates. */
export function InstituteProfileEditor({ form }: { form: FormOf<InstituteProfile> }) {
  const { values, errors, field, change } = form

  function addSection() {
    const section: ProfileCustomSection = { id: makeProfileItemId('section'), title: '', entries: [newEntry()] }
    flushSync(() => change(({ customFields }) => ({ customFields: [...customFields, section] })))
    const card = document.getElementById(`custom-section-${section.id}`)
    card?.scrollIntoView({ behavior: 'smooth' })
    card?.querySelector('input')?.focus({ preventScroll: true })
  }

  const changeSection = (id: string, changes: Partial<ProfileCustomSection> | null) =>
    change(({ customFields }) => ({ customFields: withItem(customFields, id, changes) }))

  return (
    <div className={`tv-profile-editor ${form.isChanged ? 'tv-profile-editor--changed' : ''}`}>
      <div className="tv-profile-editor__strip">
        <p className="tv-muted">
          Edit any section below. Use <strong>Add section</strong> for a custom heading and fields (matter, optional
          year, sub fields).
        </p>
        <AddButton onClick={addSection}>Add section</AddButton>
      </div>
      <ProfileSectionCard title="Institute information">
        <FormGrid>
          <Field label="Institute name" required error={errors.name}>
            <TextInput {...field('name')} />
          </Field>
          <Field label="Founded">
            <TextInput {...field('founded')} />
          </Field>
          <Field label="Founder">
            <TextInput {...field('founder')} />
          </Field>
          <Field label="Principal">
            <TextInput {...field('principal')} />
          </Field>
        </FormGrid>
        <Field label="Ranking">
          <TextInput {...field('ranking')} />
        </Field>
        <FormGrid>
          <Field label="Vision">
            <TextareaInput rows={3} {...field('vision')} />
          </Field>
          <Field label="Mission">
            <TextareaInput rows={3} {...field('mission')} />
          </Field>
        </FormGrid>
      </ProfileSectionCard>
      <ProfileSectionCard title="Branding & contact">
        <div className="tv-profile-editor__branding">
          <InstituteLogoPicker
            name={values.name}
            logoLabel={values.logo}
            photoUrl={values.profilePhoto}
            onChange={(profilePhoto) => change({ profilePhoto })}
          />
          <div className="tv-stack">
            <Field label="Logo label">
              <TextInput placeholder="e.g. School crest / short name" {...field('logo')} />
            </Field>
            <FormGrid>
              <Field label="Phone">
                <TextInput type="tel" {...field('phone')} />
              </Field>
              <Field label="Email">
                <TextInput type="email" {...field('email')} />
              </Field>
            </FormGrid>
            <Field label="Address">
              <TextareaInput rows={3} {...field('address')} />
            </Field>
          </div>
        </div>
      </ProfileSectionCard>
      <HistoryFields form={form} />
      <AwardFields form={form} />
      <AchievementFields form={form} />
      {values.customFields.map((section) => (
        <CustomSectionEditor
          key={section.id}
          section={section}
          onChange={(changes) => changeSection(section.id, changes)}
          onRemove={() => changeSection(section.id, null)}
        />
      ))}
    </div>
  )
}
