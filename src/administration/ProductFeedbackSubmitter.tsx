import { useEffect } from 'react'
import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { isUuid } from '../core/api/ids.ts'
import { type PlatformFeedbackSubmitter, setPlatformFeedbackSubmitter } from '../core/feedback.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'

// The picture itself stays on the device.
const submit: PlatformFeedbackSubmitter['submit'] = ({ instituteId, source, kind, rating, message, ...feedback }) => {
  const { screenshotFileName = null } = feedback
  const body = toWire({ instituteId, source, kind, rating, message: message.trim(), screenshotFileName })
  // People read it: better twice than never.
  return getAdminApiClient().post('/api/v1/product-feedback', body, { record: `product-feedback ${body.message}` })
}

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
