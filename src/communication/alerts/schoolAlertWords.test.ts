import { expect, test } from 'vitest'
import { schoolAlertCategoryLabel } from './schoolAlertWords.ts'

test('a category that nobody here knows is shown as the service sends it', () => {
  expect(['remark', 'drill'].map(schoolAlertCategoryLabel)).toEqual(['Remark', 'drill'])
})
