/*
 * Links students of the two schools by transfer records. It picks the students from the world by
 * status or class, so both schools must have theirs before it runs. The completed transfer also
 * changes a student row, so that the same person is found on both sides.
 */
import type { Transfer } from '../academics/rows.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE, PEEPAL_BANK, type Place } from './place.ts'

/** Transfers between the two schools: one pending in each direction, and one completed. */
export function addTransfers(world: World) {
  // The id belongs to the source school. The transfer takes effect 30 days after its creation, so
  // one created 4 days ago is due in 26 days.
  const add = (
    name: string,
    from: Place,
    to: Place,
    studentId: string,
    fields: Pick<Transfer, 'status' | 'createdAt'>,
  ) =>
    world.transfers.add({
      id: from.id(`transfer/${name}`),
      sourceInstituteId: from.instituteId,
      destinationInstituteId: to.instituteId,
      sourceStudentId: studentId,
      effectiveOn: addDays(fields.createdAt.slice(0, 10), 30),
      shared: { firstName: true, surname: true, displayName: true, gender: true, dateOfBirth: true },
      ...fields,
    })
  const daysAgo = (days: number) => timeOn(addDays(today(), -days))

  const gone = world.students.where({ instituteId: NEEMGROVE.instituteId, status: 'inactive' })[0]!
  const [arrived] = world.students.where({ instituteId: PEEPAL_BANK.instituteId, classLabel: 'MPC · 2nd Year' })
  const { firstName, surname, displayName, gender, dateOfBirth } = gone
  // Only the personal fields are replaced. The row keeps its own id, class and institute.
  world.students.add({ ...arrived!, firstName, surname, displayName, gender, dateOfBirth })
  add('arrived', NEEMGROVE, PEEPAL_BANK, gone.id, { status: 'completed', createdAt: daysAgo(190) })

  const [leaving] = world.students.where({ instituteId: NEEMGROVE.instituteId, classLabel: 'Class 11' })
  add('leaving', NEEMGROVE, PEEPAL_BANK, leaving!.id, { status: 'pending', createdAt: daysAgo(4) })
  const [coming] = world.students.where({ instituteId: PEEPAL_BANK.instituteId, classLabel: 'CEC · 1st Year' })
  add('coming', PEEPAL_BANK, NEEMGROVE, coming!.id, { status: 'pending', createdAt: daysAgo(2) })
}
