export type ComposeMode = 'direct' | 'group'

const NEEDED = {
  direct: { fields: ['counterpartUserId', 'body'], message: 'Choose a recipient and write a message' },
  group: { fields: ['classLabel', 'sectionLabel', 'body'], message: 'Enter class, section, and message body' },
} as const

/** One message for all missing fields, shown at the first of them. */
export function composeErrors(mode: ComposeMode, values: Record<string, string>) {
  const { fields, message } = NEEDED[mode]
  const missing = fields.find((name) => !values[name]?.trim())
  return missing ? { [missing]: message } : {}
}
