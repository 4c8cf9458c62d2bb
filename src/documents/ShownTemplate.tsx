import './shown-template.css'

/** Says over a list why it is shorter than somebody may remember. */
export const ShownTemplate = ({ name }: { name: string }) => (
  <p className="tv-shown-template">
    Showing template: <strong>{name}</strong>
  </p>
)
