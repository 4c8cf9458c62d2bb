/** Nobody reads more, and thousands of lines would hold up the page. */
const SHOWN_ERRORS = 200

/** One line for each problem, to be mended in the file. */
export function ImportErrors({ errors }: { errors: string[] }) {
  return (
    // Takes the focus, so that the keyboard scrolls it.
    <ul aria-label="Errors" tabIndex={0} className="tv-import__errors">
      {errors.slice(0, SHOWN_ERRORS).map((error, line) => (
        // Two lines may read alike, and the list never changes.
        <li key={line}>{error}</li>
      ))}
      {errors.length > SHOWN_ERRORS && <li>and {errors.length - SHOWN_ERRORS} more</li>}
    </ul>
  )
}
