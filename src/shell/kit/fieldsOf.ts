/** Joins a form's values with their controls: `const field = fieldsOf(form, change)`, `<TextInput {...field('name')} />`. */
export const fieldsOf =
  <Form extends object>(form: Form, onChange: (change: Partial<Form>) => void) =>
  <Name extends keyof Form>(name: Name) => ({
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value } as Partial<Form>),
  })
