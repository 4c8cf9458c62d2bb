/** Tells password managers whose password stands in the form, when the name was given in an earlier step. */
export function AccountName({ name }: { name: string }) {
  return <input hidden readOnly autoComplete="username" value={name.trim()} />
}
