/**
 * Holds the messages for attendance registers: none found, no institute selected, access refused
 * and loading failed.
 */
export const REGISTER_TEXTS = {
  empty: 'No attendance registers found.',
  needsInstitute: 'Select an institute to load attendance.',
  forbidden: 'You do not have access to attendance for this institute.',
  error: 'Failed to load attendance.',
}
