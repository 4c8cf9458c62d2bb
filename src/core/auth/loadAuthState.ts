import { networkError } from '../api/error.ts'

/** Loads the code for sign-in and sign-out, which a visitor's first page does not need. */
export const loadAuthState = () =>
  import('./authState.ts').catch(() => {
    // The browser's own message is only a URL.
    throw networkError('Network request failed')
  })
