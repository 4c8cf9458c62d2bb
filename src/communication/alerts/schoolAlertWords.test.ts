import { expect, test } from 'vitest'
import { schoolAlertCategoryLabel } from './schoolAlertWords.ts'

test('an unknown category is shown as the service sends it', () => {
  expect(['remark', 'drill'].map(schoolAlertCategoryLabel)).toEqual(['Remark', 'drill'])
})
