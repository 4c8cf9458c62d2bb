/*
 * Hands the API to four modules, which register their own routes for the different kinds of
 * people.
 */
import type { Api } from './kit/api.ts'
import { parents } from './people/parents.ts'
import { photos } from './people/photos.ts'
import { students } from './people/students.ts'
import { teachers } from './people/teachers.ts'

/** Students, teachers, parents and their photos. */
export function people(api: Api) {
  students(api)
  teachers(api)
  parents(api)
  photos(api)
}
