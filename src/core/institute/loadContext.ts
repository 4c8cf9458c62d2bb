import { ApiClientError } from '../api/error.ts'
import { fetchAdminMe } from '../auth/me.ts'
import {
  type ActiveInstituteReason,
  activeMembershipInstituteIds,
  INSTITUTE_REFUSED,
  type InstituteMembership,
  readActiveInstituteId,
  resolveActiveInstitute,
  storeSelectedInstituteId,
  withoutNotifying,
} from './activeInstitute.ts'
import { getInstitute, type InstituteDto, listInstitutes } from './records.ts'

export type InstituteContextStatus = 'loading' | 'ready' | 'empty' | 'needs_selection' | 'forbidden' | 'error'

export interface InstituteContextState {
  mode: 'api'
  status: InstituteContextStatus
  /** The institutes that the user may open. */
  institutes: InstituteDto[]
  /** Null while only the id is known: at the start and offline. */
  activeInstitute: InstituteDto | null
  activeInstituteId: string | null
  reason: ActiveInstituteReason | null
  memberships: InstituteMembership[]
  errorMessage: string | null
  isPlatformOperator: boolean
}

const UNKNOWN: InstituteContextState = {
  mode: 'api',
  status: 'loading',
  institutes: [],
  activeInstitute: null,
  activeInstituteId: null,
  reason: null,
  memberships: [],
  errorMessage: null,
  isPlatformOperator: false,
}

/**
 * The state before the institutes are loaded. If the device has stored the active institute, the pages start at once,
 * and the list of institutes follows.
 */
export function initialInstituteContextState(storedId: string | null = readActiveInstituteId()): InstituteContextState {
  return storedId ? { ...UNKNOWN, status: 'ready', activeInstituteId: storedId, reason: 'stored' } : UNKNOWN
}

/** Loads the user's institutes and chooses the active one. Never rejects. */
export async function loadInstituteContext(): Promise<InstituteContextState> {
  try {
    const listing = listInstitutes().then(
      (institutes) => ({ institutes, failure: null }),
      (failure: unknown) => ({ institutes: [], failure }),
    )
    const me = await fetchAdminMe()
    const user: InstituteUser = {
      isPlatformOperator: me.platformOperator?.active === true,
      memberships: me.institutes.map(({ instituteId, status }) => ({ instituteId, status })),
    }
    const { institutes, failure } = await listing
    if (failure instanceof ApiClientError && failure.status === 403) {
      return { ...UNKNOWN, ...user, status: 'forbidden', errorMessage: failure.message || 'Forbidden' }
    }
    if (failure !== null) throw failure
    return await resolveContext(institutes, user)
  } catch (error) {
    // If loading fails, the user can go on working in the institute of the last visit.
    const stored = initialInstituteContextState()
    if (stored.status === 'ready') return stored
    const errorMessage = error instanceof Error ? error.message : 'Failed to load institutes'
    return { ...UNKNOWN, status: 'error', errorMessage }
  }
}

type InstituteUser = Pick<InstituteContextState, 'isPlatformOperator' | 'memberships'>

async function resolveContext(listed: InstituteDto[], user: InstituteUser): Promise<InstituteContextState> {
  const allowed = user.isPlatformOperator
    ? listed.filter(({ status }) => status !== 'archived')
    : allowedMemberInstitutes(listed, user.memberships)
  const options = user.isPlatformOperator ? { allowInstituteIds: allowed.map(({ id }) => id) } : {}
  const state = { ...UNKNOWN, ...user, institutes: allowed }

  const { instituteId, reason } = withoutNotifying(() =>
    resolveActiveInstitute(user.memberships, readActiveInstituteId(), options),
  )
  if (!instituteId) return { ...state, status: reason === 'none' ? 'empty' : 'needs_selection', reason }

  const institute = allowed.find(({ id }) => id === instituteId) ?? (await getInstitute(instituteId).catch(() => null))
  if (!institute || institute.status === 'archived') {
    // An archived institute cannot be opened. Choose among the user's other institutes.
    const others = user.memberships.filter((membership) => membership.instituteId !== instituteId)
    const rest = listed.filter(({ id }) => id !== instituteId)
    return resolveContext(rest, { ...user, memberships: others })
  }
  return {
    ...state,
    status: 'ready',
    institutes: withInstitute(allowed, institute),
    activeInstitute: institute,
    activeInstituteId: institute.id,
    reason,
  }
}

function allowedMemberInstitutes(listed: InstituteDto[], memberships: InstituteMembership[]) {
  const ids = activeMembershipInstituteIds(memberships)
  return listed.filter(({ id, status }) => status === 'active' && ids.includes(id))
}

/** The list with this institute replaced, or added at the end. */
export function withInstitute(institutes: InstituteDto[], institute: InstituteDto): InstituteDto[] {
  const isListed = institutes.some(({ id }) => id === institute.id)
  return isListed ? institutes.map((each) => (each.id === institute.id ? institute : each)) : [...institutes, institute]
}

/** Checks the chosen institute against freshly loaded records, and stores it. */
export function validateInstituteSelection(
  instituteId: string,
  memberships: InstituteMembership[],
  institutes: InstituteDto[],
  { isPlatformOperator }: { isPlatformOperator: boolean },
): InstituteDto {
  const institute = institutes.find(({ id }) => id === instituteId)
  const isOpen = isPlatformOperator ? institute?.status !== 'archived' : institute?.status === 'active'
  if (!institute || !isOpen) throw new Error(INSTITUTE_REFUSED)
  const options = isPlatformOperator ? { allowInstituteIds: institutes.map(({ id }) => id) } : {}
  withoutNotifying(() => storeSelectedInstituteId(instituteId, memberships, options))
  return institute
}
