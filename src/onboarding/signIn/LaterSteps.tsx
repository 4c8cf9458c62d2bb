import { MobileCodeStep } from './MobileCodeStep.tsx'
import { PasswordStep } from './PasswordStep.tsx'
import { PinStep } from './PinStep.tsx'
import { RecoverySteps } from './RecoverySteps.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

/** All steps after the service has recognised the account. */
function LaterSteps(flow: StaffSignIn) {
  const { step } = flow.state
  switch (step) {
    case 'mobile_otp':
      return <MobileCodeStep {...flow} />
    case 'password':
      return <PasswordStep {...flow} />
    case 'pin':
      return <PinStep {...flow} />
    default:
      return <RecoverySteps secret={step.startsWith('forgot_pin') ? 'pin' : 'password'} {...flow} />
  }
}

export { LaterSteps as component }
