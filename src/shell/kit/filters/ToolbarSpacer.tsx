/** Fills the free width of a toolbar, which pushes the following controls to its end. */
export function ToolbarSpacer() {
  return <span className="tv-toolbar-spacer" />
}
