import { isUuid } from '../core/api/ids.ts'
import { sentenceCase } from '../core/format/words.ts'
import { isAdminApiPayload } from '../core/offline/items.ts'
import type { NameOfWrite } from '../shell/offline/OfflineSyncProvider.tsx'

/** "mark-entries" → "mark entry". Settings keep their plural. */
const singular = (plural: string) =>
  plural
    .replaceAll('-', ' ')
    .replace(/ies$/, 'y')
    .replace(/(ss|x|ch|sh)es$/, '$1')
    .replace(/(?<!setting|[su])s$/, '')

/** Names for paths whose own words would not be clear to users. */
const THINGS: Record<string, string> = {
  'alert-rules fires': 'alert',
  'attendance registers': 'attendance register',
  'marks entries': 'marks sheet',
  'messages threads': 'conversation',
  'messages threads group': 'conversation with a class',
  'school-alerts broadcast': 'school alert',
  timetable: 'timetable period',
}
const WHOLE_DEEDS: Record<string, string> = {
  'notifications mark-all-read': 'Mark all notifications as read',
  'enrollments promote': 'Promote students',
  'enrollments graduate': 'Graduate students',
  'timetable publish-section': 'Publish timetable',
  'staff-attendance day': 'Staff attendance',
}
/** Last parts of a path that are left out of the name, because only the request's body says what the action does. */
const SILENT_ACTIONS = ['transition', 'status']

/**
 * Returns the name that users see for a queued write, such as "New fee payment", "Delete student" or "Publish
 * announcement".
 */
export const nameOfWrite: NameOfWrite = ({ payload, module }) => {
  if (!isAdminApiPayload(payload)) return module
  const { method, path } = payload
  const pieces = path.replace(/\?.*/, '').split('/').slice(3)
  const isId: (piece: string) => boolean = isUuid
  const firstId = pieces.findIndex(isId)
  const places = firstId < 0 ? pieces : pieces.slice(0, firstId)
  const place = places.join(' ')
  const part = firstId < 0 ? undefined : pieces.slice(firstId).findLast((piece) => !isId(piece))
  const thing = THINGS[place] ?? places.map(singular).join(' ')
  if (method === 'DELETE') return `Delete ${part ? singular(part) : thing}`
  if (part === 'settings') return `${sentenceCase(thing)} settings`
  if (part?.endsWith('s') && !SILENT_ACTIONS.includes(part)) {
    return method === 'POST' ? `New ${singular(part)}` : sentenceCase(singular(part))
  }
  if (part && !SILENT_ACTIONS.includes(part)) return `${sentenceCase(part.replaceAll('-', ' '))} ${thing}`
  const isNew = method === 'POST' && firstId < 0 && (place in THINGS || place.endsWith('s'))
  return WHOLE_DEEDS[place] ?? (isNew ? `New ${thing}` : sentenceCase(thing))
}
