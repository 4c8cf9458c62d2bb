import { toUtcDateKey } from '../../core/format/dates.ts'

const MAX_LENGTH = 48

/** Makes text safe for file names on all systems. */
function sanitizeFileNamePart(text: string): string {
  // Names in other scripts become "_" characters, but text without any letter or digit gets a readable name.
  if (!/[\p{L}\p{N}]/u.test(text)) return 'certificate'
  return text
    .trim()
    .replaceAll(/[^\w.-]+/g, '_')
    .slice(0, MAX_LENGTH)
}

interface Bearer {
  studentName: string
  admissionNumber?: string
}

export function certificateFileName(
  templateName: string,
  { studentName, admissionNumber }: Bearer,
  extension: 'pptx' | 'html',
  number?: string,
): string {
  const name = [number, studentName, admissionNumber].filter(Boolean).join('-')
  return `${sanitizeFileNamePart(templateName)}-${sanitizeFileNamePart(name)}.${extension}`
}

/** Makes file names unique. Shortened names may be equal, and files in a bundle would overwrite each other. */
export function distinctFileNames(names: readonly string[]): string[] {
  const taken = new Set<string>()
  return names.map((name) => {
    const end = name.lastIndexOf('.')
    let distinct = name
    // Windows takes "Asha" and "asha" for the same name.
    for (let copy = 2; taken.has(distinct.toLowerCase()); copy++) {
      distinct = `${name.slice(0, end)}-${copy}${name.slice(end)}`
    }
    taken.add(distinct.toLowerCase())
    return distinct
  })
}

export const bundleFileName = (templateName: string, extension: 'zip' | 'html') =>
  `certificates-${sanitizeFileNamePart(templateName)}-${toUtcDateKey()}.${extension}`
