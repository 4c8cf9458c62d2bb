import { Link } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { listStaffLoginInstitutes } from '../core/auth/staffSignIn.ts'
import { AuthPageLayout } from './kit/AuthPageLayout.tsx'
import { IdentifierStep } from './signIn/IdentifierStep.tsx'
import type { LoginInstitutes } from './signIn/InstitutePicker.tsx'
import { InstituteStep } from './signIn/InstituteStep.tsx'
import { MobileCodeStep } from './signIn/MobileCodeStep.tsx'
import { PasswordStep } from './signIn/PasswordStep.tsx'
import { PinStep } from './signIn/PinStep.tsx'
import { RecoverySteps } from './signIn/RecoverySteps.tsx'
import { headingOf, pathOf } from './signIn/steps.ts'
import { type StaffSignIn, useStaffSignIn } from './signIn/useStaffSignIn.ts'

function LoginPage() {
  const flow = useStaffSignIn()
  const institutes = useLoginInstitutes(flow.change)
  const { step } = flow.state
  const atStart = step === 'institute'

  return (
    <AuthPageLayout
      {...headingOf(flow.state)}
      steps={pathOf(flow.state)}
      currentStepId={step}
      asideTitle="Sign in to run your institute"
      asideBody="Choose your school, then sign in with the Admin email or mobile linked to that institute."
      showBack={atStart}
      footer={
        atStart && (
          <p>
            New institute?{' '}
            <Link to="/signup" className="tv-link">
              Register
            </Link>
          </p>
        )
      }
    >
      <CurrentStep key={step} institutes={institutes} {...flow} />
    </AuthPageLayout>
  )
}

function CurrentStep({ institutes, ...flow }: StaffSignIn & { institutes: LoginInstitutes }) {
  switch (flow.state.step) {
    case 'institute':
      return <InstituteStep institutes={institutes} {...flow} />
    case 'identifier':
      return <IdentifierStep {...flow} />
    case 'mobile_otp':
      return <MobileCodeStep {...flow} />
    case 'password':
      return <PasswordStep {...flow} />
    case 'pin':
      return <PinStep {...flow} />
    case 'forgot_password_ids':
    case 'forgot_password_mobile_otp':
    case 'forgot_password_set':
      return <RecoverySteps secret="password" {...flow} />
    case 'forgot_pin_ids':
    case 'forgot_pin_mobile_otp':
    case 'forgot_pin_set':
      return <RecoverySteps secret="pin" {...flow} />
  }
}

function useLoginInstitutes(change: StaffSignIn['change']) {
  const [institutes, setInstitutes] = useState<LoginInstitutes>(null)
  useEffect(() => {
    let left = false
    const load = () =>
      listStaffLoginInstitutes().then(
        (list) => {
          if (!left) setInstitutes(list)
        },
        (error: unknown) => {
          if (left) return
          setInstitutes([])
          const reason = error instanceof Error && error.message
          change({ message: reason ? `Could not load institutes: ${reason}` : 'Could not load institutes. Try again.' })
          // The phone app has no button to load the page again.
          window.addEventListener('online', reload, { once: true })
        },
      )
    const reload = () => {
      change({})
      setInstitutes(null)
      void load()
    }
    void load()
    return () => {
      left = true
      window.removeEventListener('online', reload)
    }
    // oxlint-disable-next-line react/exhaustive-deps -- once for each visit
  }, [])
  return institutes
}

export { LoginPage as component }
