import { useMemo } from 'react'
import type { PermissionsAccess } from '../../data/administration/permissionsAccess.ts'
import { groupBy } from '../../data/byId.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { SearchSelect } from '../../shell/kit/fields/SearchSelect.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { type AssigneeForm, contactOf, lacksStaff } from './assigneeRules.ts'

interface Person {
  id: string
  displayName: string
  email: string | null
  phone: string | null
  department?: string | null
}

/** Returns the choices for a list of people. People with the same name get their phone number or email in the label. */
function choicesOf(people: readonly Person[]) {
  const namesakes = groupBy(people, ({ displayName }) => displayName)
  return people.map(({ id, displayName, department, email, phone }) => {
    const isAlone = namesakes.get(displayName)!.length === 1
    const label = [displayName, department, !isAlone && (phone || email)].filter(Boolean).join(' · ')
    return { value: id, label, text: `${label} ${email ?? ''} ${phone ?? ''}` }
  })
}

interface PersonFieldsProps {
  access: PermissionsAccess
  form: Pick<FormOf<AssigneeForm>, 'values' | 'errors' | 'change'>
  /** Whether a teacher or staff member must be selected. */
  needsPerson: boolean
  /** The linked person of an existing login cannot be changed. */
  isFixed: boolean
}

/** Links the login to a teacher or a staff member, never both. */
export function PersonFields({ access, form, needsPerson, isFixed }: PersonFieldsProps) {
  const { teachers, staffAccounts } = access
  const { values, errors, change } = form
  const { linkedTeacherId, linkedStaffId } = values
  const teacherChoices = useMemo(() => choicesOf(teachers), [teachers])
  const staffChoices = useMemo(() => choicesOf(staffAccounts), [staffAccounts])

  function link(people: readonly Person[], id: string, ids: Pick<AssigneeForm, 'linkedTeacherId' | 'linkedStaffId'>) {
    const person = people.find((each) => each.id === id)
    change({ ...ids, ...(person && { displayName: person.displayName, ...contactOf(person) }) })
  }

  if (isFixed) {
    const nameIn = (choices: typeof teacherChoices, id: string) =>
      choices.find(({ value }) => value === id)?.label ?? '—'
    return (
      <FormGrid>
        <Field label="Teacher">
          <TextInput disabled value={nameIn(teacherChoices, linkedTeacherId)} />
        </Field>
        <Field label="Staff">
          <TextInput disabled value={nameIn(staffChoices, linkedStaffId)} />
        </Field>
      </FormGrid>
    )
  }
  return (
    <FormGrid>
      <Field
        label="Teacher"
        required={needsPerson && !linkedStaffId}
        hint="Selecting fills name, email, and mobile"
        error={errors.linkedTeacherId}
      >
        <SearchSelect
          options={teacherChoices}
          value={linkedTeacherId}
          placeholder={needsPerson ? 'Select teacher' : 'Optional · select teacher'}
          onChange={({ target }) => link(teachers, target.value, { linkedTeacherId: target.value, linkedStaffId: '' })}
        />
      </Field>
      <Field
        label="Staff"
        required={needsPerson && !linkedTeacherId}
        hint={
          lacksStaff(access) ? 'No staff in the directory · enter the name below' : 'Non-teaching staff from directory'
        }
        error={errors.linkedStaffId}
      >
        <SearchSelect
          options={staffChoices}
          value={linkedStaffId}
          placeholder={needsPerson ? 'Select staff' : 'Optional · select staff'}
          onChange={({ target }) =>
            link(staffAccounts, target.value, { linkedStaffId: target.value, linkedTeacherId: '' })
          }
        />
      </Field>
    </FormGrid>
  )
}
