import './shown-template.css'

/** Note above a list that is filtered by a template. */
export const ShownTemplate = ({ name }: { name: string }) => (
  <p className="tv-shown-template">
    Showing template: <strong>{name}</strong>
  </p>
)
