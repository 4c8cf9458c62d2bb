/*
 * Lists the stored versions of the attendance rules and saves a posted body as a further version,
 * together with the time and the caller.
 */
import type { Api } from '../kit/api.ts'
import { clearable, day, list, oneOf, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { now } from '../kit/time.ts'

const codes = orElse(clearable(list(text())), [])

/**
 * Versions of the attendance rules are only added, never changed, so that past days keep the rules under which they
 * were recorded.
 */
export function attendanceConfig(api: Api) {
  // Several versions may start on the same day. The sort key begins with the start day, so
  // `createdAt` decides only between those, and the later one comes first.
  api.get('/attendance/config', (call) =>
    newestFirst(
      call.records(call.world.attendanceConfigs),
      ({ effectiveFrom, createdAt }) => effectiveFrom + createdAt,
    ),
  )

  api.post('/attendance/config', (call) => {
    const instituteId = call.bodyInstitute()
    const version = call.body({
      effectiveFrom: day,
      method: oneOf('daily', 'morning_first_period', 'morning_afternoon', 'period_wise'),
      owner: oneOf('class_teacher', 'current_period_teacher', 'attendance_incharge'),
      scope: oneOf('institute', 'class', 'section'),
      classCodes: codes,
      sectionCodes: codes,
    })
    const made = { createdAt: now(), createdByUserProfileId: call.caller.id }
    // The id is new on each call, so posting the same body twice adds two versions.
    return call.world.attendanceConfigs.save({ id: newId(), instituteId, ...version, ...made })
  })
}
