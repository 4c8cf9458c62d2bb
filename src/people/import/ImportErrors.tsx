/** The most errors shown, because thousands of lines would slow down the page. */
const SHOWN_ERRORS = 200

interface ImportErrorsProps {
  label?: string
  errors: string[]
}

/** One line for each problem that the user has to correct or check in the file. */
export function ImportErrors({ label = 'Errors', errors }: ImportErrorsProps) {
  return (
    // Focusable, so that the keyboard can scroll the list.
    <ul aria-label={label} tabIndex={0} className="tv-import__errors">
      {errors.slice(0, SHOWN_ERRORS).map((error, line) => (
        // Two errors may have the same text, so use the index as the key. The list never changes.
        <li key={line}>{error}</li>
      ))}
      {errors.length > SHOWN_ERRORS && <li>and {errors.length - SHOWN_ERRORS} more</li>}
    </ul>
  )
}
