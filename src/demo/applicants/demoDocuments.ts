/*
 * Creates the document lists that go with demo admissions and job applications. Each of the two
 * exported builders describes its uploads in a short form, and a shared helper expands these into
 * full records with ids, file names, dates and owner. Photos get a drawn portrait as their
 * preview, while the other documents get lines of text. Nothing is stored or cached: each call
 * returns new records made from its arguments.
 */
import type { DateKey } from '../../core/format/dates.ts'
import type { AdmissionDocumentDto } from '../../data/admissions/admissions.ts'
import { buildDemoAdmissionPortrait, buildDemoCandidatePortrait } from './portrait.ts'

export interface DemoDocument {
  id: string
  type: string
  label: string
  fileName: string
  /**
   * Follows from the end of the file name: ".pdf" gives "pdf" and anything else gives "image".
   */
  kind: 'pdf' | 'image'
  status: AdmissionDocumentDto['status']
  uploadedAt: DateKey
  applicantName: string
  applicationId: string
  /** The lines of text in the document's preview. */
  previewLines?: string[]
  /**
   * Set for photos only, as a complete data URL that needs no request.
   */
  previewImageUrl?: string
  /**
   * Explains to the applicant why a document must be sent again.
   */
  note?: string
}

interface DemoApplicant {
  /** The application's id. */
  id: string
  name: string
  /**
   * Used only in the drawn portrait, not in names or ids.
   */
  initials: string
}

/**
 * What differs from one document to the next. The remaining fields of the full record are computed
 * from the applicant, so they cannot be set here.
 */
interface Upload extends Pick<DemoDocument, 'type' | 'label' | 'status' | 'previewLines' | 'previewImageUrl' | 'note'> {
  /** The end of the document's id; `fileEnd` is the end of its file name. */
  suffix: string
  /**
   * Must include the extension, because the kind of document is read from it.
   */
  fileEnd: string
  /** Day of the upload in May 2026. */
  day: number
}

/**
 * Expands each upload in the given order. For applicant "CAN-881" named "Farah Naqvi", the suffix
 * "resume" gives the id "CAN-881-resume" and the file name "Farah_Naqvi_resume.pdf". Each run of
 * spaces becomes one underscore, and other characters of the name stay. The day goes into the date
 * without padding, so it needs two digits to form a valid date key: 20 gives "2026-05-20".
 */
const documentsOf = ({ id, name }: DemoApplicant, uploads: Upload[]) =>
  uploads.map(
    ({ suffix, fileEnd, day, ...upload }): DemoDocument => ({
      ...upload,
      id: `${id}-${suffix}`,
      fileName: name.replace(/\s+/g, '_') + fileEnd,
      kind: fileEnd.endsWith('.pdf') ? 'pdf' : 'image',
      uploadedAt: `2026-05-${day}`,
      applicantName: name,
      applicationId: id,
    }),
  )

/**
 * Each fact may be missing. An absent or empty one selects a general sentence in the preview, so
 * the word "undefined" never appears there.
 */
interface FamilyFacts {
  dob?: string
  father?: string
  school?: string
}

/**
 * Gives six documents whose statuses are fixed, so each admission shows verified, waiting and
 * rejected uploads side by side. The family facts change only the preview lines of the birth
 * certificate, transfer certificate and parent ID.
 */
export function buildDemoAdmissionDocuments(applicant: DemoApplicant, { dob, father, school }: FamilyFacts) {
  const { id, name, initials } = applicant
  return documentsOf(applicant, [
    {
      suffix: 'bc',
      type: 'birth_certificate',
      label: 'Birth Certificate',
      fileEnd: '_birth_certificate.pdf',
      status: 'verified',
      day: 20,
      previewLines: [
        `This is to certify that ${name}`,
        dob ? `was born on ${dob}.` : 'date of birth as per records.',
        'Issued for school admission purposes.',
      ],
    },
    {
      suffix: 'tc',
      type: 'transfer_certificate',
      label: 'Transfer Certificate',
      fileEnd: '_TC.pdf',
      status: 'under_review',
      day: 21,
      previewLines: [
        `Student: ${name}`,
        school ? `Leaving school: ${school}` : 'Leaving school on record.',
        'Conduct: Good. Eligible for admission elsewhere.',
      ],
    },
    {
      suffix: 'mm',
      type: 'marks_memo',
      label: 'Previous Marks Memo',
      fileEnd: '_marks.pdf',
      status: 'verified',
      day: 20,
      previewLines: [
        `Candidate: ${name}`,
        'Subject-wise marks as submitted with the application.',
        'Document uploaded as PDF in Harbelle admissions.',
      ],
    },
    {
      suffix: 'photo',
      type: 'student_photo',
      label: 'Student Photo',
      fileEnd: '_photo.jpg',
      status: 'verified',
      day: 19,
      previewImageUrl: buildDemoAdmissionPortrait(name, initials),
    },
    {
      suffix: 'pid',
      type: 'parent_id',
      label: 'Parent ID',
      fileEnd: '_parent_id.pdf',
      status: 'resubmission_required',
      day: 21,
      note: 'Scan unclear — please re-upload a clearer PDF.',
      previewLines: [
        `Linked student: ${name}`,
        father ? `Parent / guardian: ${father}` : 'Parent ID proof',
        'Government ID uploaded as PDF (demo).',
      ],
    },
    {
      suffix: 'add',
      type: 'additional',
      label: 'Additional Documents',
      fileEnd: '_address_proof.pdf',
      status: 'uploaded',
      day: 22,
      previewLines: [`Applicant: ${name}`, `Application: ${id}`, 'Address / supporting proof PDF.'],
    },
  ])
}

/**
 * Gives five documents, in line with the total of five in the candidate rows. The photo stays last
 * because the test takes the last element as the photo. The suffixes must differ within the list,
 * since they are all that separates the ids of one applicant's documents.
 */
export function buildDemoApplicantDocuments(applicant: DemoApplicant) {
  const { id, name, initials } = applicant
  return documentsOf(applicant, [
    {
      suffix: 'resume',
      type: 'resume',
      label: 'Resume / CV',
      fileEnd: '_resume.pdf',
      status: 'verified',
      day: 20,
      previewLines: [`Applicant: ${name}`, `Application: ${id}`, 'Curriculum vitae uploaded via Harbelle Careers.'],
    },
    {
      suffix: 'cert',
      type: 'certificates',
      label: 'Certificates',
      fileEnd: '_certificates.pdf',
      status: 'verified',
      day: 20,
      previewLines: [`Qualification certificates for ${name}`],
    },
    {
      suffix: 'exp',
      type: 'experience_letters',
      label: 'Experience letters',
      fileEnd: '_experience.pdf',
      status: 'under_review',
      day: 21,
      previewLines: ['Prior employment verification letters.'],
    },
    {
      suffix: 'id',
      type: 'identity_proof',
      label: 'Identity proof',
      fileEnd: '_id.pdf',
      status: 'uploaded',
      day: 21,
      previewLines: ['Government ID proof (demo PDF).'],
    },
    {
      suffix: 'photo',
      type: 'profile_photo',
      label: 'Profile photo',
      fileEnd: '_photo.jpg',
      status: 'verified',
      day: 19,
      previewImageUrl: buildDemoCandidatePortrait(name, initials),
    },
  ])
}
