import { expect, test } from 'vitest'
import { today } from '../../standin/kit/time.ts'
import type { AdminQueryRoot } from '../core/query/keys.ts'
import { invalidateAdminCache } from '../core/query/memoryCache.ts'
import { showsChanges } from '../core/query/modules.ts'
import type { AdminPages } from '../core/query/useAdminPages.ts'
import type { AdminQuery } from '../core/query/useAdminQuery.ts'
import { openSchool } from './testing.ts'

type MakeQuery = (instituteId: string, about: string) => AdminQuery<unknown> | AdminPages<unknown>

const FILES = import.meta.glob<Record<string, MakeQuery>>(['./*.ts', '!./*.test.ts'], { eager: true })

/** The records that several modules show, and what a write of them says that it has changed. */
const CHANGES: Record<string, AdminQueryRoot> = {
  'academic-years': 'academic-years',
  classes: 'classes',
  sections: 'classes',
  subjects: 'subjects',
  timetable: 'timetable',
  'timetable/assignments': 'teachers',
  students: 'students',
  teachers: 'teachers',
  parents: 'parents',
  enrollments: 'enrollments',
  exams: 'exams',
  'leave/requests': 'leave',
}

test('every query is read again after a change of whatever it asks for', async () => {
  const school = await openSchool()
  const ids: Record<string, string> = {
    classSectionQuery: school.idOf('sections'),
    marksSheetQuery: school.idOf('marksEntries'),
    parentQuery: school.idOf('parents'),
  }
  const shown: string[] = []
  const forgotten: string[] = []
  for (const [name, makeQuery] of Object.values(FILES).flatMap((file) => Object.entries(file))) {
    if (!/^(?!use|live).*(Query|Pages)$/.test(name)) continue
    const query = makeQuery(school.instituteId, ids[name] ?? today())
    if (query.enabled === false) continue
    invalidateAdminCache('')
    school.requests.length = 0
    await ('readPage' in query ? query.readPage(null) : query.queryFn?.())
    const changes = school.requests.flatMap((request) => CHANGES[request.slice(1).split('?')[0]!] ?? [])
    for (const change of changes) {
      const isKnown = showsChanges(query.queryKey, [change])
      ;(isKnown ? shown : forgotten).push(`${name} shows ${change}`)
    }
  }
  expect(forgotten).toEqual([])
  expect(shown).toContain('marksSheetQuery shows exams')
})
