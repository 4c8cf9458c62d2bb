import { afterEach, beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { bindRegisteredInstituteTenant } from '../../core/tenant/registeredTenant.ts'
import { INSTITUTE_PROFILE_MESSAGE_TYPE, setAdmissionsPortalWindow, shareInstituteProfile } from './profileSharing.ts'
import { useDemoProfile } from './useDemoProfile.ts'

const OVERRIDES = 'tavrin_institute_profile_overrides'
const SHARED = 'tavrin.shared.instituteProfile.v1'

function Page() {
  const { instituteProfile, instituteSummary, profile } = useDemoProfile()
  return (
    <>
      <h1>{instituteProfile.name}</h1>
      <p>
        {profile.admin.headerSubtitle}, {instituteSummary.students} students
      </p>
    </>
  )
}

function postProfile(name: string, origin: string, admissionsInstituteId = 'ins-test1school') {
  const data = { type: INSTITUTE_PROFILE_MESSAGE_TYPE, admissionsInstituteId, profile: { name, customFields: 'none' } }
  window.dispatchEvent(new MessageEvent('message', { data, origin, source: window }))
}

let stopSharing: () => void

beforeEach(() => {
  localStorage.clear()
  stopSharing = shareInstituteProfile()
})
afterEach(() => {
  stopSharing()
  setAdmissionsPortalWindow(null)
})

test('only the admissions portal can change the shared profile', async () => {
  setAdmissionsPortalWindow(window)
  const screen = await render(<Page />)
  const title = screen.getByRole('heading')
  await expect.element(title).toHaveTextContent('Tavrin Demo School')
  expect(localStorage.getItem(SHARED)).toContain('Tavrin Demo School')

  postProfile('Planted', 'https://elsewhere.example')
  postProfile('Of another institute', location.origin, 'ins-other')
  expect(localStorage.getItem(OVERRIDES)).toBeNull()

  postProfile('Changed in the portal', `${location.protocol}//${location.hostname}:5177`)
  await expect.element(title).toHaveTextContent('Changed in the portal')
  expect(localStorage.getItem(SHARED)).toContain('Changed in the portal')
})

test('an approved institute takes over at once', async () => {
  const screen = await render(<Page />)
  bindRegisteredInstituteTenant({
    instituteId: '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30',
    instituteName: 'Green Valley',
  })
  await expect.element(screen.getByRole('heading')).toHaveTextContent('Green Valley')
  await expect.element(screen.getByText('Registered institute · Fresh start, 0 students')).toBeVisible()
})
