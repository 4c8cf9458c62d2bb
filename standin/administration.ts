import { recycleBin } from './administration/recycleBin.ts'
import type { Api } from './kit/api.ts'

export function administration(api: Api) {
  recycleBin(api)
}
