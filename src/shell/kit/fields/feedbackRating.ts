/** Word of a star count. Without a star the feedback form invites to tap one. */
export const FEEDBACK_RATING_LABELS: Record<number, string> = {
  0: '',
  1: 'Poor',
  2: 'Fair',
  3: 'Good',
  4: 'Very good',
  5: 'Excellent',
}
