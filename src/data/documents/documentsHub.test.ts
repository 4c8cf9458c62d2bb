import { expect, test } from 'vitest'
import { openSchool } from '../testing.ts'
import { loadDocumentsHub } from './documentsHub.ts'

test('the hub counts what the lists hold, and shows the newest documents first', async () => {
  const school = await openSchool()
  const { kpis, recentGenerated, categories } = await loadDocumentsHub(school.instituteId)
  expect(kpis).toEqual({
    activeTemplates: 5,
    draftTemplates: 1,
    totalGenerated: 16,
    publishedCount: 12,
    inReviewCount: 2,
    rejectedCount: 1,
  })
  expect(recentGenerated.map(({ workflowState }) => workflowState)).toEqual([
    'draft',
    'teacher_review',
    'admin_review',
    'rejected',
    ...Array.from({ length: 4 }, () => 'published'),
  ])
  expect(recentGenerated[3]?.workflowHistory.at(-1)).toMatchObject({ actor: 'Admin', comment: expect.any(String) })
  expect(categories).toContainEqual({ category: 'official', templateCount: 3, activeCount: 2, types: ['document'] })
  expect(categories.map(({ category }) => category)).toContain('uncategorized')
})
