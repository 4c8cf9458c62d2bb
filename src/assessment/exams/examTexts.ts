export const EXAMS_TEXTS = {
  loading: 'Loading exams…',
  empty: 'No exams found for this institute.',
  needsInstitute: 'Select an institute to load exams.',
  forbidden: 'You do not have access to exams for this institute.',
  error: 'Failed to load exams.',
}
