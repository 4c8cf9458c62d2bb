import type { Api } from '../kit/api.ts'
import { newestFirst } from '../kit/lists.ts'

/** The API can only list diary entries, because teachers write them in their portal. */
export function diary(api: Api) {
  api.get('/diary', (call) => {
    const [submitted, from, to] = [call.query('submitted'), call.query('date_from'), call.query('date_to')]
    const found = call
      .records(call.world.diaryEntries, 'teacherId', 'academicYearId', 'scope', 'diaryDate')
      .filter(({ submittedAt }) => !submitted || String(submittedAt !== null) === submitted)
      .filter(({ diaryDate }) => (!from || diaryDate >= from) && (!to || diaryDate <= to))
    return newestFirst(found, ({ diaryDate }) => diaryDate)
  })
}
