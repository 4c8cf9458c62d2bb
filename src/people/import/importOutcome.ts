/** How many issues fit in a toast. */
const QUOTED_ISSUES = 3

/** Adds the first issues to the summary: "2 created · 4 failed. Asha Rao: phone already exists · …" */
export function withIssues(summary: string, issues: readonly string[]): string {
  if (issues.length === 0) return summary
  return `${summary}. ${issues.slice(0, QUOTED_ISSUES).join(' · ')}${issues.length > QUOTED_ISSUES ? '…' : ''}`
}
