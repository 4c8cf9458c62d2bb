import { Check } from 'lucide-react'
import { groupBy } from '../../data/byId.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import type { ClassSectionAudienceOption } from './audience.ts'
import type { AudienceOptions } from './useClassSectionAudienceOptions.ts'

interface ClassSectionAudienceDialogProps extends Partial<Omit<AudienceOptions, 'options'>> {
  title: string
  options: ClassSectionAudienceOption[]
  /** The ticked keys, which take effect only after confirming. */
  draft: readonly string[]
  setDraft: (keys: string[]) => void
  onClose: () => void
  onConfirm: () => void
}

/** Selects any number of sections, one by one or by class. Render it only while it is open. */
export function ClassSectionAudienceDialog({
  title,
  options,
  status = 'ready',
  retry,
  draft,
  setDraft,
  onClose,
  onConfirm,
}: ClassSectionAudienceDialogProps) {
  const list = {
    status: status === 'ready' && options.length === 0 ? ('empty' as const) : status,
    items: options,
    errorMessage: null,
  }
  return (
    <Modal
      open
      onClose={onClose}
      title={title}
      subtitle="Tick one or more class · section combinations, then OK"
      size="md"
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Cancel
          </Button>
          <Button type="button" variant="primary" disabled={draft.length === 0} onClick={onConfirm}>
            <Check aria-hidden="true" /> OK · {draft.length} selected
          </Button>
        </>
      }
    >
      <ListPanel list={list} things="classes" empty={{ title: 'No classes found in institute setup.' }} onRetry={retry}>
        {(choices) => (
          <div className="tv-stack">
            <div className="tv-row">
              <Button type="button" size="sm" onClick={() => setDraft(choices.map(({ key }) => key))}>
                Select all
              </Button>
              <Button type="button" size="sm" onClick={() => setDraft([])}>
                Clear
              </Button>
            </div>
            {[...groupBy(choices, ({ grade }) => grade)].map(([grade, sections]) => (
              <ClassGroup key={grade} grade={grade} sections={sections} draft={draft} setDraft={setDraft} />
            ))}
          </div>
        )}
      </ListPanel>
    </Modal>
  )
}

interface ClassGroupProps extends Pick<ClassSectionAudienceDialogProps, 'draft' | 'setDraft'> {
  grade: string
  sections: ClassSectionAudienceOption[]
}

function ClassGroup({ grade, sections, draft, setDraft }: ClassGroupProps) {
  const keys = sections.map(({ key }) => key)
  const ticked = keys.filter((key) => draft.includes(key))
  const isWhole = ticked.length === keys.length
  const count = isWhole ? 'All sections' : ticked.length > 0 ? `${ticked.length}/${keys.length}` : 'None'

  const tick = (added: string[]) => setDraft([...draft, ...added.filter((key) => !draft.includes(key))])
  const untick = (removed: string[]) => setDraft(draft.filter((key) => !removed.includes(key)))

  return (
    <div role="group" aria-label={grade} className="tv-audience-class">
      <Checkbox
        className="tv-audience-class__head"
        label={grade}
        hint={count}
        checked={isWhole || (ticked.length > 0 && 'some')}
        onChange={() => (isWhole ? untick(keys) : tick(keys))}
      />
      <div className="tv-audience-class__sections">
        {sections.map(({ key, section }) => (
          <Checkbox
            key={key}
            label={`Sec ${section}`}
            checked={draft.includes(key)}
            onChange={(isTicked) => (isTicked ? tick([key]) : untick([key]))}
          />
        ))}
      </div>
    </div>
  )
}
