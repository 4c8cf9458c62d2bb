/*
 * Sends the two homework changes, expiring and deleting, to the admin API.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { HomeworkDto } from '../data/homework.ts'

/**
 * Both writes build their path here, so no id skips the check. They are async, so an error thrown
 * here reaches the caller as a rejected promise.
 */
const homeworkPath = (homeworkId: Uuid) => `/api/v1/homework/${requireUuid(homeworkId, 'homework_id')}`

export async function expireHomework(homeworkId: Uuid, client = getAdminApiClient()) {
  return client.post<HomeworkDto>(`${homeworkPath(homeworkId)}/expire`, undefined, {
    expectedFields: { status: 'expired' },
  })
}

export async function deleteHomework(homeworkId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.delete(homeworkPath(homeworkId))
}
