import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useIssuedCertificatesQuery } from '../../data/documents/certificates.ts'
import { useToday } from '../../shell/useClock.ts'
import type { CertificateTemplate } from './catalogue.ts'
import {
  applyCertificateNumber,
  buildCertificateDataRecord,
  type CertificateIssuer,
  type CertificateStudent,
  type IssuanceDrafts,
  resolveFields,
} from './fieldRows.ts'
import type { IssueRow } from './issue.ts'
import { certificateNumbering, previewNextCertificateNumbers } from './numbering.ts'

interface Issuance {
  instituteId: Uuid
  template: CertificateTemplate
  issuer: CertificateIssuer
  students: readonly CertificateStudent[]
  drafts: IssuanceDrafts
  /** Numbers of certificates already issued with exactly these values, keyed by student id. */
  given: ReadonlyMap<string, string>
}

/** The certificates with their numbers or, before issuing, the numbers they would get now. */
export function useIssueRows({ instituteId, template, issuer, students, drafts, given }: Issuance) {
  const today = useToday()
  const numbering = certificateNumbering.useSnapshot()
  const { data: ledger } = useIssuedCertificatesQuery(instituteId)
  const isNew = numbering.issued.length === 0
  /**
   * Numbers in the service's ledger. Null on a new device until they are loaded, because the device would otherwise
   * start again at number 1.
   */
  const taken = useMemo(
    () => ledger?.items.map(({ certificateNumber }) => certificateNumber) ?? (isNew ? null : []),
    [ledger, isNew],
  )
  const numbers = useMemo(
    () => (taken ? previewNextCertificateNumbers(numbering, students.length, taken) : []),
    [numbering, students.length, taken],
  )
  const records = useMemo(
    () => students.map((student) => buildCertificateDataRecord(student, issuer, today)),
    [students, issuer, today],
  )
  const rows = students.map(
    ({ id, name, admissionNumber }, index): IssueRow => ({
      studentId: id,
      studentName: name,
      admissionNumber: admissionNumber ?? undefined,
      fields: applyCertificateNumber(
        resolveFields(template.mappings, records[index]!, drafts[id]),
        given.get(id) ?? numbers[index],
      ),
    }),
  )
  return { rows, taken }
}
