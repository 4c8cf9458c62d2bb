import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { SelectedStudents } from './SelectedStudents.tsx'
import { StudentChoice } from './StudentChoice.tsx'
import { useCertificateIssuer } from './useCertificateIssuer.ts'
import { useCertificateStudents } from './useCertificateStudents.ts'

interface CertificateStudentSelectionProps {
  instituteId: Uuid
  template: CertificateTemplate
  categoryName: string
}

export function CertificateStudentSelection({ instituteId, template, categoryName }: CertificateStudentSelectionProps) {
  const students = useCertificateStudents(instituteId)
  const issuer = useCertificateIssuer(instituteId)
  const [selectedIds, setSelectedIds] = useState<ReadonlySet<string>>(new Set())
  const selected = useMemo(() => students.items.filter(({ id }) => selectedIds.has(id)), [students.items, selectedIds])

  return (
    <section aria-labelledby="select-students">
      <header className="tv-cert-heading">
        <h3 id="select-students">Select students</h3>
        <p className="tv-muted tv-text-small">
          Each student is filled independently · shared event values can be applied to the whole selection
        </p>
      </header>
      {template.mappings.length === 0 ? (
        <p className="tv-muted">This published template has no field mappings yet.</p>
      ) : (
        <ListPanel
          list={students}
          things="students"
          empty={{ title: 'No students', hint: 'Add students in the Students directory first.' }}
        >
          {(all) => (
            <div className="tv-cert-selection">
              <StudentChoice students={all} selectedIds={selectedIds} onSelect={setSelectedIds} />
              {issuer ? (
                <SelectedStudents
                  key={template.id}
                  instituteId={instituteId}
                  template={template}
                  categoryName={categoryName}
                  issuer={issuer}
                  students={selected}
                />
              ) : (
                <ListSkeleton label="Loading institute…" />
              )}
            </div>
          )}
        </ListPanel>
      )}
    </section>
  )
}
