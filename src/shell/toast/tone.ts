export type ToastTone = 'success' | 'error' | 'info'

const BAD_NEWS = wholeWords(
  "fail|failed|error|could not|couldn't|unable|invalid|required|denied|forbidden|unauthorized|not found|out of date|" +
    'schema|migration|timeout|unavailable|rejected|conflict|exists|already|missing|blocked|unsupported',
)
const GOOD_NEWS = wholeWords(
  'saved|updated|created|deleted|added|removed|success|successful|approved|published|synced|detected|uploaded|sent|' +
    'copied|restored|resolved',
)

function wholeWords(alternatives: string) {
  return new RegExp(`\\b(?:${alternatives})\\b`, 'i')
}

/**
 * Returns the tone of a message, judged by its words. Bad news counts first: "Saved, but 2 rows failed" is an error.
 */
export function classifyToastTone(message: string): ToastTone {
  if (BAD_NEWS.test(message)) return 'error'
  return GOOD_NEWS.test(message) ? 'success' : 'info'
}
