import { createApiClient } from '../api/client.ts'

/** A REST client that records writes instead of sending them: method, path below "/api/v1" and body. */
export function recordingClient() {
  const sent: unknown[][] = []
  const client = createApiClient({
    getBaseUrl: () => 'https://service.example',
    getAccessToken: () => Promise.resolve('token'),
    isOnline: () => true,
    fetchImpl: (input, init) => {
      const body: unknown = typeof init?.body === 'string' ? JSON.parse(init.body) : null
      const { url } = new Request(input)
      if (init?.method !== 'GET') sent.push([init?.method, url.replace('https://service.example/api/v1', ''), body])
      return Promise.resolve(Response.json({ data: {} }))
    },
  })
  return { sent, client }
}
