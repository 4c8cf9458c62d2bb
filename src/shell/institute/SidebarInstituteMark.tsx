import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { InstituteLogoMark } from './InstituteLogoMark.tsx'
import { useActiveInstituteLogo } from './useActiveInstituteLogo.ts'

export function SidebarInstituteMark() {
  const { status, activeInstitute } = useInstituteContext()
  const logo = useActiveInstituteLogo()
  if (!activeInstitute || status === 'needs_selection') return null
  return (
    <InstituteLogoMark
      size="lg"
      name={activeInstitute.name.trim() || 'Institute'}
      imageUrl={logo}
      instituteId={activeInstitute.id}
    />
  )
}
