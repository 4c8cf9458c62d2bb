import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type AdmissionProgramItem, useAdmissionsProgramsQuery } from '../../data/admissions/admissionPrograms.ts'
import {
  type AdmissionDetailItem,
  type AdmissionListItem,
  useAdmissionQuery,
} from '../../data/admissions/admissions.ts'
import { emailLink, phoneLink } from '../../people/contactLinks.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { ApplicationActions } from './ApplicationActions.tsx'
import { ApplicationDocuments } from './ApplicationDocuments.tsx'
import { stageBadge } from './admissionWords.tsx'

interface ApplicationDialogProps {
  instituteId: Uuid | null
  application: AdmissionListItem
  /** Null if the user can't decide on applications. */
  onConvert: ((application: AdmissionListItem) => void) | null
  onClose: () => void
}

/** The application next to its documents. */
export function ApplicationDialog({ instituteId, application, onConvert, onClose }: ApplicationDialogProps) {
  const { id, name, grade, applied } = application
  const { application: detail, ...record } = useRecord(useAdmissionQuery(instituteId, id))
  const programs = useAdmissionsProgramsQuery(instituteId).data?.items ?? []
  return (
    <Modal
      open
      onClose={onClose}
      size="xl"
      title={name}
      subtitle={`${grade} · Applied ${applied}`}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          {onConvert && <ApplicationActions application={application} size="md" onConvert={onConvert} />}
        </>
      }
    >
      <div className="tv-application">
        <section className="tv-stack">
          <div>{stageBadge(application)}</div>
          {detail ? (
            <Facts application={detail} programs={programs} />
          ) : (
            <ListPanel
              list={{ ...record, items: [] }}
              things="application"
              texts={{ loading: 'Loading the application…', error: 'The application could not be loaded' }}
            />
          )}
        </section>
        <ApplicationDocuments instituteId={instituteId} applicationId={id} mayReview={onConvert !== null} />
      </div>
    </Modal>
  )
}

interface FactsProps {
  application: AdmissionDetailItem
  programs: AdmissionProgramItem[]
}

function Facts({ application, programs }: FactsProps) {
  const { student, parent, address, academic, academicYear, decisionNote } = application
  const program = programs.find(({ id }) => id === application.programId)
  return (
    <FactList
      isShort
      facts={[
        ['Date of birth', formatShortDate(student.dateOfBirth)],
        ['Gender', wordLabel(student.gender)],
        ['Nationality', student.nationality],
        ['Blood group', student.bloodGroup],
        ['Father', parent.fatherName],
        ['Mother', parent.motherName],
        ['Guardian', parent.guardianName],
        ['Occupation', parent.occupation],
        ['Phone', phoneLink(parent.mobile)],
        ['Email', emailLink(parent.email)],
        ['Address', address],
        ['Current school', [academic.currentSchool, academic.currentGrade].filter(Boolean).join(' · ')],
        ['Previous results', academic.previousResults || academic.performance],
        ['Academic year', academicYear],
        ['Program', program?.name || application.programName],
        ['Decision note', decisionNote],
      ]}
    />
  )
}
