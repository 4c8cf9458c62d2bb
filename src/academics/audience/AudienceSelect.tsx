import { Select } from '../../shell/kit/fields/Select.tsx'
import { AUDIENCES, type Audience, type AudienceChoice, EVERYBODY } from './audienceChoice.ts'

interface AudienceSelectProps {
  choice: AudienceChoice
  onChange: (change: AudienceChoice) => void
}

/** Selects the audience. For "Classes", `AudienceClasses` asks which ones. */
export function AudienceSelect({ choice, onChange }: AudienceSelectProps) {
  return (
    <Select
      value={choice.audience}
      onChange={({ target }) => onChange({ ...EVERYBODY, audience: target.value as Audience })}
    >
      {AUDIENCES.map((audience) => (
        <option key={audience}>{audience}</option>
      ))}
    </Select>
  )
}
