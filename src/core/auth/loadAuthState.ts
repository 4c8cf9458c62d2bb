import { networkError } from '../api/error.ts'

/** The ways in and out. A visitor's first page does without them. */
export const loadAuthState = () =>
  import('./authState.ts').catch(() => {
    // The browser's own words are an address and no help.
    throw networkError('Network request failed')
  })
