/*
 * Gives platform operators a form that creates an institute and then switches to it. Creating and
 * switching are separate steps: send creates the record and prepares the next start values, and
 * onSaved then selects the institute. A failed switch therefore does not make the creation look
 * failed.
 */
import { Building2 } from 'lucide-react'
import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { createInstitute, type InstituteDto, type InstituteKind } from '../../core/institute/records.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { INSTITUTE_KINDS } from './instituteWords.ts'

interface NewInstituteValues {
  code: string
  name: string
  kind: InstituteKind
  timezone: string
  locale: string
}

/**
 * Used until the first institute has been created; after that the start values come from the last
 * one.
 */
const BLANK: NewInstituteValues = { code: '', name: '', kind: 'school', timezone: 'Asia/Kolkata', locale: 'en-IN' }

/**
 * Renders nothing for other users. The form is a component of its own, so its hooks and state
 * exist only for operators.
 */
export function CreateInstituteCard() {
  const { isPlatformOperator } = useInstituteContext()
  return isPlatformOperator && <CreateInstituteForm />
}

function CreateInstituteForm() {
  const { selectInstitute } = useInstituteContext()
  const toast = useToast()
  /** Start values of the form. Kind, time zone and locale are kept, because the next institute often shares them. */
  const [blank, setBlank] = useState(BLANK)

  async function open(institute: InstituteDto) {
    try {
      await selectInstitute(institute.id)
    } catch {
      // The institute already exists at this point. An error message might lead the user to create
      // it a second time, so the toast explains how to reach it.
      toast('Institute created — select it from the institute switcher', 'info')
    }
  }

  const form = useForm({
    blank,
    // Puts one message under one field. A blank code is reported at the code, even if the name is
    // blank too; with a code present, a blank name is reported at the name. If both are filled,
    // the value is false and there is no error. Spaces alone count as blank.
    rules: ({ code, name }) => ({
      [code.trim() ? 'name' : 'code']: !(code.trim() && name.trim()) && 'Code and name are required',
    }),
    send: async (values: NewInstituteValues) => {
      const institute = await createInstitute({ ...values, status: 'active' })
      // Reached only after the creation succeeded. If the last institute was a school with the
      // locale en-GB, the next form starts with that kind and locale but an empty code and name.
      setBlank({ ...values, code: '', name: '' })
      return institute
    },
    done: ({ name }) => `Institute created · ${name}`,
    failed: 'Failed to create institute',
    staysUntilRefreshed: false,
    // Opens the institute only if the save returned one. The promise can be ignored because open
    // catches a failed selection itself.
    onSaved: (institute) => institute && void open(institute),
  })
  const { errors, field } = form

  // The options for the kind have no value attribute, so the browser uses their text as the value.
  // Translating or rewording that text would change what is sent.
  return (
    <CardForm
      form={form}
      title="Create institute"
      hint="Create a new institute · platform operators only"
      action={<Badge tone="info">Platform</Badge>}
      submitLabel={form.busy ? 'Creating…' : 'Create institute'}
    >
      <p className="tv-muted tv-institute-note">
        <Building2 aria-hidden="true" />
        Creates institute + default settings. Add a membership under Accounts before non-operator admins can access it.
      </p>
      <FormGrid>
        <Field label="Code" required error={errors.code}>
          <TextInput placeholder="TV-DEMO" {...field('code')} />
        </Field>
        <Field label="Name" required error={errors.name}>
          <TextInput placeholder="Green Valley School" {...field('name')} />
        </Field>
        <Field label="Kind">
          <Select {...field('kind')}>
            {INSTITUTE_KINDS.map((kind) => (
              <option key={kind}>{kind}</option>
            ))}
          </Select>
        </Field>
        <Field label="Timezone" error={errors.timezone}>
          <TextInput {...field('timezone')} />
        </Field>
        <Field label="Locale" error={errors.locale}>
          <TextInput {...field('locale')} />
        </Field>
      </FormGrid>
    </CardForm>
  )
}
