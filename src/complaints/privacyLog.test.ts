import { expect, test } from 'vitest'
import { privacyLog } from './privacyLog.ts'

test('the privacy log quotes texts and disables formulas', () => {
  const complaint = (title: string) => ({
    id: '7',
    title,
    from: 'Diya Rao',
    role: 'general',
    destination: 'principal_admin' as const,
    priority: 'Low' as const,
    status: 'pending' as const,
    createdAt: '2026-06-12T05:00:00Z',
  })
  expect(privacyLog([complaint('Bus, "late"\nagain'), complaint('=1+1'), complaint('Bus = late')])).toBe(
    `id,title,from,role,destination,priority,status,time
"7","Bus, ""late""
again","Diya Rao","general","principal_admin","Low","pending","12 Jun 2026"
"7","'=1+1","Diya Rao","general","principal_admin","Low","pending","12 Jun 2026"
"7","Bus = late","Diya Rao","general","principal_admin","Low","pending","12 Jun 2026"`,
  )
  expect(privacyLog([])).toBe('id,title,from,role,destination,priority,status,time')
})
