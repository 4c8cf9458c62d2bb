import { Pencil, Trash2 } from 'lucide-react'
import { wordLabel } from '../../core/format/words.ts'
import type { AlertRuleDto } from '../../data/notifications/alertRules.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { TRIGGER_ICONS } from './alertRuleWords.ts'
import { deleteAlertRule, updateAlertRule } from './alertRuleWrites.ts'

interface AlertRuleRowProps {
  rule: AlertRuleDto
  mayChange: boolean
  onEdit: () => void
}

export function AlertRuleRow({ rule, mayChange, onEdit }: AlertRuleRowProps) {
  const { id, name, iconKey, priority, channels, desc, active } = rule
  const { busy, write } = useWrite('alerts')

  const toggle = () =>
    void write(() => updateAlertRule(id, { active: !active }), {
      done: `${active ? 'Paused' : 'Activated'} ${name}`,
      failed: 'Failed to update rule',
    })
  const remove = () =>
    void write(() => deleteAlertRule(id), { done: `Deleted ${name}`, failed: 'Failed to delete rule' })

  return (
    <li className="tv-alert-rule">
      <IconChip
        icon={TRIGGER_ICONS[iconKey] ?? TRIGGER_ICONS.warning}
        size="sm"
        variant={active ? 'module' : 'disabled'}
      />
      <div className="tv-alert-rule__text">
        <div className="tv-row">
          <h3 className="tv-alert-rule__name">{name}</h3>
          <Badge tone={active ? 'success' : 'neutral'}>{active ? 'Active' : 'Paused'}</Badge>
          <Badge tone={priority === 'P0' ? 'danger' : 'warning'}>{priority}</Badge>
          <Badge tone={iconKey === 'complaint' ? 'success' : 'neutral'}>{iconKey} · evaluated</Badge>
          {channels.map((channel) => (
            <Badge key={channel}>{wordLabel(channel)}</Badge>
          ))}
        </div>
        {desc && <p className="tv-text-small tv-muted">{desc}</p>}
      </div>
      {mayChange && (
        <div className="tv-alert-rule__actions">
          <Button type="button" size="sm" loading={busy} onClick={toggle}>
            {active ? 'Pause' : 'Activate'}
          </Button>
          <IconButton label={`Edit ${name}`} size="sm" disabled={busy} onClick={onEdit}>
            <Pencil />
          </IconButton>
          <IconButton label={`Delete ${name}`} size="sm" disabled={busy} onClick={remove}>
            <Trash2 />
          </IconButton>
        </div>
      )}
    </li>
  )
}
