/*
 * Shows the large mark of the shown institute with the active logo, and nothing while there is no
 * institute.
 */
import { InstituteLogoMark } from './InstituteLogoMark.tsx'
import { useActiveInstituteLogo } from './useActiveInstituteLogo.ts'
import { useShownInstitute } from './useShownInstitute.ts'

export function SidebarInstituteMark() {
  const institute = useShownInstitute()
  const logo = useActiveInstituteLogo()
  return institute && <InstituteLogoMark size="lg" name={institute.name} imageUrl={logo} instituteId={institute.id} />
}
