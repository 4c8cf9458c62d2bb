import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'

/** What the service knows of a certificate that a device has numbered, filled and saved. */
export interface LedgerCertificateDto {
  id: Uuid
  instituteId: Uuid
  /** "CERT/2026/000001" */
  certificateNumber: string
  /** The digits at the end of the number. */
  sequence: number
  year: number
  studentId: Uuid | null
  recipientName: string
  /** The admission number. */
  recipientRef: string | null
  /** "Sports & activities" */
  category: string | null
  templateId: Uuid
  templateVersion: number
  templateName: string
  issuedAt: IsoTime
  issuedByUserId: Uuid | null
  fileKind: 'pptx' | 'html'
  status: 'issued' | 'superseded' | 'revoked'
  assetPath: string | null
}

/** A certificate that a student's achievement has earned. */
export interface CertificateRecommendationDto {
  id: Uuid
  instituteId: Uuid
  /** "First place, 100 m sprint" */
  achievementTitle: string
  studentName: string
  /** "Class 10-A" */
  studentClassLabel: string | null
  recommendedByName: string
  createdAt: IsoTime
  status: 'pending' | 'dismissed' | 'issued'
  issuedCertificateId: Uuid | null
}
