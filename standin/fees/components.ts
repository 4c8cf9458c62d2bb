/*
 * Maintains the fees that make up a plan. Creating and editing both go through `save`, which
 * checks the class amounts, stores the fee and marks its plan as changed; deletion does its own
 * clean-up and marks the plan too. The plan's time therefore follows every real change to its
 * fees.
 */
import type { Api, Call } from '../kit/api.ts'
import { flag, idOf, list, mapOf, oneOf, orElse, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'
import { bodyPlanOf, planOf } from './plans.ts'
import type { FeeComponent } from './rows.ts'

/**
 * Shared by creation and editing. The kind is missing here because it is set only on creation, so
 * an edit cannot turn a custom fee into a second tuition fee.
 */
const fields = {
  name: text({ max: 100 }),
  active: flag,
  assignedToAll: flag,
  assignedClassIds: orElse(list(idOf('classes')), []),
  classAmounts: mapOf(whole()),
}

const answer = (component: FeeComponent) => without(component, 'instituteId')

function save({ world }: Call, next: FeeComponent) {
  // The shape checks the amounts but not the keys they are stored under. One unknown class, or one
  // of another institute, refuses the whole map before anything is saved; an empty map passes.
  const isOwn = (classId: string) => world.classes.get(classId)?.instituteId === next.instituteId
  if (!Object.keys(next.classAmounts).every(isOwn)) throw invalid('An amount names no class of this institute.')
  const saved = world.feeComponents.save(next)
  // Updates the plan's `updatedAt`, because the page shows the most recently changed plan.
  world.feePlans.change(next.feePlanId, {})
  return answer(saved)
}

export function checkComponent(world: World, feePlanId: string, componentId: string) {
  // An unknown component is refused as well, because its plan is then undefined and matches no id.
  if (world.feeComponents.get(componentId)?.feePlanId !== feePlanId) throw invalid('This fee belongs to another plan.')
}

/** The kinds of fee that a plan consists of. */
export function components(api: Api) {
  api.get('/fees/components', (call) => call.world.feeComponents.where({ feePlanId: planOf(call).id }).map(answer))

  api.post('/fees/components', (call) => {
    const { id: feePlanId, instituteId } = bodyPlanOf(call)
    const kind = oneOf('tuition', 'books', 'transport', 'custom')
    const draft = call.body({ ...fields, kind }, instituteId)
    // Tuition, books and transport may each occur once in a plan, and an inactive one still
    // counts. Custom fees have no limit.
    if (draft.kind !== 'custom' && call.world.feeComponents.where({ feePlanId, kind: draft.kind }).length > 0)
      throw conflict(`A ${draft.kind} fee already exists in this plan.`)
    return save(call, { id: newId(), instituteId, feePlanId, ...draft })
  })

  api.patch('/fees/components/:id', (call) => {
    const component = call.record(call.world.feeComponents)
    const change = call.change(fields, component.instituteId)
    // An empty change skips `save`, so the plan does not move to the top as recently changed.
    return Object.keys(change).length > 0 ? save(call, { ...component, ...change }) : answer(component)
  })

  api.delete('/fees/components/:id', (call) => {
    const { feeComponents, feeConcessions, feePayments, feePlans } = call.world
    const component = call.recordToDelete(feeComponents)
    if (!component) return
    const ofComponent = { feeComponentId: component.id }
    // Voided payments do not block the deletion; a single valid one does.
    if (feePayments.where({ ...ofComponent, voidedAt: null }).length > 0)
      throw conflict('Someone has already paid for this.')
    // Concessions refer to the fee by id, so they are removed along with it and none is left
    // pointing at nothing.
    for (const { id } of feeConcessions.where(ofComponent)) feeConcessions.delete(id)
    feeComponents.delete(component.id)
    // The empty change only renews the plan's `updatedAt`, as `save` does for the other routes.
    feePlans.change(component.feePlanId, {})
  })
}
