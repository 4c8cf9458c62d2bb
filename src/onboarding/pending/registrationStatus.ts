import type { IsoTime } from '../../core/api/wireTypes.ts'
import type { InstituteRegistration } from '../../core/auth/registration.ts'
import type { RegistrationSyncState } from '../../core/auth/registrationState.ts'

/** Status of the application as the page shows it. */
export type RegistrationPhase = 'loading' | 'error' | 'under_review' | 'approved' | 'rejected'

export interface RegistrationStatusView {
  phase: RegistrationPhase
  registration: InstituteRegistration | null
  /** Why the last request failed. `registration` may still hold an earlier response. */
  errorMessage: string | null
}

export function registrationStatusView({ snapshot, loaded, syncError }: RegistrationSyncState): RegistrationStatusView {
  if (snapshot) return { phase: phaseOf(snapshot), registration: snapshot, errorMessage: syncError }
  if (!loaded) return { phase: 'loading', registration: null, errorMessage: null }
  return {
    phase: 'error',
    registration: null,
    errorMessage: syncError || 'Registration not found for this account.',
  }
}

/** An unknown status counts as still under review. */
const phaseOf = ({ status }: InstituteRegistration) =>
  status === 'approved' || status === 'rejected' ? status : 'under_review'

/** One-line summary for the user. */
export function registrationStatusMessage({ phase, registration, errorMessage }: RegistrationStatusView) {
  if (errorMessage) return errorMessage
  if (phase === 'approved') return 'Approved — you can enter the Admin dashboard.'
  if (phase === 'rejected') return registration?.rejectionReason || 'Application was declined.'
  return 'Institute registration is still under review.'
}

interface RegistrationTimelineStep {
  id: 'submitted' | 'review' | 'activation'
  label: string
  description: string
  status: 'completed' | 'current' | 'upcoming'
  timestamp: IsoTime | null
}

export function registrationTimeline(registration: InstituteRegistration): RegistrationTimelineStep[] {
  const { status, createdAt, reviewedAt, rejectionReason } = registration
  const submitted = {
    id: 'submitted',
    label: 'Application Submitted',
    description: 'Your institute registration was received successfully.',
    status: 'completed',
    timestamp: createdAt,
  } as const
  const reviewed = { id: 'review', label: 'Platform Review', status: 'completed', timestamp: reviewedAt } as const
  const closed = { id: 'activation', label: 'Account Activation', status: 'upcoming', timestamp: null } as const

  if (status === 'approved') {
    return [
      submitted,
      { ...reviewed, description: 'Korvo reviewed your institute profile and contacts.' },
      {
        id: 'activation',
        label: 'Account Activated',
        description: 'Dashboard access is unlocked. You can enter Admin now.',
        status: 'completed',
        timestamp: reviewedAt,
      },
    ]
  }
  if (status === 'rejected') {
    const reason = rejectionReason?.trim() || 'Your application was declined by the Korvo onboarding team.'
    return [
      submitted,
      { ...reviewed, description: reason },
      { ...closed, description: 'Dashboard access was not granted for this application.' },
    ]
  }
  return [
    submitted,
    {
      id: 'review',
      label: 'Institute Under Review',
      description: 'Korvo is reviewing your application. Dashboard stays locked until approval.',
      status: 'current',
      timestamp: createdAt,
    },
    { ...closed, description: 'Dashboard access enabled after Korvo Approve.' },
  ]
}
