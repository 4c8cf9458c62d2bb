/** Tells password managers which account the password belongs to, when the name was entered in an earlier step. */
export function AccountName({ name }: { name: string }) {
  return <input hidden readOnly autoComplete="username" value={name.trim()} />
}
