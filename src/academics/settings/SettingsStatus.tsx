import { Button } from '../../shell/kit/Button.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { type ListTexts, listStateText } from '../../shell/kit/lists/listStateText.ts'

interface SettingsStatusProps {
  state: Parameters<typeof listStateText>[0] & { refetch: () => unknown }
  texts: ListTexts
  /** Approximate number of lines of the loading content. */
  lines: number
}

/** Shown instead of the settings while they load, or if loading has failed. */
export function SettingsStatus({ state, texts, lines }: SettingsStatusProps) {
  const text = listStateText(state, texts)
  if (state.status === 'loading') return <ListSkeleton label={text} rows={lines} />
  return (
    <div className="tv-row">
      <p role="status" className={state.status === 'error' ? 'tv-danger-text' : 'tv-muted'}>
        {text}
      </p>
      {state.status === 'error' && (
        <Button type="button" size="sm" onClick={() => void state.refetch()}>
          Try again
        </Button>
      )}
    </div>
  )
}
