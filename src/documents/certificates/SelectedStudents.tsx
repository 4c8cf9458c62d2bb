import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useIssuedCertificatesQuery } from '../../data/certificates.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { CertificateFieldRowItem } from './CertificateFieldRowItem.tsx'
import type { CertificateTemplate } from './catalogue.ts'
import { DesignPicture } from './DesignPicture.tsx'
import { isStudentSpecificField } from './dataFields.ts'
import {
  applyCertificateNumber,
  applyDraftToStudents,
  buildCertificateDataRecord,
  type CertificateFieldRow,
  type CertificateIssuer,
  type CertificateStudent,
  countMissing,
  type IssuanceDrafts,
  resolveFields,
} from './fieldRows.ts'
import { IssuePanel } from './IssuePanel.tsx'
import type { IssueRow } from './issue.ts'
import { certificateNumbering, previewNextCertificateNumbers } from './numbering.ts'
import { SelectedStudent } from './SelectedStudent.tsx'
import { SharedIssuanceValuesPanel } from './SharedIssuanceValuesPanel.tsx'

interface SelectedStudentsProps {
  instituteId: Uuid
  template: CertificateTemplate
  categoryName: string
  issuer: CertificateIssuer
  students: readonly CertificateStudent[]
}

/** What stands on the certificate of each selected student, and what is still to be typed. */
export function SelectedStudents({ instituteId, template, categoryName, issuer, students }: SelectedStudentsProps) {
  const { mappings } = template
  const [drafts, setDrafts] = useState<IssuanceDrafts>({})
  const [isUnsaved, setIsUnsaved] = useState(false)
  /** Null: closed. Before anybody has chosen, the first is open. */
  const [wantedId, setWantedId] = useState<string | null>()
  const numbering = certificateNumbering.useSnapshot()
  const { data: ledger } = useIssuedCertificatesQuery(instituteId)
  const taken = useMemo(() => ledger?.items.map(({ certificateNumber }) => certificateNumber) ?? [], [ledger])
  const numbers = useMemo(
    () => previewNextCertificateNumbers(numbering, students.length, taken),
    [numbering, students.length, taken],
  )
  const records = useMemo(
    () => students.map((student) => buildCertificateDataRecord(student, issuer)),
    [students, issuer],
  )
  const rows = students.map(
    ({ id, name, admissionNumber }, index): IssueRow => ({
      studentId: id,
      studentName: name,
      admissionNumber: admissionNumber ?? undefined,
      fields: applyCertificateNumber(resolveFields(mappings, records[index]!, drafts[id]), numbers[index]),
    }),
  )
  const fields = rows.flatMap((row) => row.fields)
  const isOpenKnown = wantedId === null || rows.some(({ studentId }) => studentId === wantedId)
  const openId = isOpenKnown ? wantedId : rows[0]?.studentId
  const isSeveral = rows.length > 1
  /** Those that at least one of them cannot take from the records. */
  const shared = mappings.filter(
    ({ dataFieldId, targetId }) =>
      !isStudentSpecificField(dataFieldId) &&
      fields.some((field) => field.targetId === targetId && field.source !== 'record'),
  )

  function type(studentIds: readonly string[], values: Readonly<Record<string, string>>) {
    setIsUnsaved(true)
    setDrafts((before) =>
      Object.entries(values).reduce(
        (next, [targetId, text]) => applyDraftToStudents(next, studentIds, targetId, text),
        before,
      ),
    )
  }
  const typeForAll = (values: Readonly<Record<string, string>>) =>
    type(
      rows.map(({ studentId }) => studentId),
      values,
    )

  const fieldItem = (studentId: string, field: CertificateFieldRow) => (
    <CertificateFieldRowItem
      key={field.targetId}
      field={field}
      typed={drafts[studentId]?.[field.targetId] ?? ''}
      onType={(text) => type([studentId], { [field.targetId]: text })}
      onTypeForAll={
        isSeveral && !isStudentSpecificField(field.dataFieldId)
          ? (text) => typeForAll({ [field.targetId]: text })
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
      {isSeveral && shared.length > 0 && <SharedIssuanceValuesPanel mappings={shared} onApply={typeForAll} />}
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
        onIssued={() => setIsUnsaved(false)}
      />
    </div>
  )
}
