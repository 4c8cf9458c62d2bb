/*
 * Fills Neemgrove with job openings and with one application for each status in a fixed list. The
 * openings are stored first because the applications refer to their ids. The selected applicant is
 * tied to a teacher who is already in the world, so teachers must have been added earlier. Other
 * names come from a generator with a fixed seed.
 */
import type { CareerJobDto, CareerStatus } from '../../src/data/admissions/careers.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE as place } from './place.ts'
import { Random } from './random.ts'

const JOBS: [string, string, CareerJobDto['status'], CareerJobDto['employmentType'], number][] = [
  ['Mathematics Teacher', 'Teaching', 'open', 'full_time', 2],
  ['Art Teacher', 'Teaching', 'open', 'part_time', 1],
  ['Librarian', 'Library', 'closed', 'full_time', 0],
  ['Football Coach', 'Sports', 'draft', 'contract', 1],
]

const STATUSES: CareerStatus[] = [
  'submitted',
  'under_review',
  'shortlisted',
  'assessment',
  'demo_class',
  'interview_scheduled',
  'interview_completed',
  'offer_sent',
  'offer_accepted',
  'selected',
  'on_hold',
  'rejected',
  'withdrawn',
]

export function addCareers(world: World) {
  const { instituteId } = place
  const jobs = JOBS.map(([title, category, status, employmentType, openingsCount]) =>
    world.careerJobs.add({
      id: place.id(`job/${title}`),
      instituteId,
      title,
      slug: title.toLowerCase().replace(' ', '-'),
      description: null,
      category,
      status,
      employmentType,
      workMode: 'onsite',
      locationLabel: 'Ashapur',
      openingsCount,
    }),
  )

  const random = new Random('neemgrove/candidate')
  // The joining dates are compared as strings, newest first, so the selected candidate becomes the
  // teacher who joined last.
  const [hired] = world.teachers.where({ instituteId }).toSorted((a, b) => (a.joinedOn! < b.joinedOn! ? 1 : -1))
  for (const [index, status] of STATUSES.entries()) {
    // The remainder reaches only the first three openings, so the draft one gets no applications.
    // `selected` has index 9: 9 % 3 = 0 gives the mathematics post, and the time below is 2 + 9 *
    // 5 = 47 days ago.
    const job = jobs[index % 3]!
    const isHired = status === 'selected'
    const time = timeOn(addDays(today(), -2 - index * 5), '20:10')
    world.careerApplications.add({
      id: place.id(`candidate/${index}`),
      instituteId,
      jobId: job.id,
      applicantUserId: null,
      status,
      submittedAt: time,
      createdAt: time,
      convertedTeacherId: isHired ? hired!.id : null,
      payload: {
        name: isHired ? hired!.displayName : `${random.firstName(random.gender())} ${random.surname()}`,
        role: job.title,
      },
    })
  }
}
