import { useMemo } from 'react'
import { ClassSectionAudiencePicker } from '../../academics/audience/ClassSectionAudiencePicker.tsx'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { sectionChoices } from './sectionChoices.ts'

interface CoordinatorSectionsProps {
  instituteId: Uuid
  chosen: readonly string[]
  onChange: (keys: string[]) => void
  error?: string
}

/**
 * Sections whose registers an attendance coordinator may keep. "Entire institute" cannot be chosen: it only clears the
 * selection.
 */
export function CoordinatorSections({ instituteId, chosen, onChange, error }: CoordinatorSectionsProps) {
  const { data, isError, refetch } = useCatalogClassesQuery(instituteId)
  const options = useMemo(() => (data ? sectionChoices(data) : []), [data])
  return (
    <ClassSectionAudiencePicker
      scope="selected"
      onScopeChange={() => {}}
      selectedKeys={chosen}
      onSelectedKeysChange={onChange}
      required
      hint="Coordinator can open Student Attendance only for these class · sections"
      error={error}
      options={options}
      status={data ? 'ready' : isError ? 'error' : 'loading'}
      retry={() => void refetch()}
    />
  )
}
