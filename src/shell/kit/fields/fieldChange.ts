/** What every field of the kit hands to `onChange`. A native change event has the same two places. */
export interface FieldChangeEvent {
  /** The files of an input for them. */
  target: { value: string; name: string; files?: FileList | null }
  currentTarget: { value: string; name: string }
}

export function fieldChange(value: string, name = ''): FieldChangeEvent {
  const target = { value, name }
  return { target, currentTarget: target }
}
