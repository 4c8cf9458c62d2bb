import { useEffect } from 'react'
import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { isUuid } from '../core/api/ids.ts'
import { type PlatformFeedbackSubmitter, setPlatformFeedbackSubmitter } from '../core/feedback.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'

// Only the screenshot's file name is sent. The image stays on the device.
const submit: PlatformFeedbackSubmitter['submit'] = ({ instituteId, source, kind, rating, message, ...feedback }) => {
  const { screenshotFileName = null } = feedback
  const body = toWire({ instituteId, source, kind, rating, message: message.trim(), screenshotFileName })
  // `record` allows resending after a lost response: a duplicate is better than losing the feedback.
  return getAdminApiClient().post('/api/v1/product-feedback', body, { record: `product-feedback ${body.message}` })
}

/** Connects the feedback forms to the service. */
export function ProductFeedbackSubmitter() {
  const { activeInstituteId } = useInstituteContext()
  useEffect(() => {
    const resolveInstituteId = () => (isUuid(activeInstituteId) ? activeInstituteId : null)
    setPlatformFeedbackSubmitter({ resolveInstituteId, submit })
    return () => setPlatformFeedbackSubmitter(null)
  }, [activeInstituteId])
  return null
}
