import { useMemo } from 'react'
import { certificateCatalogue, issuableTemplates } from './catalogue.ts'
import { usePlatformTemplatesQuery } from './platformTemplates.ts'

/** The designs from which certificates can be issued, sorted by name, and the categories of designs. */
export function useIssuableTemplates() {
  const catalogue = certificateCatalogue.useSnapshot()
  const platform = usePlatformTemplatesQuery().data
  const designs = useMemo(() => {
    const known = new Set(platform?.map(({ id }) => id))
    const local = issuableTemplates(catalogue).filter(({ id }) => !known.has(id))
    return [...(platform ?? []), ...local].toSorted((one, other) => one.name.localeCompare(other.name))
  }, [catalogue, platform])
  return { designs, categories: catalogue.categories }
}
