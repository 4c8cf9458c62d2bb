/** Names the browser's tab after the record, as soon as it is known: its address has only an id. */
export const RecordTitle = ({ name }: { name: string | undefined }) => name && <title>{`${name} — Tavrin Admin`}</title>
