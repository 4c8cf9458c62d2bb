import { listTexts } from '../../shell/kit/lists/listStateText.ts'

export const TEMPLATE_TEXTS = {
  ...listTexts('certificate templates'),
  needsInstitute: 'Select an institute to load certificate templates.',
  forbidden: 'You do not have access to certificate templates for this institute.',
  error: 'Failed to load certificate templates.',
}

export const ISSUED_TEXTS = {
  ...listTexts('issued certificates'),
  needsInstitute: 'Select an institute to load issued certificates.',
  forbidden: 'You do not have access to issued certificates for this institute.',
  error: 'Failed to load issued certificates.',
}
