import { useRouterBusy } from '../shell/frame/routerState.ts'

/** Shown while another page loads. */
export const ProgressLine = () => useRouterBusy() && <div aria-hidden className="tv-progress-line" />
