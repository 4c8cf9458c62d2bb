const SECRET_WORDS = ['token', 'password', 'otp', 'secret', 'refresh', 'signed-url']

/** Whether the answer to a question may hold a secret, which no device keeps. */
export function namesSecret(question: string) {
  const text = question.toLowerCase()
  return SECRET_WORDS.some((word) => text.includes(word))
}
