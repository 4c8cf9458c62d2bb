/** A number to call. Nothing where there is none, so that a list of facts shows its dash. */
export const phoneLink = (phone: string | null) =>
  phone?.trim() && (
    <a href={`tel:${phone.trim()}`} className="tv-link tv-number">
      {phone.trim()}
    </a>
  )

/** An address to write to, or nothing. */
export const emailLink = (email: string | null) =>
  email?.trim() && (
    <a href={`mailto:${email.trim()}`} className="tv-link">
      {email.trim()}
    </a>
  )
