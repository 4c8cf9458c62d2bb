import { Field, type FieldProps } from '../shell/kit/fields/Field.tsx'
import { FieldGroup } from '../shell/kit/fields/FieldGroup.tsx'
import './administration.css'

interface SettingRowProps extends FieldProps {
  /** The row has a single control, so its label is clickable. */
  isField?: boolean
}

/** One row of a settings list: label on the left, control or value on the right. */
export function SettingRow({ isField = false, ...field }: SettingRowProps) {
  const Row = isField ? Field : FieldGroup
  return <Row {...field} className="tv-setting-row" />
}
