import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { OpeningsCard } from './OpeningsCard.tsx'
import { ProgramsCard } from './ProgramsCard.tsx'
import { SeatsCard } from './SeatsCard.tsx'

export const component = institutePage({}, function ProgramsView({ instituteId }) {
  return (
    <PageStack>
      <ProgramsCard instituteId={instituteId} />
      <OpeningsCard instituteId={instituteId} />
      <SeatsCard instituteId={instituteId} />
    </PageStack>
  )
})
