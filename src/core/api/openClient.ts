import { isDeviceOnline } from '../online.ts'
import { readApiBaseUrl } from '../settings.ts'
import { exchange, jsonCall, readAnswer, resolveUrl, usualTimeoutMs } from './exchange.ts'

/** Sends a request that needs no sign-in. It has no token and is never queued. */
export async function requestWithoutSignIn<Answer>(path: string, body?: object): Promise<Answer> {
  return exchange(resolveUrl(readApiBaseUrl(), path), {
    ...jsonCall(body),
    method: body ? 'POST' : 'GET',
    timeoutMs: usualTimeoutMs(isDeviceOnline()),
    read: async (response) => (await readAnswer(response)) as Answer,
  })
}
