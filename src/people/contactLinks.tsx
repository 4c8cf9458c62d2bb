/** A link that calls the number. Falsy for a blank number, so that a list of facts shows its dash. */
export const phoneLink = (phone: string | null) =>
  phone?.trim() && (
    <a href={`tel:${phone.trim()}`} className="tv-link tv-number">
      {phone.trim()}
    </a>
  )

/** A link that writes to the email address. Falsy for a blank address. */
export const emailLink = (email: string | null) =>
  email?.trim() && (
    <a href={`mailto:${email.trim()}`} className="tv-link">
      {email.trim()}
    </a>
  )
