/*
 * Adds admission programmes, openings and 22 applications with their papers to one institute. The
 * applications run through the possible states, and their dates are counted back from today. The
 * classes of the upcoming year and the students must be there first, because the labels take the
 * name of that year and one application belongs to a student who was already admitted. The
 * programme ids are built from names, and both openings and applications refer to "Primary School"
 * in that way.
 */
import type { AdmissionOpeningDto, AdmissionProgramDto } from '../../src/data/admissions/admissionPrograms.ts'
import type { AdmissionDocumentDto, AdmissionPayload, AdmissionStatus } from '../../src/data/admissions/admissions.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { yearOf } from './academics.ts'
import { NEEMGROVE as place } from './place.ts'
import { phoneNumbers, Random } from './random.ts'

interface Applicant {
  status: AdmissionStatus
  grade: string
  /** The applicant has entered only a first name. */
  isBrief?: true
  /**
   * The application has already become a student, so its name, gender and birthday are copied from
   * the student record.
   */
  isStudent?: true
}

const GRADES = ['Nursery', 'LKG', 'Class 1', 'Class 3', 'Class 6', 'Class 8', 'Class 9', 'Class 11']
const OPEN_STATUSES: AdmissionStatus[] = [
  'draft',
  'submitted',
  'review',
  'verification',
  'parent_confirmation',
  'waitlisted',
  'rejected',
  'withdrawn',
]
/**
 * The nine open states come twice, while the grades repeat after eight. The second round is thus
 * shifted by one: the first draft is for Nursery (index 0), the second for LKG (index 9).
 */
const APPLICANTS: Applicant[] = [
  ...[...OPEN_STATUSES, ...OPEN_STATUSES].map((status, index) => ({ status, grade: GRADES[index % GRADES.length]! })),
  { status: 'approved', grade: 'Class 5' },
  { status: 'approved', grade: 'Grade 10' },
  { status: 'approved', grade: '', isBrief: true },
  { status: 'approved', grade: 'Class 2', isStudent: true },
]

const NOTES: Partial<Record<AdmissionStatus, string>> = {
  rejected: 'All seats of this class are taken.',
  approved: 'Welcome to the school.',
}

const PAPERS = ['birth_certificate', 'student_photo', 'previous_marks'] as const
const PAPER_STATUSES: AdmissionDocumentDto['status'][] = [
  'verified',
  'verified',
  'under_review',
  'uploaded',
  'rejected',
  'resubmission_required',
  'not_uploaded',
]

/** "2026–27": families apply for the next year. */
function nextYearLabel(world: World): string {
  // Expects a name of two full years with a hyphen: "2026-2027" is split, the second part cut to
  // "27", and both joined with a dash.
  const [from, to] = yearOf(world, place, 'upcoming').name.split('-')
  return `${from}–${to!.slice(2)}`
}

function addOffers(world: World) {
  const offer = {
    instituteId: place.instituteId,
    academicYearLabel: nextYearLabel(world),
    applicationDeadline: addDays(today(), 45),
    description: null,
  }
  const programs: [string, AdmissionProgramDto['status'], number, string[]][] = [
    ['Primary School', 'published', 60, ['Nursery', 'Class 1', 'Class 5']],
    ['Secondary School', 'draft', 40, ['Class 9', 'Class 10']],
    ['Evening School', 'archived', 0, []],
  ]
  for (const [name, status, seatsAvailable, grades] of programs)
    world.admissionPrograms.add({
      ...offer,
      id: place.id(`program/${name}`),
      name,
      slug: name.toLowerCase().replace(' ', '-'),
      status,
      seatsAvailable,
      grades,
      duration: null,
      eligibility: 'Open to all families of Ashapur.',
      ageCriteria: null,
    })
  // These names also form the ids and slugs, so they must differ from each other. "Class 5"
  // becomes "class-5".
  const openings: [string, AdmissionOpeningDto['status'], number][] = [
    ['Nursery', 'open', 30],
    ['Class 5', 'open', 1],
    ['Class 1', 'closed', 0],
    ['Class 3', 'draft', 12],
  ]
  for (const [name, status, seatsAvailable] of openings)
    world.admissionOpenings.add({
      ...offer,
      id: place.id(`opening/${name}`),
      programId: place.id('program/Primary School'),
      name,
      slug: name.toLowerCase().replace(' ', '-'),
      status,
      seatsAvailable,
    })
}

export function addAdmissions(world: World) {
  addOffers(world)
  const { instituteId } = place
  // One generator serves the whole loop, so an extra draw for one applicant changes the data of
  // those after it.
  const random = new Random('neemgrove/applicant')
  const nextPhone = phoneNumbers(3001)
  // Needs a student in Class 2; without one the loop fails when it reaches the converted
  // application.
  const [admitted] = world.students.where({ instituteId, classLabel: 'Class 2' })
  const academicYear = nextYearLabel(world)

  for (const [index, { status, grade, isBrief, isStudent }] of APPLICANTS.entries()) {
    const gender = random.gender()
    const surname = isStudent ? admitted!.surname : random.surname()
    const firstName = isStudent ? admitted!.firstName : random.firstName(gender)
    const studentDisplayName = isBrief ? firstName : `${firstName} ${surname}`
    // Applications lie four days apart: the first is 3 days old, the last (index 21) is 87 days
    // old.
    const createdAt = timeOn(addDays(today(), -3 - index * 4), '18:20')
    // Also built for the brief applicant, whose payload then stays empty. The index in the e-mail
    // address keeps it unique when two families share a surname.
    const details: AdmissionPayload = {
      grade,
      academicYear,
      student: {
        name: studentDisplayName,
        gender: isStudent ? admitted!.gender : gender,
        dateOfBirth: isStudent ? admitted!.dateOfBirth! : random.birthday(4 + (index % 12)),
        nationality: 'Indian',
        bloodGroup: 'O+',
      },
      parent: {
        fatherName: `${random.firstName('male')} ${surname}`,
        motherName: `${random.firstName('female')} ${surname}`,
        mobile: nextPhone(),
        email: `${surname.toLowerCase()}${index}@post.example`,
        occupation: random.pick(['Farmer', 'Nurse', 'Shopkeeper', 'Engineer']),
      },
      address: {
        address: random.address(),
        city: 'Ashapur',
        state: 'Karnataka',
        country: 'India',
        postalCode: '570001',
      },
      academic: { currentSchool: 'Ashapur Public School', previousResults: '82 %' },
    }
    const application = world.admissionApplications.add({
      id: place.id(`application/${index}`),
      instituteId,
      programId: isBrief ? null : place.id('program/Primary School'),
      status,
      studentDisplayName,
      submittedAt: status === 'draft' ? null : createdAt,
      createdAt,
      convertedStudentId: isStudent ? admitted!.id : null,
      convertedParentId: null,
      decisionNote: NOTES[status] ?? null,
      payload: isBrief ? {} : details,
    })
    // The brief applicant has no papers at all, as well as no programme and no payload.
    if (!isBrief) addPapers(world, application.id, index, createdAt)
  }
}

function addPapers(world: World, applicationId: string, index: number, updatedAt: string) {
  for (const [position, docType] of PAPERS.entries()) {
    // Steps through the seven entries by two for each paper and wraps around. Application 5 gets
    // entries 5, 0 and 2: resubmission_required, verified and under_review. The three papers of an
    // application never have the same status.
    const status = PAPER_STATUSES[(index + position * 2) % PAPER_STATUSES.length]!
    const isThere = status !== 'not_uploaded'
    const id = place.id(`application-paper/${index}/${docType}`)
    // One paper, verified by the formula above, has a path but no file name.
    const isUnnamed = index === 1 && position === 0
    world.admissionDocuments.add({
      id,
      instituteId: place.instituteId,
      applicationId,
      docType,
      label: docType === 'previous_marks' ? 'Marks of last year' : null,
      fileName: isThere && !isUnnamed ? `${docType}.${docType === 'student_photo' ? 'jpg' : 'pdf'}` : null,
      assetPath: isThere ? `admissions/${id}` : null,
      status,
      note: status === 'rejected' || status === 'resubmission_required' ? 'The scan cannot be read.' : null,
      updatedAt,
    })
  }
}
