import { networkError } from '../api/error.ts'

/** Loads the code for sign-in and sign-out, which a visitor's first page does not need. */
export const loadAuthState = () =>
  import('./authState.ts').catch(() => {
    // Replace the browser's error message, which is only the URL of the file that could not be loaded.
    throw networkError('Network request failed')
  })
