import { defaultInstituteProfile, type InstituteProfile } from '../../core/institute/profile.ts'
import { type DemoProfileId, getDemoProfileId } from '../../core/tenant/scope.ts'
import type { AcademicStructure } from './academicStructure.ts'
import { demoStructureOf } from './demoStructures.ts'

interface InstituteSummary {
  name: string
  students: number
  /** Per cent, like `growth`. */
  attendance: number
  growth: number
  performance: 'high' | 'medium'
}

/** Placeholder data for an institute that has not entered its own yet. */
export interface DemoProfile {
  id: DemoProfileId
  label: string
  academic: AcademicStructure
  admin: {
    organizationName: string
    headerSubtitle: string
    principalName: string
    principalTitle: string
    instituteSummary: InstituteSummary
    instituteProfile: InstituteProfile
  }
}

// Real users can see these texts, so all of them say that they are a demonstration.
const NAME = 'Tavrin Demo School'
const PRINCIPAL = 'Dr. Demo Principal'

const DEMO_INSTITUTE: InstituteProfile = {
  ...defaultInstituteProfile({ name: NAME }),
  founded: '1998',
  founder: 'Demo Founder',
  principal: PRINCIPAL,
  vision: 'Every child learns with joy and grows up to help others.',
  mission: 'We teach with care, small groups and open doors for parents.',
  ranking: '1 · Demo Board · 2025',
  logo: `${NAME} crest`,
  phone: '+91 00000 00000',
  email: 'office@school.example',
  address: '1 Demo Road, Demo Town',
  history: [
    { year: '1998', event: 'Opened with two classrooms.' },
    { year: '2010', event: 'First batch of Class 12.' },
    { year: '2022', event: 'New science block.' },
  ],
  awards: [{ title: 'Green Campus', year: '2023', body: 'Demo Council of Schools' }],
  achievements: ['Every student in a sports team.', 'A library of 10,000 books.'],
}

interface ProfileTexts {
  id: DemoProfileId
  label: string
  headerSubtitle: string
  principalTitle: string
  summary: Pick<InstituteSummary, 'students' | 'attendance' | 'growth'>
  institute?: Partial<InstituteProfile>
}

const demoProfile = ({ id, label, summary, institute, ...texts }: ProfileTexts): DemoProfile => ({
  id,
  label,
  academic: demoStructureOf(id),
  admin: {
    ...texts,
    organizationName: NAME,
    principalName: PRINCIPAL,
    instituteSummary: { name: NAME, ...summary, performance: 'high' },
    instituteProfile: { ...DEMO_INSTITUTE, ...institute },
  },
})

const LARGE_SCHOOL = demoProfile({
  id: 'multi_institute',
  label: 'Large institute · School',
  headerSubtitle: 'Single institute · School admin',
  principalTitle: 'Principal · Root Admin',
  summary: { students: 2842, attendance: 94.2, growth: 8.4 },
  institute: {
    awards: [...DEMO_INSTITUTE.awards, { title: 'Best Sports Day', year: '2024', body: 'Demo Town' }],
    achievements: [...DEMO_INSTITUTE.achievements, 'A choir of 120 voices.'],
  },
})

const DEMO_PROFILES = [
  LARGE_SCHOOL,
  demoProfile({
    id: 'single_institute',
    label: 'Single institute · School',
    headerSubtitle: 'Single institute · School admin',
    principalTitle: 'Principal · Admin',
    summary: { students: 1842, attendance: 93.8, growth: 5.2 },
  }),
  demoProfile({
    id: 'inter_college',
    label: 'Standalone · Junior college',
    headerSubtitle: 'Single institute · College admin',
    principalTitle: 'Principal · Admin',
    summary: { students: 1620, attendance: 91.4, growth: 4.8 },
  }),
]

export function getDemoProfile(id: DemoProfileId = getDemoProfileId()): DemoProfile {
  return DEMO_PROFILES.find((profile) => profile.id === id) ?? LARGE_SCHOOL
}
