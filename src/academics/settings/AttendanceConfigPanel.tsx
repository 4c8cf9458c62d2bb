import { useMemo } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { isListKnown } from '../../core/listState.ts'
import { useMemberNames } from '../../data/administration/useMemberNames.ts'
import { useAttendanceConfigQuery } from '../../data/attendance/attendanceConfig.ts'
import { toConfigHistoryVersion } from '../../data/attendance/attendanceHistory.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { AttendanceConfigForm } from './AttendanceConfigForm.tsx'
import { AttendanceConfigHistory } from './AttendanceConfigHistory.tsx'
import { AttendanceConfigSummary } from './AttendanceConfigSummary.tsx'
import { attendanceTargets } from './attendanceTargets.ts'
import { SettingsStatus } from './SettingsStatus.tsx'

const TEXTS = {
  loading: 'Loading attendance configuration…',
  needsInstitute: 'Select an institute to manage attendance configuration.',
  forbidden: 'Access denied.',
  error: 'Failed to load attendance configuration.',
  empty: '',
}

export function AttendanceConfigPanel() {
  const { activeInstituteId: instituteId } = useInstituteContext()
  const list = useListRows(useAttendanceConfigQuery(instituteId))
  const names = useMemberNames(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const targets = useMemo(() => attendanceTargets(catalogue), [catalogue])
  const versions = list.items.map((version) => toConfigHistoryVersion(version, names))
  const isKnown = isListKnown(list)

  return (
    <>
      <Card>
        <CardHeader
          title="Attendance Configuration"
          hint="Method · taken by · scope · effective from date — past versions are never changed"
        />
        <CardBody className="tv-stack tv-stack--loose">
          {isKnown && instituteId ? (
            <>
              <AttendanceConfigSummary versions={versions} targets={targets} />
              <AttendanceConfigForm instituteId={instituteId} versions={versions} targets={targets} />
            </>
          ) : (
            <SettingsStatus state={list} texts={TEXTS} lines={14} />
          )}
        </CardBody>
      </Card>
      {isKnown && <AttendanceConfigHistory versions={versions} targets={targets} />}
    </>
  )
}
