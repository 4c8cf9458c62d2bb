/** What every field of the kit hands to `onChange`. A native change event has the same two places. */
export interface FieldChangeEvent {
  target: { value: string; name: string }
  currentTarget: { value: string; name: string }
}

export function fieldChange(value: string, name = ''): FieldChangeEvent {
  const target = { value, name }
  return { target, currentTarget: target }
}
