/*
 * Builds the student applications of the demonstration in two steps. `application` expands a short
 * family entry into a full record, deriving contact, address and school data from the number and
 * grade, and `buildDemoApplication` then adds documents and a timeline where the record has none.
 * Nothing is random, so the same entries always give the same applications.
 */
import type { IsoTime } from '../../core/api/wireTypes.ts'
import { initialsOf } from '../../core/format/names.ts'
import type { AdmissionPayload } from '../../data/admissions/admissions.ts'
import { buildDemoAdmissionDocuments, type DemoDocument } from './demoDocuments.ts'

/**
 * Steps are shown in list order and are not sorted by `at`; labels must differ within one
 * timeline.
 */
export interface TimelineStep {
  label: string
  at: IsoTime
}

/**
 * Takes these four parts from the real admission payload, so the demonstration follows its shape.
 * `Required` makes the parts themselves mandatory, but not the fields inside them.
 */
type Details = Required<Pick<AdmissionPayload, 'student' | 'parent' | 'address' | 'academic'>>

/**
 * The optional fields are those that may be left to defaults; `adminNotes` gets none and stays
 * undefined.
 */
interface DemoApplicationRecord extends Details {
  id: string
  initials: string
  programName: string
  academicYear: string
  grade?: string
  adminNotes?: string[]
  timeline?: TimelineStep[]
  documents?: DemoDocument[]
}

/** Fills in defaults for what the record leaves out. */
function buildDemoApplication(record: DemoApplicationRecord) {
  const { id, initials, student, parent, academic } = record
  // The record is spread first, so the three fields after it win. `??` replaces only what is
  // missing: an empty list of documents or steps is kept as given. The default documents are built
  // from the record's own student, parent and school, so they agree with the facts shown.
  return {
    ...record,
    grade: record.grade ?? academic.currentGrade,
    documents:
      record.documents ??
      buildDemoAdmissionDocuments(
        { id, name: student.name ?? '', initials },
        { dob: student.dateOfBirth, father: parent.fatherName, school: academic.currentSchool },
      ),
    timeline: record.timeline ?? [
      { label: 'Application submitted', at: '2026-05-22T14:30:00Z' },
      { label: 'Documents uploaded (PDF)', at: '2026-05-25T11:00:00Z' },
      { label: 'Under admissions review', at: '2026-05-28T09:00:00Z' },
    ],
  }
}

/**
 * Derived from the builder, so grade, documents and timeline are known to be present here,
 * although the record has them as optional.
 */
export type DemoApplication = ReturnType<typeof buildDemoApplication>

interface Family {
  /**
   * Source of the id and of the varied details, so it must be unique.
   */
  number: number
  name: string
  gender: 'Female' | 'Male'
  born: string
  father: string
  mother: string
  /** The grade that the student applies for. */
  grade: 9 | 10 | 11 | 12
  school: string
  results: string
  /**
   * Replaces whole fields of the record and is not merged deeply: a `student` given here must be
   * complete.
   */
  more?: Partial<DemoApplicationRecord>
}

/**
 * Number 2401 with grade 10 gives house 2401 % 90 = 61, a phone number ending in 02401, and, being
 * odd, blood group B+ and a shop owner. Grade 10 is still High School, as Intermediate starts at
 * 11, and the current grade is one lower, 9. `more` is spread last so that it can override any of
 * this.
 */
const application = ({ number, name, gender, born, father, mother, grade, school, results, more }: Family) =>
  buildDemoApplication({
    id: `APP-${number}`,
    initials: initialsOf(name, 2),
    programName: grade > 10 ? 'Intermediate' : 'High School',
    academicYear: '2026–27',
    grade: `Grade ${grade}`,
    student: { name, gender, dateOfBirth: born, nationality: 'Indian', bloodGroup: number % 2 === 0 ? 'O+' : 'B+' },
    parent: {
      fatherName: father,
      motherName: mother,
      guardianName: father,
      mobile: `+91 00000 0${number}`,
      email: `${father.split(' ')[0]!.toLowerCase()}@home.example`,
      occupation: number % 2 === 0 ? 'Engineer' : 'Shop owner',
    },
    address: {
      address: `${number % 90} Lake Road`,
      city: 'Demo Town',
      state: 'Karnataka',
      country: 'India',
      postalCode: '560000',
    },
    academic: {
      currentSchool: school,
      currentGrade: `Grade ${grade - 1}`,
      previousResults: results,
      performance: 'Good in sciences and sports.',
    },
    ...more,
  })

/**
 * Listed by falling number, which is the order of the table. The preview test expects eight
 * entries, so adding one means changing its text too.
 */
export const DEMO_APPLICATIONS = [
  application({
    number: 2401,
    name: 'Aisha Kamat',
    gender: 'Female',
    born: '2011-08-14',
    father: 'Sanjay Kamat',
    mother: 'Leela Kamat',
    grade: 10,
    school: 'Hill View School',
    results: '91%',
    more: { adminNotes: ['Sister in Class 12-A.'] },
  }),
  application({
    number: 2400,
    name: 'Nakul Shetty',
    gender: 'Male',
    born: '2010-02-03',
    father: 'Mohan Shetty',
    mother: 'Usha Shetty',
    grade: 11,
    school: 'Lakeside Public School',
    results: '84%',
  }),
  application({
    number: 2398,
    name: 'Pihu Arora',
    gender: 'Female',
    born: '2012-05-21',
    father: 'Vivek Arora',
    mother: 'Rekha Arora',
    grade: 9,
    school: 'Green Park School',
    results: '88%',
    more: { adminNotes: ['Asks for the school bus.', 'Plays chess for the state.'] },
  }),
  application({
    number: 2396,
    name: 'Harsh Vyas',
    gender: 'Male',
    born: '2009-11-30',
    father: 'Dinesh Vyas',
    mother: 'Hema Vyas',
    grade: 12,
    school: 'City Junior College',
    results: '79%',
  }),
  application({
    number: 2395,
    name: 'Ritu Barua',
    gender: 'Female',
    born: '2010-07-09',
    father: 'Pranab Barua',
    mother: 'Mitali Barua',
    grade: 11,
    school: 'Riverbank School',
    results: '93%',
    more: {
      timeline: [
        { label: 'Application submitted', at: '2026-05-18T08:20:00Z' },
        { label: 'Documents verified', at: '2026-05-24T10:00:00Z' },
        { label: 'Waiting for the parents', at: '2026-05-29T06:30:00Z' },
      ],
    },
  }),
  application({
    number: 2390,
    name: 'Zaid Qureshi',
    gender: 'Male',
    born: '2012-01-17',
    father: 'Imran Qureshi',
    mother: 'Sana Qureshi',
    grade: 9,
    school: 'Sunrise School',
    results: '81%',
  }),
  application({
    number: 2389,
    name: 'Tanvi Lele',
    gender: 'Female',
    born: '2011-03-26',
    father: 'Ajay Lele',
    mother: 'Smita Lele',
    grade: 10,
    school: 'Garden City School',
    results: '86%',
    more: { adminNotes: ['Needs a hostel place from July.'] },
  }),
  application({
    number: 2388,
    name: 'Jai Solanki',
    gender: 'Male',
    born: '2009-09-05',
    father: 'Ramesh Solanki',
    mother: 'Kanta Solanki',
    grade: 12,
    school: 'Model Junior College',
    results: '77%',
  }),
]
