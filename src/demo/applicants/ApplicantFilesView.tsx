/*
 * Lists the applications of students and the candidates for jobs in two tables and opens either
 * kind in the same dialog. A click on a row turns its record into an `ApplicantFile`, which is
 * kept as state until the dialog closes. The two converters are the only place where the differing
 * records meet the common shape, so a new fact is added there and not in the dialog.
 */
import { type ReactNode, useState } from 'react'
import { stageBadge } from '../../admissions/applications/admissionWords.tsx'
import { counted } from '../../core/format/counted.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import type { FactListProps } from '../../shell/kit/FactList.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { ApplicantFileDialog } from './ApplicantFileDialog.tsx'
import { DEMO_APPLICATIONS, type DemoApplication, type TimelineStep } from './demoApplications.ts'
import {
  type CandidateFile,
  DEMO_CANDIDATE_DETAILS,
  DEMO_CAREER_CANDIDATES,
  type DemoCandidate,
} from './demoCandidates.ts'
import type { DemoDocument } from './demoDocuments.ts'

/** What the dialog shows of a student's or teacher's application. */
export interface ApplicantFile {
  title: string
  subtitle: string
  /**
   * Pairs of label and value, shown in the order given.
   */
  facts: FactListProps['facts']
  /**
   * Optional, because not every record has notes; the dialog copes with their absence.
   */
  notes?: readonly string[]
  documents: readonly DemoDocument[]
  timeline: readonly TimelineStep[]
}

/**
 * Gives verified out of all, so two verified documents of three read "2/3", and an empty list
 * "0/0".
 */
const verified = (documents: readonly DemoDocument[]) =>
  `${documents.filter(({ status }) => status === 'verified').length}/${documents.length}`

/**
 * Takes undefined because a student's name is optional in the admission data; the cell is then
 * blank.
 */
const name = (text: string | undefined): ReactNode => <strong>{text}</strong>

/**
 * Full records are the rows here, so the verified documents can be counted from their statuses
 * when the cell is drawn.
 */
const applicationColumns: DataColumn<DemoApplication>[] = [
  { head: 'Student', cell: ({ student }) => name(student.name) },
  { head: 'Application', cell: ({ id }) => id, mono: true, phone: 'plain' },
  { head: 'Grade', cell: ({ grade }) => grade, phone: 'plain' },
  { head: 'Program', cell: ({ programName }) => programName },
  { head: 'Documents verified', cell: ({ documents }) => verified(documents), align: 'right' },
]

/**
 * These rows are short summaries: `docs` is shown as it stands, and the documents themselves are
 * in the details.
 */
const candidateColumns: DataColumn<DemoCandidate>[] = [
  { head: 'Candidate', cell: (candidate) => name(candidate.name) },
  { head: 'Application', cell: ({ id }) => id, mono: true, phone: 'plain' },
  { head: 'Job', cell: ({ role }) => role, phone: 'plain' },
  { head: 'Applied', cell: ({ applied }) => applied },
  { head: 'Stage', cell: stageBadge, phone: 'badge' },
  { head: 'Documents', cell: ({ docs }) => docs, align: 'right' },
]

/**
 * Used when a row is opened, not for the whole list in advance.
 */
const fileOfApplication = (application: DemoApplication): ApplicantFile => {
  const { id, grade, academicYear, programName, student, parent, address, academic } = application
  // The id stands in as title if the student has no name.
  return {
    title: student.name ?? id,
    subtitle: `${id} · ${grade} · ${academicYear}`,
    facts: [
      ['Program', programName],
      ['Date of birth', formatShortDate(student.dateOfBirth)],
      ['Gender', student.gender],
      ['Blood group', student.bloodGroup],
      ['Father', parent.fatherName],
      ['Mother', parent.motherName],
      ['Phone', parent.mobile],
      ['Email', parent.email],
      ['Address', [address.address, address.city].join(', ')],
      ['Current school', `${academic.currentSchool} · ${academic.currentGrade}`],
      ['Previous results', academic.previousResults],
    ],
    notes: application.adminNotes,
    documents: application.documents,
    timeline: application.timeline,
  }
}

/**
 * Takes the detailed file and not the table row, which lacks the personal and professional parts.
 */
const fileOfCandidate = (file: CandidateFile): ApplicantFile => {
  const { id, jobTitle, instituteName, personal, address, professional, skills } = file
  // Years of experience are converted to a number for `counted`, which words the unit; the text
  // must therefore be purely numeric, or it becomes NaN.
  return {
    title: personal.name,
    subtitle: `${id} · ${jobTitle} · ${instituteName}`,
    facts: [
      ['Qualification', professional.highestQualification],
      ['Experience', counted(Number(professional.experienceYears), 'year')],
      ['Employer', professional.currentEmployer],
      ['Expected salary', professional.expectedSalary],
      ['Notice period', professional.noticePeriod],
      ['Teaches', skills.teachingSubjects],
      ['Skills', skills.technicalSkills],
      ['Languages', skills.languagesKnown],
      ['Date of birth', formatShortDate(personal.dateOfBirth)],
      ['Phone', personal.mobile],
      ['Email', personal.email],
      ['Address', [address.address, address.city].join(', ')],
    ],
    notes: file.adminNotes,
    documents: file.documents,
    timeline: file.timeline,
  }
}

/** Applications of students and teachers. */
function ApplicantFilesView() {
  // Holds the converted file instead of a row, so one state serves both tables and at most one
  // dialog is open. Null means closed. Candidates are looked up by id on opening, so each row
  // needs an entry in DEMO_CANDIDATE_DETAILS; without one the conversion would throw.
  const [opened, setOpened] = useState<ApplicantFile | null>(null)
  return (
    <PageStack>
      <Card>
        <CardHeader title="Admissions" hint={counted(DEMO_APPLICATIONS.length, 'application')} />
        <DataTable
          label="Applications"
          rows={DEMO_APPLICATIONS}
          columns={applicationColumns}
          onOpen={(application) => setOpened(fileOfApplication(application))}
        />
      </Card>
      <Card>
        <CardHeader title="Careers" hint={counted(DEMO_CAREER_CANDIDATES.length, 'candidate')} />
        <DataTable
          label="Candidates"
          rows={DEMO_CAREER_CANDIDATES}
          columns={candidateColumns}
          onOpen={({ id }) => setOpened(fileOfCandidate(DEMO_CANDIDATE_DETAILS.get(id)!))}
        />
      </Card>
      {opened && <ApplicantFileDialog file={opened} onClose={() => setOpened(null)} />}
    </PageStack>
  )
}

export { ApplicantFilesView as component }
