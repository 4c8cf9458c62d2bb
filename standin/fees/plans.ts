/*
 * Creates, lists, publishes and unpublishes fee plans, and finds the plan that the other fee
 * routes work on. An academic year can have one plan, which starts as a draft. Publishing sets its
 * audience and time, and unpublishing turns it back into a draft.
 */
import type { FeePlanDto } from '../../src/data/fees/fees.ts'
import type { Api, Call } from '../kit/api.ts'
import { idOf, list, oneOf, orElse } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid, notFound } from '../kit/refusal.ts'
import { now } from '../kit/time.ts'

/** The plan with this id, by default the one in the query. Throws if the caller may not access it. */
export function planOf(call: Call, planId = call.queryId('plan_id')): FeePlanDto {
  const plan = call.world.feePlans.get(planId)
  if (!plan) throw notFound(call.world.feePlans.label)
  // The plan has to be loaded first, because the access check needs its institute.
  call.enter(plan.instituteId)
  return plan
}

export const bodyPlanOf = (call: Call) => planOf(call, call.bodyId('fee_plan_id'))

function publish(call: Call) {
  const { feePlans } = call.world
  const plan = call.record(feePlans)
  const { publishScope, publishedClassIds: classIds } = call.body(
    { publishScope: oneOf('institute', 'classes'), publishedClassIds: orElse(list(idOf('classes')), []) },
    plan.instituteId,
  )
  // Class ids sent along with the scope 'institute' are dropped, so they are neither stored nor
  // counted as a difference below.
  const publishedClassIds = publishScope === 'classes' ? classIds : []
  if (publishScope === 'classes' && classIds.length === 0) throw invalid('Choose at least one class.')
  // The ids are compared in order: "a,b" against "b,a" counts as a change and sets a new
  // publishedAt. An unchanged choice keeps the old time.
  const isSame = publishScope === plan.publishScope && publishedClassIds.join() === plan.publishedClassIds.join()
  if (plan.status === 'published' && isSame) return plan
  return feePlans.change(plan.id, { status: 'published', publishScope, publishedClassIds, publishedAt: now() })
}

function unpublish(call: Call) {
  const { feePlans } = call.world
  const plan = call.record(feePlans)
  // The scope and the chosen classes stay on the plan; just the status and the time are reset.
  return plan.status === 'draft' ? plan : feePlans.change(plan.id, { status: 'draft', publishedAt: null })
}

export function plans(api: Api) {
  api.get('/fees/plans', (call) => call.records(call.world.feePlans))

  api.post('/fees/plans', (call) => {
    const instituteId = call.bodyInstitute()
    const { academicYearId } = call.body({ academicYearId: idOf('academicYears') }, instituteId)
    const { feePlans } = call.world
    if (feePlans.where({ academicYearId }).length > 0)
      throw conflict('A fee plan for this academic year already exists.')
    return feePlans.save({
      id: newId(),
      instituteId,
      academicYearId,
      status: 'draft',
      publishScope: 'institute',
      publishedClassIds: [],
      publishedAt: null,
      updatedAt: '',
    })
  })

  api.post('/fees/plans/:id/publish', publish)
  api.post('/fees/plans/:id/unpublish', unpublish)
}
