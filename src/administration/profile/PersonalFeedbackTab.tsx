/*
 * Shows the feedback card with wording for the user's personal feedback.
 */
import { FeedbackTabCard } from '../feedback/FeedbackTabCard.tsx'

export function PersonalFeedbackTab() {
  return <FeedbackTabCard title="Feedback" hint="Your personal product feedback to Tavrin" />
}
