import { Link } from '@tanstack/react-router'
import { AuthPageLayout } from './kit/AuthPageLayout.tsx'
import { IdentifierStep } from './signIn/IdentifierStep.tsx'
import { InstituteStep } from './signIn/InstituteStep.tsx'
import { headingOf, pathOf } from './signIn/steps.ts'
import { type LoginInstitutes, useLoginInstitutes } from './signIn/useLoginInstitutes.ts'
import { LaterSteps, type StaffSignIn, useStaffSignIn } from './signIn/useStaffSignIn.ts'
import './signIn/sign-in.css'

function LoginPage() {
  const flow = useStaffSignIn()
  const institutes = useLoginInstitutes()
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
          <>
            <p>
              New institute?{' '}
              <Link to="/signup" className="tv-link">
                Register
              </Link>
            </p>
            <p>
              Not approved yet?{' '}
              <Link to="/pending-verification" className="tv-link">
                See your application
              </Link>
            </p>
          </>
        )
      }
    >
      <CurrentStep key={step} {...institutes} {...flow} />
    </AuthPageLayout>
  )
}

function CurrentStep({ institutes, loadInstitutes, ...flow }: StaffSignIn & LoginInstitutes) {
  switch (flow.state.step) {
    case 'institute':
      return <InstituteStep institutes={institutes} loadInstitutes={loadInstitutes} {...flow} />
    case 'identifier':
      return <IdentifierStep {...flow} />
    default:
      return <LaterSteps {...flow} />
  }
}

export { LoginPage as component }
