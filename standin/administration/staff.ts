/*
 * Lists an institute's staff by display name, optionally narrowed by `q`, which is matched against
 * name, email, phone and department; `instituteId` is left out of the answers.
 */
import type { StaffMemberDto } from '../../src/data/people/staff.ts'
import type { Api } from '../kit/api.ts'
import { matches, sortedBy } from '../kit/lists.ts'
import { without } from '../kit/without.ts'

export function staff(api: Api) {
  api.get('/staff', (call) => {
    const query = call.query('q')
    const found = call
      .records(call.world.staff)
      .filter(({ displayName, email, phone, department }) =>
        matches(query ?? '', [displayName, email, phone, department]),
      )
    return sortedBy(found, ({ displayName }) => [displayName]).map(
      (person): StaffMemberDto => without(person, 'instituteId'),
    )
  })
}
