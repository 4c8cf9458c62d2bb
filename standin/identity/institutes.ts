/*
 * Lists, creates and changes institutes and their settings. An institute and its settings are
 * separate records with the same id, and `openInstitute` creates both together with the
 * institute's own copies of the system roles. Routes with an id go through `entered` first, which
 * finds the institute and checks the caller. Codes and time zones are checked before anything is
 * stored.
 */
import type { InstituteDto, InstituteSettingsDto } from '../../src/core/institute/records.ts'
import type { Api, Call } from '../kit/api.ts'
import { free, oneOf, optional, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict, forbidden, invalid, notFound } from '../kit/refusal.ts'
import type { World } from '../world.ts'
import { accessOf } from './access.ts'
import { SYSTEM_ROLES } from './pages.ts'

const fields = {
  name: text({ max: 200 }),
  code: text({ max: 50 }),
  kind: oneOf('school', 'junior_college', 'degree_college', 'engineering', 'university'),
  status: oneOf('active', 'inactive', 'suspended', 'archived'),
}
const settingsFields = { timezone: optional(text()), locale: optional(text()) }

/**
 * Ignores case, so `ABC` and `abc` clash. `exceptId` leaves out the institute being changed, which
 * may then keep its code or change just its case.
 */
export function isCodeTaken(world: World, code: string, exceptId?: string): boolean {
  const taken = (institute: InstituteDto) => institute.code.toLowerCase() === code.toLowerCase()
  return world.institutes.all().some((institute) => institute.id !== exceptId && taken(institute))
}

/** Creates an institute with its settings and the system roles. */
export function openInstitute(
  world: World,
  institute: Pick<InstituteDto, 'name' | 'code' | 'kind' | 'status'>,
  settings: { timezone?: string; locale?: string; settings?: Record<string, unknown> } = {},
  idOf: (name: string) => string = newId,
): InstituteDto {
  const time = new Date().toISOString()
  // `idOf` receives a different name for each record, such as `institute` or
  // `access-role/principal_root`, so a caller can derive ids from names.
  const id = idOf('institute')
  // The given settings override the defaults. A key that is present but undefined would override
  // them too, so callers must leave out what they do not know.
  world.settings.add({ id, timezone: 'Asia/Kolkata', locale: 'en-IN', settings: {}, updatedAt: time, ...settings })
  for (const role of SYSTEM_ROLES)
    world.accessRoles.add({ id: idOf(`access-role/${role.systemKey}`), instituteId: id, isSystem: true, ...role })
  return world.institutes.add({ id, ...institute, createdAt: time, updatedAt: time })
}

function checkTimezone(timezone?: string) {
  if (timezone === undefined) return
  try {
    // The formatter is not used. Its constructor throws a `RangeError` for a time zone that the
    // runtime does not know, which becomes a refusal naming the field.
    new Intl.DateTimeFormat('en', { timeZone: timezone })
  } catch {
    throw invalid({ timezone: 'is unknown' })
  }
}

/**
 * Leaves out the record's id, which is the id of the institute.
 */
const settingsAnswer = ({ timezone, locale, settings, updatedAt }: InstituteSettingsDto): InstituteSettingsDto => ({
  timezone,
  locale,
  settings,
  updatedAt,
})

export function institutes(api: Api) {
  api.get('/institutes', ({ world, caller }) => {
    // Operators are tested first because `accessOf` returns null for archived institutes even for
    // them. Other callers see active institutes in which they have an active membership.
    const open = world.institutes.all().filter(({ id }) => caller.operator || accessOf(world, caller, id))
    return sortedBy(open, ({ name }) => [name])
  })

  api.post('/institutes', (call) => {
    if (!call.caller.operator) throw forbidden('Only platform operators can create institutes.')
    const { timezone, locale, ...institute } = call.body({ ...fields, ...settingsFields })
    checkTimezone(timezone)
    if (isCodeTaken(call.world, institute.code)) throw conflict('An institute with this code already exists.')
    // An omitted time zone or locale must not appear as an undefined key, or it would replace the
    // default in `openInstitute`.
    return openInstitute(call.world, institute, { ...(timezone && { timezone }), ...(locale && { locale }) })
  })

  /** The institute in the URL. Only operators may open archived ones. */
  const entered = (call: Call) => {
    // An unknown id is refused before the caller's rights are looked at, for operators as well.
    const institute = call.world.institutes.get(call.id())
    if (!institute) throw notFound('This institute')
    if (!call.caller.operator) call.enter(institute.id)
    return institute
  }

  api.get('/institutes/:id', entered)

  api.patch('/institutes/:id', (call) => {
    const { id } = entered(call)
    const change = call.change(fields)
    if (change.code && isCodeTaken(call.world, change.code, id))
      throw conflict('An institute with this code already exists.')
    return call.world.institutes.change(id, change)
  })

  // The settings are taken to exist because `openInstitute` adds them with the institute.
  api.get('/institutes/:id/settings', (call) => settingsAnswer(call.world.settings.get(entered(call).id)!))

  api.patch('/institutes/:id/settings', (call) => {
    const { id } = entered(call)
    const change = call.change({ ...settingsFields, settings: free })
    checkTimezone(change.timezone)
    return settingsAnswer(call.world.settings.change(id, change))
  })
}
