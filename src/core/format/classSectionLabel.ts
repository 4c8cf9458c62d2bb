/** "Section A" → "A", "sec. b" → "b" */
export const withoutSectionPrefix = (section: string) => section.replace(/^(section|sect|sec)[\s.:-]+(?=\S)/i, '')

/** "Class 10 · Sec A", also for a section that is named "Section A". */
export function classSectionLabel(classLabel: string, section: string): string {
  return [classLabel, section && `Sec ${withoutSectionPrefix(section)}`].filter(Boolean).join(' · ')
}
