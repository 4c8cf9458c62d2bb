/*
 * Puts the leave page together: key figures, the filterable list, then trends and analytics, with
 * the history in a dialog. `institutePage` supplies the institute and the filters described by
 * `LEAVE_FILTERS`. Only the list is given the filters; the other sections get just the institute
 * id. The key figures therefore reach the list through the URL and not through props.
 */
import { ChartColumn, History } from 'lucide-react'
import { useState } from 'react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { PageButtonLink } from '../shell/links/PageLink.tsx'
import { LeaveAnalytics } from './LeaveAnalytics.tsx'
import { LeaveHistoryDialog } from './LeaveHistoryDialog.tsx'
import { LeaveKeyFigures } from './LeaveKeyFigures.tsx'
import { LeaveList } from './LeaveList.tsx'
import { LeaveTrends } from './LeaveTrends.tsx'
import { LEAVE_FILTERS } from './leaveFilters.ts'
import './leave.css'

/**
 * `filters` and `setFilters` are passed on to the list unchanged. The page keeps no copy, which
 * could fall out of step with the URL.
 */
export const component = institutePage(LEAVE_FILTERS, function LeavePage({ instituteId, filters, setFilters }) {
  // Kept in component state and not in the URL, so a reload does not reopen the history. The
  // dialog is mounted only while this is true, so its list is not prepared before someone asks for
  // it.
  const [isHistoryOpen, setIsHistoryOpen] = useState(false)
  return (
    <AppShell
      eyebrow="Services"
      title={MODULE_LABELS.leave}
      subtitle="Approve / reject / ignore"
      actions={
        <>
          <Button type="button" onClick={() => setIsHistoryOpen(true)}>
            <History aria-hidden="true" /> Leave history
          </Button>
          <PageButtonLink to="/reports" variant="primary">
            <ChartColumn aria-hidden="true" /> Leave reports
          </PageButtonLink>
        </>
      }
    >
      <LeaveKeyFigures instituteId={instituteId} />
      <Card>
        <p className="tv-leave-notice">
          <strong>Student leave</strong> is accepted or ignored by class teachers in <strong>Harbelle</strong>. Admin
          only manages <strong>teacher leave</strong> here — Accept or Ignore.
        </p>
        <LeaveList instituteId={instituteId} filters={filters} setFilters={setFilters} />
      </Card>
      <div className="tv-leave-more">
        <LeaveTrends instituteId={instituteId} />
        <LeaveAnalytics instituteId={instituteId} />
      </div>
      {isHistoryOpen && <LeaveHistoryDialog instituteId={instituteId} onClose={() => setIsHistoryOpen(false)} />}
    </AppShell>
  )
})
