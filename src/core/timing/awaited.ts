let underway = 0

/**
 * Counts work that the user may be waiting for, such as a page's code or an answer of the service, so that idle tasks
 * can wait for it.
 */
export async function awaited<Result>(work: Promise<Result>): Promise<Result> {
  underway++
  try {
    return await work
  } finally {
    underway--
  }
}

export const isAnythingAwaited = () => underway > 0
