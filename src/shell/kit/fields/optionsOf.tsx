import { wordLabel } from '../../../core/format/words.ts'

/** The options of a select: `<Select {...field('section')}>{optionsOf(sections)}</Select>`. */
export const optionsOf = (choices: readonly { value: string; label: string }[]) =>
  choices.map(({ value, label }) => (
    <option key={value} value={value}>
      {label}
    </option>
  ))

/** Options from stored words: "prefer_not_to_say" reads "Prefer not to say". */
export const wordOptions = (words: readonly string[]) =>
  optionsOf(words.map((value) => ({ value, label: wordLabel(value) })))
