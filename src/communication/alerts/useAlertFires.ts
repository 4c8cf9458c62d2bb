import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { dispatchInAppAlert } from '../../core/push/inAppAlerts.ts'
import { type AlertFireDto, type AlertRulesResult, alertRulesQuery } from '../../data/notifications/alertRules.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { evaluateAlertRules, resolveAlertFire } from './alertRuleWrites.ts'

/** Checks the alert rules and marks alerts as handled. Updates the cached list immediately, before the refetch. */
export function useAlertFires(instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  const { busy, write } = useWrite('alerts')

  const show = (change: (fired: AlertFireDto[]) => AlertFireDto[]) =>
    cache.setQueryData<AlertRulesResult>(
      alertRulesQuery(instituteId).queryKey,
      (known) => known && { ...known, fired: change(known.fired) },
    )

  function tell(fired: AlertFireDto[]) {
    const [first] = fired
    if (!first) return toast('Evaluation complete · no active fires', 'success')
    toast(`${fired.length} active alert fire(s)`, 'info')
    const many = fired.length === 1 ? 'Alert rule' : `${fired.length} alert rules`
    const body = `${many} fired — review on Alerts`
    dispatchInAppAlert({ title: first.title, body, href: '/alerts', variant: 'alert', severity: 'mandatory' })
  }

  return {
    busy,
    evaluate: () =>
      void write(() => evaluateAlertRules(instituteId), {
        done: () => null,
        failed: 'Failed to evaluate alert rules',
        close: (fired) => {
          if (!fired) return
          show(() => fired)
          tell(fired)
        },
      }),
    handle: ({ id }: AlertFireDto) =>
      void write(() => resolveAlertFire(id), {
        done: 'Alert marked handled',
        failed: 'Failed to mark handled',
        close: () => show((fired) => fired.filter((fire) => fire.id !== id)),
      }),
  }
}
