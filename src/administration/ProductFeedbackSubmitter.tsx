import { useEffect } from 'react'
import { getAdminApiClient } from '../core/api/admin.ts'
import { isUuid } from '../core/api/ids.ts'
import { type PlatformFeedbackSubmitter, setPlatformFeedbackSubmitter } from '../core/feedback.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'

const submit: PlatformFeedbackSubmitter['submit'] = (feedback) =>
  getAdminApiClient().post('/api/v1/product-feedback', {
    institute_id: feedback.instituteId,
    source: feedback.source,
    kind: feedback.kind,
    rating: feedback.rating,
    message: feedback.message.trim(),
    screenshot_file_name: feedback.screenshotFileName ?? null,
  })

/** Gives the feedback forms their way to the platform's makers. */
export function ProductFeedbackSubmitter() {
  const { activeInstituteId } = useInstituteContext()
  useEffect(() => {
    const resolveInstituteId = () => (isUuid(activeInstituteId) ? activeInstituteId : null)
    setPlatformFeedbackSubmitter({ resolveInstituteId, submit })
    return () => setPlatformFeedbackSubmitter(null)
  }, [activeInstituteId])
  return null
}
