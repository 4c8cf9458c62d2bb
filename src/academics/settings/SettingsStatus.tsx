import { Button } from '../../shell/kit/Button.tsx'
import { type ListTexts, listStateText } from '../../shell/kit/listStateText.ts'

interface SettingsStatusProps {
  state: Parameters<typeof listStateText>[0] & { refetch: () => unknown }
  texts: ListTexts
}

/** One line in place of what could not be loaded yet. */
export function SettingsStatus({ state, texts }: SettingsStatusProps) {
  return (
    <div className="tv-row">
      <p role="status" className={state.status === 'error' ? 'tv-danger-text' : 'tv-muted'}>
        {listStateText(state, texts)}
      </p>
      {state.status === 'error' && (
        <Button type="button" size="sm" onClick={() => void state.refetch()}>
          Try again
        </Button>
      )}
    </div>
  )
}
