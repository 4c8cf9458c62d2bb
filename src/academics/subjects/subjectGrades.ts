import { classDisplayLabel } from '../../data/classes/classNames.ts'

/**
 * The classes of a subject as text: "Class 1 to 8, LKG" or, for codes like "Grade 9", "G9, G10". College codes stay as
 * they are.
 */
export function formatSubjectGrades(grades: string[], keepFull = false): string {
  const shorten = (grade: string) =>
    /^grade\b/i.test(grade) ? grade.replace(/^grade\s*/i, 'G') : classDisplayLabel(grade)
  return (keepFull ? grades : joinRuns(grades.map(shorten))).join(', ') || '—'
}

const numberedNext = (label: string) => label.replace(/\d+$/, (number) => String(Number(number) + 1))

/** "Class 1", "Class 2", "Class 3" → "Class 1 to 3" */
function joinRuns(labels: string[]): string[] {
  const runs: string[][] = []
  for (const label of labels) {
    const run = runs.at(-1)
    if (run && /\d$/.test(label) && numberedNext(run.at(-1)!) === label) run.push(label)
    else runs.push([label])
  }
  return runs.flatMap((run) => (run.length > 2 ? `${run[0]} to ${/\d+$/.exec(run.at(-1)!)![0]}` : run))
}
