/*
 * Shows five star buttons and reports the clicked number to the parent, which holds the rating.
 * The only state here is the preview under the mouse. It affects which stars look filled, while
 * the pressed button and the wording follow the chosen rating.
 */
import { Star } from 'lucide-react'
import { useState } from 'react'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'

/**
 * There is no entry for 0, so an unrated field falls back to "Tap to rate".
 */
const FEEDBACK_RATING_LABELS: Record<number, string> = {
  1: 'Poor',
  2: 'Fair',
  3: 'Good',
  4: 'Very good',
  5: 'Excellent',
}

interface StarRatingProps {
  /** 0: not rated yet. */
  value: number
  onChange: (stars: number) => void
  error?: string | false | null
}

export function StarRating({ value, onChange, error }: StarRatingProps) {
  /** The number of stars to fill while the mouse is over them; 0 if it is elsewhere. */
  const [preview, setPreview] = useState(0)
  // With a rating of 2 and the mouse over the fourth star, four stars are filled. When the mouse
  // leaves, the preview returns to 0 and two are filled again.
  const filled = preview || value
  // Only a mouse sets the preview, because touch has no real hovering.
  return (
    <FieldGroup label="Rating" error={error}>
      <div className="tv-stars">
        {[1, 2, 3, 4, 5].map((stars) => (
          <button
            key={stars}
            type="button"
            aria-label={`${stars} star${stars > 1 ? 's' : ''}`}
            aria-pressed={stars === value}
            className={`tv-stars__star ${stars <= filled ? 'tv-stars__star--filled' : ''}`}
            onClick={() => onChange(stars)}
            onPointerEnter={({ pointerType }) => pointerType === 'mouse' && setPreview(stars)}
            onPointerLeave={() => setPreview(0)}
          >
            <Star aria-hidden="true" />
          </button>
        ))}
        <span role="status" className="tv-muted tv-text-small">
          {FEEDBACK_RATING_LABELS[value] ?? 'Tap to rate'}
        </span>
      </div>
    </FieldGroup>
  )
}
