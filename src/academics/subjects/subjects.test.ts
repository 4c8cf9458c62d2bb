import { expect, test } from 'vitest'
import type { SubjectListItem } from '../../data/academics/subjects.ts'
import { freeSubjectOptions, nextSubject, withNewName } from './subjectForm.ts'
import { formatSubjectGrades } from './subjectGrades.ts'

test.each<[string[], string]>([
  [
    ['NURSERY', 'LKG', 'CLASS-1', 'CLASS-2', 'CLASS-3', 'CLASS-9', 'CLASS-10'],
    'Nursery, LKG, Class 1 to 3, Class 9, Class 10',
  ],
  [['Grade 10', 'Grade 9', 'Nursery'], 'G10, G9, Nursery'],
  [[], '—'],
])('classes %j read "%s"', (codes, text) => {
  expect(formatSubjectGrades(codes)).toBe(text)
})

const subject = (name: string, code: string) => ({ name, code }) as SubjectListItem

test('a new subject starts as the first usual one that the institute lacks, and its code follows the name', () => {
  const known = [subject('mathematics', 'M1'), subject('Applied Physics', 'phy 201')]
  const options = freeSubjectOptions(known)
  const next = nextSubject(options, known)!
  expect(next).toMatchObject({ name: 'Chemistry', code: 'CHEM 220' })
  // Choosing another subject's name must not keep the old code.
  const hindi = withNewName(next, 'Hindi', options)
  expect(hindi).toEqual({ name: 'Hindi', code: '' })
  expect(withNewName(hindi, 'Biology', options).code).toBe('BIO 110')
  expect(withNewName({ name: 'Hindi', code: 'HIN 1' }, 'Biology', options).code).toBe('HIN 1')
})
