/** Takes the free width of a toolbar, so that what follows stands at its end. */
export function ToolbarSpacer() {
  return <span className="tv-toolbar-spacer" />
}
