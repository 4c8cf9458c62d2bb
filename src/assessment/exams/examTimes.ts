/** Default times of papers. */
export const EXAM_TIMES = { startTime: '09:00', endTime: '12:00' }

export const timeErrors = ({ startTime, endTime }: typeof EXAM_TIMES) => ({
  startTime: !startTime && 'Enter a time',
  endTime: endTime ? endTime <= startTime && 'End time must be after start time' : 'Enter a time',
})
