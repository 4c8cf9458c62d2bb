import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { useFeeRecordsQuery } from '../data/fees/feeRecords.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { FEES_VIEW_TABS } from './feeViews.ts'
import { useMayEditFees } from './useFeeDesk.ts'
import { useFeeYear } from './useFeeYear.ts'
import { useNewcomers } from './useNewcomers.ts'
import { YearChoice } from './YearChoice.tsx'

function FeesPage() {
  const { activeInstituteId } = useInstituteContext()
  useNewcomers(activeInstituteId)
  const feeYear = useFeeYear()
  const mayEdit = useMayEditFees()
  const { data, isLoading } = useFeeRecordsQuery(activeInstituteId, feeYear.year?.id)
  const unknown = isLoading || feeYear.years.status === 'loading' ? 'loading' : '…'
  const state = data?.status === 'ready' ? data.records.plan.status : data ? 'no' : unknown
  const subtitle = activeInstituteId ? `${mayEdit ? 'Editable' : 'Read-only'} · ${state} plan` : ''
  return (
    <HubPage
      name={MODULE_LABELS.fees}
      eyebrow="Services"
      views={FEES_VIEW_TABS.map((tab) => ({ ...tab, subtitle }))}
      search={feeYear.search}
      actions={activeInstituteId && <YearChoice {...feeYear} />}
    />
  )
}

export { FeesPage as component }
