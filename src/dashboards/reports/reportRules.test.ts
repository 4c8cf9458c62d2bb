import { expect, test } from 'vitest'
import { toUtcDateKey } from '../../core/format/dates.ts'
import type { ReportCatalogItem, ReportJob } from '../../data/dashboards/reports.ts'
import {
  defaultExportRange,
  filterReportsByCategory,
  filterReportsByModule,
  latestJobByReport,
  reportModules,
} from './reportRules.ts'

const report = (id: string, module: string): ReportCatalogItem => ({ id, name: id, module, generationSupported: true })
const CATALOG = [
  report('students', 'Students'),
  report('marks', 'Assessment'),
  report('marks-by-class', 'Marks'),
  report('audit', 'Audit'),
]

test.each([
  ['all', 'all', ['students', 'marks', 'marks-by-class', 'audit']],
  ['exams', 'all', ['marks', 'marks-by-class']],
  ['exams', 'Marks', ['marks-by-class']],
  ['unheard-of', 'Audit', ['audit']],
])('the category "%s" with the module "%s"', (category, module, ids) => {
  const shown = filterReportsByModule(filterReportsByCategory(CATALOG, category), module)
  expect(shown.map(({ id }) => id)).toEqual(ids)
})

test('each module is offered once', () => {
  expect(reportModules([...CATALOG, ...CATALOG])).toEqual(['Assessment', 'Audit', 'Marks', 'Students'])
})

test('the newest job decides, in whatever order they come', () => {
  const job = (id: string, createdAt: string) => ({ id, reportId: 'marks', createdAt }) as ReportJob
  const [old, recent] = [job('old', '2026-06-05T10:00:00Z'), job('recent', '2026-06-05T16:00:00+05:30')]
  expect(latestJobByReport([old, recent]).get('marks')).toBe(recent)
  expect(latestJobByReport([recent, old]).get('marks')).toBe(recent)
})

test('the default export range is the UTC month, whatever the time zone', () => {
  // This moment is already in July in India.
  const range = defaultExportRange(toUtcDateKey(new Date('2026-06-30T20:00:00Z')))
  expect(range).toEqual({ fromDate: '2026-06-01', toDate: '2026-06-30' })
})
