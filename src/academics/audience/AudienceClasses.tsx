import type { AudienceChoice } from './audienceChoice.ts'
import { ClassSectionAudiencePicker } from './ClassSectionAudiencePicker.tsx'
import type { AudienceOptions } from './useClassSectionAudienceOptions.ts'

interface AudienceClassesProps {
  choice: AudienceChoice
  onChange: (change: Partial<AudienceChoice>) => void
  audience: AudienceOptions
}

/** Which classes, where something is for classes. */
export function AudienceClasses({ choice, onChange, audience }: AudienceClassesProps) {
  if (choice.audience !== 'Classes') return null
  return (
    <ClassSectionAudiencePicker
      {...audience}
      required
      hint="Pick one institute section (real UUID) — entire institute uses All classes"
      scope={choice.classScope}
      selectedKeys={choice.sectionKeys}
      onScopeChange={(classScope) => onChange({ classScope })}
      onSelectedKeysChange={(sectionKeys) => onChange({ sectionKeys })}
    />
  )
}
