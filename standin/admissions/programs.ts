/*
 * Registers admission programs and openings as two resources that share the fields in `offer`. In
 * both, `settle` turns the checked input into the record to keep: it decides the slug with
 * `slugFor` and lets a flag from `besides` override the status.
 */
import type { Api } from '../kit/api.ts'
import { clearable, day, fixed, flag, idOf, list, nullable, oneOf, orElse, text, whole } from '../kit/body.ts'
import { resource } from '../kit/resource.ts'
import { slugFor } from './slugs.ts'

const note = orElse(nullable(text({ min: 0 })), null)

const offer = {
  name: text({ max: 200 }),
  slug: orElse(text({ min: 0, max: 200 }), ''),
  seatsAvailable: whole({ max: 100_000 }),
  academicYearLabel: nullable(text({ min: 0 })),
  applicationDeadline: orElse(nullable(day), null),
  description: note,
}

export function programs(api: Api) {
  resource(api, {
    path: '/admissions/programs',
    records: 'admissionPrograms',
    body: {
      ...offer,
      status: orElse(oneOf('draft', 'published', 'archived'), 'draft'),
      duration: note,
      eligibility: note,
      ageCriteria: note,
      grades: orElse(clearable(list(text())), []),
    },
    besides: { publishNow: fixed(orElse(flag, false)) },
    // An unchanged slug is kept, so a new name alone does not alter it. Otherwise the sent slug,
    // or the name if that is empty, is made unique: "Grade 5" becomes "grade-5", or "grade-5-2" if
    // another program of the institute has that.
    settle: (next, previous, { world }, { publishNow }) => ({
      ...next,
      slug: previous?.slug === next.slug ? next.slug : slugFor(world.admissionPrograms, next, next.slug || next.name),
      status: publishNow ? 'published' : next.status,
    }),
  })

  resource(api, {
    path: '/admissions/openings',
    records: 'admissionOpenings',
    body: {
      ...offer,
      programId: fixed(idOf('admissionPrograms')),
      status: orElse(oneOf('draft', 'open', 'closed'), 'draft'),
    },
    besides: { openNow: fixed(orElse(flag, false)) },
    // `openNow` wins over a status sent in the same request.
    settle: (next, previous, { world }, { openNow }) => ({
      ...next,
      slug: previous?.slug === next.slug ? next.slug : slugFor(world.admissionOpenings, next, next.slug || next.name),
      status: openNow ? 'open' : next.status,
    }),
  })
}
