import { wireName } from './api/changes.ts'

const SECRET_WORDS = ['token', 'password', 'otp', 'secret', 'refresh', 'signed-url']

/** Whether the answer to a request may contain a secret, which must not be stored on the device. */
export function namesSecret(question: string) {
  const text = question.toLowerCase()
  return SECRET_WORDS.some((word) => text.includes(word))
}

/**
 * Fields whose names end in one of these words are never stored on the device: a form's draft loses their text, and a
 * change that contains them is not queued. So give a field that holds no secret another name.
 */
const SECRET_FIELD = /(^|_)(password|pin|otp|grant)$/

/** Whether a field of a form or request, such as `appAccountPin` or `app_account_pin`, holds a secret. */
export const isSecretField = (name: string) => SECRET_FIELD.test(wireName(name))

/** Replacer for `JSON.stringify` that leaves out secrets, which must not be stored on the device. */
export const withoutSecrets = (name: string, value: unknown) =>
  typeof value === 'string' && isSecretField(name) ? undefined : value
