const PERSONAL_KEY =
  /^(email|phone|mobile|password|token|name|student|child|address|dob|ssn|aadhaar|institute|school|parent|guardian)/i
const EMAIL = /[a-z\d._%+-]+@[a-z\d.-]+\.[a-z]{2,}/gi
const WEB_TOKEN = /eyJ[\w-]+\.[\w-]+\.[\w-]+/g
const BEARER_TOKEN = /Bearer\s+[\w.~+/=-]+/gi
const PHONE_LIKE = /\+?\d[\d\s().-]{7,}\d/g
const IDENTIFIER = /\b[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}\b/gi

const CRASH_MESSAGE_MAX_LENGTH = 500

export type AnalyticsParams = Record<string, unknown>

/** Removes parameters that could identify a person. */
export function sanitizeAnalyticsParams(params: AnalyticsParams | undefined): AnalyticsParams | undefined {
  if (!params) return undefined
  return Object.fromEntries(
    Object.entries(params).filter(([key, value]) => !PERSONAL_KEY.test(key) && !isPersonalText(value)),
  )
}

function isPersonalText(value: unknown): boolean {
  if (typeof value !== 'string') return false
  if (value.includes('@') || /^\+?\d{8,}$/.test(value.replace(/\s/g, ''))) return true
  return [WEB_TOKEN, BEARER_TOKEN, IDENTIFIER].some((pattern) => value.search(pattern) >= 0)
}

export function scrubCrashMessage(text: string): string {
  return [EMAIL, WEB_TOKEN, BEARER_TOKEN, PHONE_LIKE, IDENTIFIER].reduce(
    (scrubbed, pattern) => scrubbed.replace(pattern, '[redacted]'),
    text.slice(0, CRASH_MESSAGE_MAX_LENGTH),
  )
}
