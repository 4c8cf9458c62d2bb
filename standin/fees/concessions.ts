/*
 * Lists, sets and removes the concessions of a fee plan. Setting one is an insert or an update,
 * depending on whether the student already has a concession for that fee component. The stored
 * rows carry an instituteId, which is stripped from the rows sent back.
 */
import type { Api } from '../kit/api.ts'
import { idOf, nullable, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { without } from '../kit/without.ts'
import { checkComponent } from './components.ts'
import { bodyPlanOf, planOf } from './plans.ts'
import type { FeeConcession } from './rows.ts'

const answer = (concession: FeeConcession) => without(concession, 'instituteId')

/** A concession is a different amount of one fee for one student. */
export function concessions(api: Api) {
  api.get('/fees/concessions', (call) => {
    const found = call.world.feeConcessions.where({ feePlanId: planOf(call).id })
    const student = call.query('student_id')
    return found.filter(({ studentId }) => !student || studentId === student).map(answer)
  })

  api.put('/fees/concessions', (call) => {
    const { feeConcessions } = call.world
    const { id: feePlanId, instituteId } = bodyPlanOf(call)
    const { amount, note, ...place } = call.body(
      {
        studentId: idOf('students'),
        feeComponentId: idOf('feeComponents'),
        amount: whole(),
        note: nullable(text({ min: 0, max: 500 })),
      },
      instituteId,
    )
    checkComponent(call.world, feePlanId, place.feeComponentId)
    // At this point place holds just the student and the component. A second PUT for the same pair
    // finds the earlier row and reuses its id, so the amount and note are replaced and no second
    // row appears.
    const [known] = feeConcessions.where(place)
    return answer(
      feeConcessions.save({ id: known?.id ?? newId(), instituteId, feePlanId, ...place, amount, note, updatedAt: '' }),
    )
  })

  api.delete('/fees/concessions/:id', (call) => {
    const concession = call.recordToDelete(call.world.feeConcessions)
    // Without a record to delete, the call ends quietly and changes nothing.
    if (concession) call.world.feeConcessions.delete(concession.id)
  })
}
