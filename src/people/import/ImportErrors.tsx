/** Nobody reads more, and thousands of lines would hold up the page. */
const SHOWN_ERRORS = 200

/** One line for each problem, to be mended in the file. */
export function ImportErrors({ errors }: { errors: string[] }) {
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- the keyboard scrolls it
    <ul aria-label="Errors" tabIndex={0} className="tv-import__errors">
      {errors.slice(0, SHOWN_ERRORS).map((error, line) => (
        // oxlint-disable-next-line react/no-array-index-key -- the list never changes, and namesakes are alike
        <li key={line}>{error}</li>
      ))}
      {errors.length > SHOWN_ERRORS && <li>and {errors.length - SHOWN_ERRORS} more</li>}
    </ul>
  )
}
