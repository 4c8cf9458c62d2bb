/** The options of a select: `<Select {...field('section')}>{optionsOf(sections)}</Select>`. */
export const optionsOf = (choices: readonly { value: string; label: string }[]) =>
  choices.map(({ value, label }) => (
    <option key={value} value={value}>
      {label}
    </option>
  ))
