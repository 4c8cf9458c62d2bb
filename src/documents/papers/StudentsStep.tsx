import { ArrowLeft, WandSparkles } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { useStudentsListQuery } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { StudentPicker } from './StudentPicker.tsx'
import type { useBatch } from './useBatch.ts'

const STUDENT_TEXTS = {
  loading: 'Loading students…',
  needsInstitute: 'Select an institute to load students.',
  error: 'Failed to load students',
}

interface StudentsStepProps {
  instituteId: Uuid | null
  template: DocumentTemplateItem | undefined
  selectedIds: ReadonlySet<Uuid>
  onSelect: (selectedIds: ReadonlySet<Uuid>) => void
  work: ReturnType<typeof useBatch>
  onBack: () => void
}

export function StudentsStep({ instituteId, template, selectedIds, onSelect, work, onBack }: StudentsStepProps) {
  // Refetch unless the data is very recent, so that documents include a colleague's latest corrections.
  const students = useListRows(useStudentsListQuery(instituteId, {}, true, { staleTime: BUSY_FRESH_MS }))
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const selected = students.items.filter(({ id }) => selectedIds.has(id))

  return (
    <>
      <CardBody className="tv-stack">
        <p ref={takeFocus} tabIndex={-1}>
          Template: <strong>{template?.name ?? '—'}</strong>
        </p>
        <ListPanel
          list={students}
          things="students"
          texts={STUDENT_TEXTS}
          skeleton={<ListSkeleton label={STUDENT_TEXTS.loading} rows={8} />}
        >
          {(all) => (
            <StudentPicker
              students={all}
              selectedIds={selectedIds}
              onChange={onSelect}
              disabled={!instituteId || work.busy}
            />
          )}
        </ListPanel>
        <p className="tv-text-small tv-muted">
          {years.length > 0
            ? `Academic years are available (${years.length}) but the student list API does not expose academicYearId yet, so year filtering is disabled. Class and section filters remain available.`
            : 'No academic-year catalog rows returned for this institute; class and section filters remain available.'}
        </p>
      </CardBody>
      <div className="tv-card-foot tv-card-foot__actions">
        <Button type="button" variant="ghost" disabled={work.busy} onClick={onBack}>
          <ArrowLeft aria-hidden="true" /> Back
        </Button>
        <div className="tv-btn-group">
          {work.busy && (
            <p role="status" className="tv-text-small tv-muted tv-number">
              {work.made} of {selected.length}
            </p>
          )}
          <Button
            type="button"
            variant="primary"
            loading={work.busy}
            disabled={selected.length === 0}
            onClick={() => instituteId && template && void work.generate({ instituteId, template }, selected)}
          >
            {!work.busy && <WandSparkles aria-hidden="true" />} Generate Documents
          </Button>
        </div>
      </div>
    </>
  )
}
