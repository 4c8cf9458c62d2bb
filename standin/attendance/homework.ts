/*
 * Serves the homework routes, which read and change `call.world.homework`. The routes that return
 * homework pass it through `answer` first.
 */
import type { Api } from '../kit/api.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import { without } from '../kit/without.ts'
import type { Homework } from '../world.ts'

/**
 * Leaves `createdAt` out of what clients receive, while the stored record keeps it.
 */
const answer = (homework: Homework) => without(homework, 'createdAt')

/** The API can list, expire and delete homework. Teachers create and publish it in their portal. */
export function homework(api: Api) {
  api.get('/homework', (call) => {
    // Both limits are inclusive, and a missing one leaves that side open.
    const [from, to] = [call.query('due_from'), call.query('due_to')]
    const found = call
      .records(call.world.homework, 'academicYearId', 'sectionId', 'subjectId', 'teacherId', 'status', 'kind')
      .filter(({ dueDate }) => (!from || dueDate >= from) && (!to || dueDate <= to))
    return newestFirst(found, ({ updatedAt }) => updatedAt).map(answer)
  })
  api.get('/homework/:id', (call) => answer(call.record(call.world.homework)))

  api.post('/homework/:id/expire', (call) => {
    const found = call.record(call.world.homework)
    if (found.status === 'draft') throw conflict('This homework is a draft and cannot expire.')
    // Homework that has already expired is returned as it is, so repeating the request succeeds
    // without another write.
    return answer(found.status === 'expired' ? found : call.world.homework.change(found.id, { status: 'expired' }))
  })

  api.delete('/homework/:id', (call) => {
    const found = call.recordToDelete(call.world.homework)
    if (found) call.world.homework.delete(found.id)
  })
}
