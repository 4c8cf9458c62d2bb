const PLACEHOLDER = /\{\{\s*([A-Za-z0-9_]+)\s*\}\}/g

/** The names in {{double braces}}, each once, sorted with capitals first. */
export function extractTemplatePlaceholders(...texts: string[]): string[] {
  const names = texts.flatMap((text) => Array.from(text.matchAll(PLACEHOLDER), ([, name = '']) => name))
  return [...new Set(names)].sort()
}

type TemplateVariables = Readonly<Record<string, string | number | null | undefined>>

type PlaceholderName<Text extends string> = Text extends `${string}{{${infer Name}}}${infer Rest}`
  ? Name | PlaceholderName<Rest>
  : never

/** The variables that a text needs. Extra ones are allowed. */
export type VariablesOf<Text extends string> = TemplateVariables &
  Readonly<Record<PlaceholderName<Text>, string | number>>

/**
 * Replaces the placeholders in a text by their values. A missing value becomes an empty text. Braces within a value are
 * not replaced.
 */
export function fillTemplatePlaceholders(text: string, variables: TemplateVariables = {}): string {
  return text.replace(PLACEHOLDER, (_, name: string) =>
    Object.hasOwn(variables, name) ? String(variables[name] ?? '') : '',
  )
}
