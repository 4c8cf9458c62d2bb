import { stripClassLabelPrefix } from './sectionKeys.ts'

const SECTION_PREFIX = /^(section|sect|sec)[\s.:-]+(?=\S)/i

/** "Class 10 · Sec A", also for a section that is named "Section A". */
export function classSectionLabel(classLabel: string, section: string): string {
  return [classLabel, section && `Sec ${section.replace(SECTION_PREFIX, '')}`].filter(Boolean).join(' · ')
}

/** "Class 10-A". A class of several words takes the long form, because "MPC · 1st Year-A" reads like a kind of year. */
export function shortClassSectionLabel(classLabel: string, section: string): string {
  if (stripClassLabelPrefix(classLabel).includes(' ')) return classSectionLabel(classLabel, section)
  return [classLabel, section].filter(Boolean).join('-')
}

/** "Class 10::A" → "Class 10 · Sec A" */
export function sectionKeyLabel(key: string): string {
  const [classLabel = '', ...section] = key.split('::')
  return classSectionLabel(classLabel, section.join('::'))
}
