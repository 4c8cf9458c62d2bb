/*
 * Adds three registrations in different stages of approval through one helper, which takes the
 * applicant's name and phone from the account with the same e-mail address. Those accounts and the
 * LITTLE-MANGO institute must exist first, or the lookups throw.
 */
import type { InstituteRegistration } from '../../src/core/auth/registration.ts'
import { idFor } from '../kit/ids.ts'
import { addDays, earlier, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'

/** One approved, one pending and one rejected registration. */
export function addRegistrations(world: World) {
  const day = (back: number, clock: string) => earlier(timeOn(addDays(today(), -back), clock))
  const add = (
    email: string,
    instituteName: string,
    instituteCode: string,
    createdAt: string,
    review: Partial<InstituteRegistration>,
  ) => {
    const [applicant] = world.accounts.where({ email })
    // The part before the @ also forms the id, so it must differ between applicants.
    const username = email.split('@')[0]!
    // `review` comes after the pending defaults and overrides them, while an empty one leaves the
    // registration pending. The payload follows it and so cannot be replaced.
    world.registrations.add({
      id: idFor(`registration/${username}`),
      applicantUserId: applicant!.id,
      status: 'pending',
      instituteId: null,
      applicantName: applicant!.displayName,
      phone: applicant!.phone,
      createdAt,
      reviewedAt: null,
      rejectionReason: null,
      ...review,
      payload: {
        instituteName,
        instituteCode,
        instituteType: 'School (K-12)',
        educationBoard: 'CBSE',
        country: 'India',
        city: 'Ashapur',
        principalName: applicant!.displayName,
        principalEmail: email,
        principalMobile: applicant!.phone!,
        principalDesignation: 'Principal',
        username,
      },
    })
  }
  add('rohan.kulkarni@littlemango.example', 'Little Mango School', 'LITTLE-MANGO', day(2, '16:10'), {
    status: 'approved',
    instituteId: world.institutes.where({ code: 'LITTLE-MANGO' })[0]!.id,
    reviewedAt: day(0, '08:30'),
  })
  add('devika.shah@lotuspond.example', 'Lotus Pond School', 'LOTUS-POND', day(1, '11:25'), {})
  // Asks for the code NEEMGROVE, which leads to the rejection reason below; `instituteId` stays
  // null.
  add('mohan.rathi@hillview.example', 'Hill View School', 'NEEMGROVE', day(5, '14:40'), {
    status: 'rejected',
    reviewedAt: day(3, '10:05'),
    rejectionReason: 'The institute code belongs to another school.',
  })
}
