import { isDeviceOnline } from '../online.ts'
import { readApiBaseUrl } from '../settings.ts'
import {
  exchange,
  jsonCall,
  OFFLINE_REQUEST_TIMEOUT_MS,
  REQUEST_TIMEOUT_MS,
  readAnswer,
  resolveUrl,
} from './exchange.ts'

/** Asks what needs no sign-in. It knows no session, and nothing that it sends is ever kept. */
export async function askOpenly<Answer>(path: string, body?: object): Promise<Answer> {
  return exchange(resolveUrl(readApiBaseUrl(), path), {
    ...jsonCall(body),
    method: body ? 'POST' : 'GET',
    timeoutMs: isDeviceOnline() ? REQUEST_TIMEOUT_MS : OFFLINE_REQUEST_TIMEOUT_MS,
    read: async (response) => (await readAnswer(response)) as Answer,
  })
}
