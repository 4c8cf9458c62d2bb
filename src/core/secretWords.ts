const SECRET_WORDS = ['token', 'password', 'otp', 'secret', 'refresh', 'signed-url']

/** Whether the answer to a request may contain a secret, which must not be stored on the device. */
export function namesSecret(question: string) {
  const text = question.toLowerCase()
  return SECRET_WORDS.some((word) => text.includes(word))
}
