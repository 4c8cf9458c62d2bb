import { openedInstituteProfileQuery } from '../../core/institute/profileQuery.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { CreateInstituteCard } from './CreateInstituteCard.tsx'
import { IdentityCard } from './IdentityCard.tsx'
import { PublicProfileCard } from './PublicProfileCard.tsx'
import { RegionCard } from './RegionCard.tsx'
import './institute.css'

const TEXTS = {
  loading: 'Loading institute profile…',
  needsInstitute: 'Select an institute to view profile.',
  forbidden: 'Access denied.',
  error: 'Failed to load institute profile.',
  empty: '',
}

export function InstituteProfileTab() {
  return (
    <PageStack>
      <CreateInstituteCard />
      <InstituteProfilePanel />
    </PageStack>
  )
}

const InstituteProfilePanel = institutePage({}, function InstituteProfilePanel({ instituteId }) {
  const record = useRecord(useAdminQuery(openedInstituteProfileQuery(instituteId)))
  const { institute, settings } = record
  if (!institute || !settings) return <RecordState record={record} texts={TEXTS} />
  return (
    <PageStack>
      <div className="tv-grid tv-grid--fit tv-setting-cards">
        <IdentityCard institute={institute} />
        <RegionCard instituteId={institute.id} settings={settings} />
      </div>
      <PublicProfileCard institute={institute} settings={settings.settings} />
    </PageStack>
  )
})
