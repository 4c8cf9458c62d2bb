import { useEffect } from 'react'
import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { isUuid } from '../core/api/ids.ts'
import { type PlatformFeedbackSubmitter, setPlatformFeedbackSubmitter } from '../core/feedback.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'

// The picture stays on the device: only its name goes out.
const submit: PlatformFeedbackSubmitter['submit'] = ({
  screenshotDataUrl: _,
  screenshotFileName = null,
  ...feedback
}) =>
  getAdminApiClient().post(
    '/api/v1/product-feedback',
    toWire({ ...feedback, message: feedback.message.trim(), screenshotFileName }),
  )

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
