import { beforeEach, expect, test, vi } from 'vitest'
import { writeJson } from '../../core/storage/storage.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import {
  CERTIFICATE_TEMPLATES_CHANGED_EVENT,
  CERTIFICATE_TEMPLATES_KEY,
  certificateCatalogue,
  issuableTemplates,
  prepareCertificateCatalogue,
} from './catalogue.ts'

const storage = new FakeStorage()
beforeEach(() => {
  storage.capacity = Number.POSITIVE_INFINITY
  storage.removeItem(CERTIFICATE_TEMPLATES_KEY)
  vi.stubGlobal('localStorage', storage)
})

test('of each design the newest published version can be issued', () => {
  const templates = [
    { id: 'a1', familyId: 'a', version: 1, status: 'published' },
    { id: 'b1', version: 1, status: 'active' },
    { id: 'a2', familyId: 'a', version: 2, status: 'published' },
    { id: 'a2-again', familyId: 'a', version: 2, status: 'published' },
    { id: 'a3', familyId: 'a', version: 3, status: 'in review' },
    { id: 'c1', familyId: 'c', version: 1, status: 'archived' },
  ]
  writeJson(CERTIFICATE_TEMPLATES_KEY, { templates, categories: [], note: 'of the console' })
  const stored = storage.getItem(CERTIFICATE_TEMPLATES_KEY)
  prepareCertificateCatalogue()
  expect(issuableTemplates(certificateCatalogue.load()).map(({ id }) => id)).toEqual(['a2', 'b1'])
  expect(certificateCatalogue.load().categories).toHaveLength(3)
  expect(storage.getItem(CERTIFICATE_TEMPLATES_KEY)).toBe(stored)
})

test.each([
  ['with room for it', Number.POSITIVE_INFINITY, 3],
  ['with none', 0, 3],
])('the first visit prepares the catalogue once, on a device %s', (_, capacity, categories) => {
  const page = new EventTarget()
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  vi.stubGlobal('dispatchEvent', page.dispatchEvent.bind(page))
  const heard = vi.fn()
  page.addEventListener(CERTIFICATE_TEMPLATES_CHANGED_EVENT, heard)
  const leave = certificateCatalogue.subscribe(() => certificateCatalogue.load())
  storage.capacity = capacity
  prepareCertificateCatalogue()
  expect(heard).toHaveBeenCalledOnce()
  expect(certificateCatalogue.load().categories).toHaveLength(categories)
  leave()
})
