import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { CertificateFieldRowItem } from './CertificateFieldRowItem.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { DesignPicture } from './DesignPicture.tsx'
import { isStudentSpecificField } from './dataFields.ts'
import {
  applyDraftToStudents,
  type CertificateFieldRow,
  type CertificateIssuer,
  type CertificateStudent,
  countMissing,
  type IssuanceDrafts,
  type TypedValues,
} from './fieldRows.ts'
import { IssuePanel } from './IssuePanel.tsx'
import { SelectedStudent } from './SelectedStudent.tsx'
import { SharedIssuanceValuesPanel } from './SharedIssuanceValuesPanel.tsx'
import { useIssueRows } from './useIssueRows.ts'

interface SelectedStudentsProps {
  instituteId: Uuid
  template: CertificateTemplate
  categoryName: string
  issuer: CertificateIssuer
  students: readonly CertificateStudent[]
}

/** The fields of each selected student's certificate, including those still to fill in. */
export function SelectedStudents({ instituteId, template, categoryName, issuer, students }: SelectedStudentsProps) {
  const [drafts, setDrafts] = useState<IssuanceDrafts>({})
  const [isUnsaved, setIsUnsaved] = useState(false)
  // Numbers of the issued certificates by student. Printing after issuing must use these, not the next free ones.
  const [given, setGiven] = useState<ReadonlyMap<string, string>>(new Map())
  /** Id of the open student. Null means closed; undefined means not chosen yet, which opens the first. */
  const [wantedId, setWantedId] = useState<string | null>()
  const { rows, taken } = useIssueRows({ instituteId, template, issuer, students, drafts, given })
  const fields = rows.flatMap((row) => row.fields)
  const isOpenKnown = wantedId === null || rows.some(({ studentId }) => studentId === wantedId)
  const openId = isOpenKnown ? wantedId : rows[0]?.studentId
  const isSeveral = rows.length > 1
  /** Shared fields that the records leave empty for at least one student. */
  const shared = template.mappings.filter(
    ({ dataFieldId, targetId }) =>
      !isStudentSpecificField(dataFieldId) &&
      fields.some((field) => field.targetId === targetId && field.source !== 'record'),
  )

  function type(studentIds: readonly string[], typed: TypedValues) {
    setIsUnsaved(true)
    setGiven((before) => new Map([...before].filter(([id]) => !studentIds.includes(id))))
    setDrafts((before) => applyDraftToStudents(before, studentIds, typed))
  }
  const everybody = rows.map(({ studentId }) => studentId)

  const fieldItem = (studentId: string, field: CertificateFieldRow) => (
    <CertificateFieldRowItem
      key={field.targetId}
      field={field}
      typed={drafts[studentId]?.[field.targetId] ?? ''}
      onType={(text) => type([studentId], { [field.targetId]: text })}
      onTypeForAll={
        isSeveral && !isStudentSpecificField(field.dataFieldId)
          ? (text) => type(everybody, { [field.targetId]: text })
          : undefined
      }
    />
  )

  if (rows.length === 0) return <DesignPicture template={template} />
  return (
    <div className="tv-stack">
      {isUnsaved && <LeaveWarning />}
      <p role="status" className="tv-number tv-strong">
        {rows.length} selected · {countMissing(fields, 'required-missing')} required empty ·{' '}
        {countMissing(fields, 'optional-missing')} optional empty
      </p>
      {isSeveral && shared.length > 0 && (
        <SharedIssuanceValuesPanel mappings={shared} onApply={(typed) => type(everybody, typed)} />
      )}
      <ul className="tv-cert-selected">
        {rows.map(({ studentId, studentName, fields: own }, index) => (
          <SelectedStudent
            key={studentId}
            id={studentId}
            name={studentName}
            grade={students[index]!.grade}
            requiredMissing={countMissing(own, 'required-missing')}
            optionalMissing={countMissing(own, 'optional-missing')}
            onOpen={setWantedId}
          >
            {studentId === openId ? own.map((field) => fieldItem(studentId, field)) : null}
          </SelectedStudent>
        ))}
      </ul>
      <IssuePanel
        instituteId={instituteId}
        template={template}
        categoryName={categoryName}
        rows={rows}
        taken={taken}
        issuedCount={rows.filter(({ studentId }) => given.has(studentId)).length}
        onIssued={(issued) => {
          setIsUnsaved(false)
          const numbers = issued.map(({ studentId, certificateNumber }) => [studentId, certificateNumber] as const)
          setGiven((before) => new Map([...before, ...numbers]))
        }}
      />
    </div>
  )
}
