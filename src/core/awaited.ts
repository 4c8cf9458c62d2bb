let underway = 0

/** Something for which somebody may be waiting is on its way: a page's file, or an answer of the service. */
export async function awaited<Result>(work: Promise<Result>): Promise<Result> {
  underway++
  try {
    return await work
  } finally {
    underway--
  }
}

export const isAnythingAwaited = () => underway > 0
