const SECTION_PREFIX = /^(section|sect|sec)[\s.:-]+(?=\S)/i

/** "Class 10 · Sec A", also for a section that is named "Section A". */
export function classSectionLabel(classLabel: string, section: string): string {
  return [classLabel, section && `Sec ${section.replace(SECTION_PREFIX, '')}`].filter(Boolean).join(' · ')
}
