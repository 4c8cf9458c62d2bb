import { Field, type FieldProps } from '../shell/kit/fields/Field.tsx'
import { FieldGroup } from '../shell/kit/fields/FieldGroup.tsx'
import './administration.css'

interface SettingRowProps extends FieldProps {
  /** Holds one control, which a press on the label reaches. */
  isField?: boolean
}

/** One line of a list of settings: what it is at the left, its control or value at the right. */
export function SettingRow({ isField = false, ...field }: SettingRowProps) {
  const Row = isField ? Field : FieldGroup
  return <Row {...field} className="tv-setting-row" />
}
