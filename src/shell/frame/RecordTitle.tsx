/** Shows the record's name in the browser's tab once it is loaded. */
export const RecordTitle = ({ name }: { name: string | undefined }) => name && <title>{`${name} — Tavrin Admin`}</title>
