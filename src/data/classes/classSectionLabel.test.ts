/*
 * Runs one table of class and section pairs through both label functions, the long form from core
 * and the short form from this folder, so each row shows where the two agree and where they
 * differ.
 */
import { expect, test } from 'vitest'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { shortClassSectionLabel } from './classSectionLabel.ts'

test.each([
  ['Class 10', 'A', 'Class 10 · Sec A', 'Class 10-A'],
  ['Class 5', 'ROSE', 'Class 5 · Sec ROSE', 'Class 5-ROSE'],
  ['Class 5', 'Section A', 'Class 5 · Sec A', 'Class 5-Section A'],
  ['MPC · 1st Year', 'A', 'MPC · 1st Year · Sec A', 'MPC · 1st Year · Sec A'],
  ['Class 10', '', 'Class 10', 'Class 10'],
  ['', 'A', 'Sec A', 'A'],
  ['', '', '', ''],
])('"%s" and "%s" read "%s", in short "%s"', (classLabel, section, label, short) => {
  expect(classSectionLabel(classLabel, section)).toBe(label)
  expect(shortClassSectionLabel(classLabel, section)).toBe(short)
})
