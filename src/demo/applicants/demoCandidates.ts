/*
 * Builds eight fixed job candidates and a detailed file for each of them. The short rows hold what
 * a list shows, and a second table holds career facts under the same ids. One function joins the
 * two with generated contact data, documents and a timeline. The join runs once for each row while
 * the module loads, so the institute name is read from the demo profile at that moment and later
 * changes to the profile do not reach these files.
 */
import { initialsOf } from '../../core/format/names.ts'
import { getDemoProfile } from '../../data/device/demoProfiles.ts'
import type { TimelineStep } from './demoApplications.ts'
import { buildDemoApplicantDocuments } from './demoDocuments.ts'

/**
 * Turns compact arguments into display text. For example, number 881, day 28 and docs 5 give the
 * id "CAN-881", the date "28 May 2026" and the count "5/5". The date is text for people and does
 * not sort by time.
 */
const candidate = (number: number, name: string, role: string, stage: string, day: number, docs: number) => ({
  id: `CAN-${number}`,
  name,
  role,
  stage,
  applied: `${day} May 2026`,
  /** Submitted documents out of the five required. */
  docs: `${docs}/5`,
})

/**
 * Derived from the builder, so a new property there appears here as well. The stage is a plain
 * string, which means that the compiler does not notice a misspelled one.
 */
export type DemoCandidate = ReturnType<typeof candidate>

/**
 * Each number needs a career record under its "CAN-" id, since the details of all rows are built
 * as the module loads. The numbers may have gaps, but a repeated one would replace the earlier
 * file in the details map.
 */
export const DEMO_CAREER_CANDIDATES = [
  candidate(881, 'Farah Naqvi', 'Physics Teacher', 'parent_confirmation', 28, 5),
  candidate(879, 'Gautam Sen', 'Mathematics Teacher', 'verification', 27, 4),
  candidate(878, 'Heena Parikh', 'English Teacher', 'parent_confirmation', 26, 5),
  candidate(876, 'Iqbal Ansari', 'Chemistry Teacher', 'review', 24, 3),
  candidate(875, 'Jaya Prabhu', 'Biology Teacher', 'approved', 23, 5),
  candidate(874, 'Kunal Tiwari', 'Sports Coach', 'approved', 21, 5),
  candidate(873, 'Lata Oommen', 'History Teacher', 'withdrawn', 19, 2),
  candidate(872, 'Mihir Kale', 'Computer Teacher', 'review', 17, 4),
]

interface Career {
  gender: 'Female' | 'Male'
  born: string
  qualification: string
  /**
   * Kept as a number here and turned into text when the file is built.
   */
  years: number
  employer: string
  salary: string
  notice: string
  subjects: string
  languages: string
  /**
   * Left out for candidates without notes; their file then carries undefined, not an empty list.
   */
  adminNotes?: string[]
}

/**
 * The keys must equal the ids that the candidate builder makes. The type accepts any string as a
 * key, so the compiler reports neither a missing nor a surplus record.
 */
const CAREERS: Record<string, Career> = {
  'CAN-881': {
    gender: 'Female',
    born: '1990-04-12',
    qualification: 'M.Sc Physics · B.Ed',
    years: 8,
    employer: 'Hill View School',
    salary: '₹85,000 / month',
    notice: '60 days',
    subjects: 'Physics, Mathematics',
    languages: 'English, Hindi, Urdu',
    adminNotes: ['Gave a fine demonstration class.'],
  },
  'CAN-879': {
    gender: 'Male',
    born: '1992-09-30',
    qualification: 'M.Sc Mathematics',
    years: 6,
    employer: 'Lakeside Public School',
    salary: '₹72,000 / month',
    notice: '30 days',
    subjects: 'Mathematics',
    languages: 'English, Bengali',
  },
  'CAN-878': {
    gender: 'Female',
    born: '1988-01-19',
    qualification: 'M.A English · B.Ed',
    years: 9,
    employer: 'Green Park School',
    salary: '₹80,000 / month',
    notice: '90 days',
    subjects: 'English',
    languages: 'English, Gujarati, Hindi',
  },
  'CAN-876': {
    gender: 'Male',
    born: '1994-06-08',
    qualification: 'M.Sc Chemistry',
    years: 4,
    employer: 'City Junior College',
    salary: '₹60,000 / month',
    notice: '30 days',
    subjects: 'Chemistry',
    languages: 'English, Hindi',
  },
  'CAN-875': {
    gender: 'Female',
    born: '1991-12-02',
    qualification: 'M.Sc Biology · B.Ed',
    years: 7,
    employer: 'Riverbank School',
    salary: '₹75,000 / month',
    notice: '45 days',
    subjects: 'Biology, Chemistry',
    languages: 'English, Kannada',
  },
  'CAN-874': {
    gender: 'Male',
    born: '1993-03-15',
    qualification: 'M.P.Ed',
    years: 5,
    employer: 'Sunrise School',
    salary: '₹55,000 / month',
    notice: '15 days',
    subjects: 'Sports, Yoga',
    languages: 'English, Hindi',
  },
  'CAN-873': {
    gender: 'Female',
    born: '1995-08-27',
    qualification: 'M.A History',
    years: 3,
    employer: 'Garden City School',
    salary: '₹52,000 / month',
    notice: '30 days',
    subjects: 'History, Civics',
    languages: 'English, Malayalam',
  },
  'CAN-872': {
    gender: 'Male',
    born: '1990-10-10',
    qualification: 'M.Tech Computer Science',
    years: 6,
    employer: 'Model Junior College',
    salary: '₹78,000 / month',
    notice: '60 days',
    subjects: 'Computer Science',
    languages: 'English, Marathi',
  },
}

/**
 * All candidate files share this one array, so a change made to it in place would show in each of
 * them. The steps run from oldest to newest and do not depend on a candidate's own application
 * day.
 */
const TIMELINE: TimelineStep[] = [
  { label: 'Application submitted', at: '2026-05-22T14:30:00Z' },
  { label: 'Documents uploaded', at: '2026-05-25T11:00:00Z' },
  { label: 'Under HR review', at: '2026-05-28T09:00:00Z' },
]

/**
 * Joins a row with its career record and derives the contact data from the id and name. For
 * "CAN-881" and "Farah Naqvi", the mobile number ends in 881, the house number is 81 and the mail
 * name is "farah". The slices count from the end of the id, so they need at least three digits
 * there to give digits only.
 */
function fileOf({ id, name, role }: DemoCandidate) {
  // The exclamation mark only quiets the compiler. An id without a record gives undefined, and
  // reading the gender below would then throw and stop the module from loading.
  const career = CAREERS[id]!
  return {
    id,
    jobTitle: role,
    instituteName: getDemoProfile().admin.organizationName,
    personal: {
      name,
      gender: career.gender,
      dateOfBirth: career.born,
      mobile: `+91 00000 00${id.slice(-3)}`,
      email: `${name.split(' ')[0]!.toLowerCase()}@mail.example`,
    },
    address: {
      address: `${id.slice(-2)} Station Road`,
      city: 'Demo Town',
      state: 'Karnataka',
      country: 'India',
      postalCode: '560000',
    },
    professional: {
      highestQualification: career.qualification,
      experienceYears: String(career.years),
      currentEmployer: career.employer,
      currentRole: role,
      expectedSalary: career.salary,
      noticePeriod: career.notice,
    },
    skills: {
      teachingSubjects: career.subjects,
      technicalSkills: 'Smart boards, spreadsheets',
      languagesKnown: career.languages,
    },
    adminNotes: career.adminNotes,
    documents: buildDemoApplicantDocuments({ id, name, initials: initialsOf(name, 2) }),
    timeline: TIMELINE,
  }
}

export type CandidateFile = ReturnType<typeof fileOf>

/** The details of all candidates, by candidate id. */
export const DEMO_CANDIDATE_DETAILS = new Map(DEMO_CAREER_CANDIDATES.map((own) => [own.id, fileOf(own)]))
