/** The event that text, date and select fields pass to `onChange`, in the shape of a native change event. */
export interface FieldChangeEvent {
  /** `files` is only set by file inputs. */
  target: { value: string; name: string; files?: FileList | null }
  currentTarget: { value: string; name: string }
}

export function fieldChange(value: string, name = ''): FieldChangeEvent {
  const target = { value, name }
  return { target, currentTarget: target }
}
