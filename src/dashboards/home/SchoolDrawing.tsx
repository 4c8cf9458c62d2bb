/** Decoration. Its colours come from the style sheet, so that it fits both themes. */
export function SchoolDrawing() {
  return (
    <svg viewBox="0 0 200 96" className="tv-school-drawing">
      <path className="tv-school-drawing__ground" d="M0 90c40-7 160-7 200 0v6H0z" />
      <g className="tv-school-drawing__tree">
        <circle cx="22" cy="66" r="11" />
        <circle cx="180" cy="62" r="13" />
        <path d="M20.5 70h3v20h-3zM178.5 68h3v22h-3z" />
      </g>
      <path className="tv-school-drawing__wing" d="M38 52h124v38H38z" />
      <path className="tv-school-drawing__roof" d="M34 48h132v5H34zM74 40l26-19 26 19z" />
      <path className="tv-school-drawing__house" d="M78 39h44v51H78z" />
      <path
        className="tv-school-drawing__window"
        d="M46 60h9v11h-9zM61 60h9v11h-9zM130 60h9v11h-9zM145 60h9v11h-9zM84 58h8v9h-8zM108 58h8v9h-8z"
      />
      <path className="tv-school-drawing__door" d="M94 90V77a6 6 0 0 1 12 0v13z" />
      <circle className="tv-school-drawing__window" cx="100" cy="47" r="5" />
      <path className="tv-school-drawing__pole" d="M99.4 4h1.2v18h-1.2z" />
      <path className="tv-school-drawing__flag" d="M100.6 4h15l-4 4.5 4 4.5h-15z" />
    </svg>
  )
}
