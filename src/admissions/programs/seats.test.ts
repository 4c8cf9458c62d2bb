import { expect, test } from 'vitest'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { offeredSeats, seatsByClass } from './seats.ts'

const classOf = (label: string, ...sectionIds: string[]) =>
  ({ value: label, label, sections: sectionIds.map((sectionId) => ({ sectionId })) }) as ClassOption

const seated = (sectionId: string, count: number, status = 'active') =>
  Array.from({ length: count }, () => ({ sectionId, status }) as const) as never[]

test.each([
  ['no opening', 38, [], 2, false],
  ['an opening of many seats', 38, [['Grade 5', 'open', 10]], 2, true],
  ['an opening of one', 30, [['Class 5', 'open', 1]], 1, true],
  [
    'two openings',
    30,
    [
      ['Class 5', 'open', 1],
      ['class 5', 'open', 3],
    ],
    4,
    true,
  ],
  ['an opening without seats', 30, [['Class 5', 'open', 0]], 0, true],
  ['a closed opening', 38, [['Class 5', 'closed', 0]], 2, false],
  ['more students than seats', 45, [], 0, false],
] as const)('a class of 40 with %s', (_, students, openings, available, hasOpening) => {
  const [seats] = seatsByClass({
    classOptions: [classOf('Class 5', 'a', 'b')],
    sections: [
      { id: 'a', capacity: 25 },
      { id: 'b', capacity: 15 },
    ],
    enrollments: [...seated('a', students), ...seated('b', 5, 'transferred'), ...seated('elsewhere', 5)],
    offered: offeredSeats(
      openings.map(([name, status, seatsAvailable]) => ({ name, status, seatsAvailable })),
      [],
    ),
  })
  expect(seats).toMatchObject({ totalCapacity: 40, occupied: students, available, hasOpening })
})

test('a class without a capacity counts as having fifty seats', () => {
  const sections = [{ id: 'a', capacity: null }]
  const school = { classOptions: [classOf('Class 5', 'a')], sections, enrollments: [], offered: offeredSeats([], []) }
  expect(seatsByClass(school)).toMatchObject([{ totalCapacity: 50, available: 50, source: 'default' }])
})

test("the portal's own openings count where the service has none", () => {
  const openings = [{ name: 'Class 5', status: 'closed', seatsAvailable: 0 } as const]
  const ofPortal = [
    { name: 'Primary', grades: ['Grade 5', 'Grade 6'], seatsAvailable: 4.5 },
    { name: 'Class 6', grades: [], seatsAvailable: 2 },
    { name: 'Class 13', seatsAvailable: -3 },
  ]
  const classOptions = [classOf('Class 5', 'a'), classOf('Class 6', 'b')]
  const offered = offeredSeats(openings, ofPortal)
  expect(seatsByClass({ classOptions, sections: [], enrollments: [], offered })).toMatchObject([
    { classLabel: 'Class 5', available: 50, hasOpening: false },
    { classLabel: 'Class 6', available: 6, hasOpening: true },
    { classLabel: 'Class 13', totalCapacity: 50, available: 0, hasOpening: true },
  ])
})
