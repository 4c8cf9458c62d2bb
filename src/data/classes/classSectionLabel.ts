import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { stripClassLabelPrefix } from './classNames.ts'

/**
 * Returns "Class 10-A". For a class name of several words, returns "MPC · 1st Year · Sec A", because "MPC · 1st Year-A"
 * reads like a kind of year.
 */
export function shortClassSectionLabel(classLabel: string, section: string): string {
  if (stripClassLabelPrefix(classLabel).includes(' ')) return classSectionLabel(classLabel, section)
  return [classLabel, section].filter(Boolean).join('-')
}

/** "Class 10::A" → "Class 10 · Sec A" */
export function sectionKeyLabel(key: string): string {
  const [classLabel = '', ...section] = key.split('::')
  return classSectionLabel(classLabel, section.join('::'))
}
