import { expect, test, vi } from 'vitest'
import { ApiClientError, networkError } from '../../core/api/error.ts'
import { type BatchItem, runOneByOne } from './batch.ts'

const item = (id: string) => ({ student: { id }, document: null, status: 'pending', errorMessage: null }) as BatchItem
const refused = new ApiClientError({ status: 409, code: 'CONFLICT', message: 'Refused' })
const silence = networkError('No answer')

test.each([
  ['a refusal stops no other', [null, refused, refused, refused, null], ['', 'Refused', 'Refused', 'Refused', ''], 5],
  ['nor does a moment without network', [silence, null, silence, null], ['No answer', '', 'No answer', ''], 4],
  ['a dead line is not tried for each', [null, silence, silence, null, null], ['', ...Array(4).fill('No answer')], 3],
])('%s', async (_, failures, messages, requests) => {
  const step = vi.fn(async (each: BatchItem) => {
    const failure = failures[Number(each.student.id)]
    if (failure) throw failure
    return { ...each, status: 'published' } as const
  })
  const work = { failed: 'Failed', isLeft: () => false, onDone: () => {} }
  const done = await runOneByOne(
    failures.map((__, index) => item(String(index))),
    step,
    work,
  )
  expect(done.map(({ errorMessage }) => errorMessage ?? '')).toEqual(messages)
  expect(step).toHaveBeenCalledTimes(requests)
})
