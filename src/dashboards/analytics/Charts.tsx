import { formatCompactInr } from '../../core/format/money.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { AnalyticsSeries } from '../../data/dashboards/analytics.ts'
import * as has from '../../data/dashboards/analyticsFigures.ts'
import { chartColor } from '../../shell/charts/chartLook.ts'
import { countOf, percentText } from './chartCards.ts'
import { DonutCard } from './DonutCard.tsx'
import { NamedBarsCard } from './NamedBarsCard.tsx'
import { SeriesChartCard } from './SeriesChartCard.tsx'

export function Charts({ series }: { series: AnalyticsSeries }) {
  return (
    <div className="tv-analytics-charts">
      <SeriesChartCard
        title="Enrollment trend"
        hint="New enrollments by enrolled_on · cumulative students by created_at"
        className="tv-analytics-charts__wide"
        empty={!has.hasEnrollmentMonthlyData(series) && 'No enrollment or student created_at data in this range.'}
        rows={series.enrollmentMonthly}
        rowHead="Month"
        rowName="label"
        series={[
          { name: 'New enrollments', dataKey: 'newEnrollments', shape: 'bar', color: chartColor(2), isRight: true },
          { name: 'Students (cumulative)', dataKey: 'totalStudents', shape: 'area', color: chartColor(0) },
        ]}
      />
      <DonutCard
        title="Student status"
        hint="Current student.status distribution"
        className="tv-analytics-charts__narrow"
        empty={!has.hasStudentStatusData(series) && 'No students to chart.'}
        counts={series.studentStatus}
        valueText={countOf('student')}
      />
      <SeriesChartCard
        title="Attendance trend"
        hint="Present % of submitted register marks by month"
        empty={!has.hasAttendanceMonthlyData(series) && 'No submitted attendance marks in this range.'}
        rows={series.attendanceMonthly}
        rowHead="Month"
        rowName="label"
        series={[{ name: 'Present %', dataKey: 'presentPct', shape: 'area', color: chartColor(1) }]}
        isPercent
        valueText={percentText}
      />
      <DonutCard
        title="Attendance mix"
        hint="Present / absent / leave marks in selected range"
        empty={!has.hasAttendanceBreakdownData(series) && 'No attendance marks in this range.'}
        counts={series.attendanceBreakdown}
        valueText={countOf('mark')}
      />
      <SeriesChartCard
        title="Fee payments collected"
        hint="Sum of fee payments by paid_on (₹) and payment count"
        empty={!has.hasFeePaymentsData(series) && 'No fee payments recorded in this range.'}
        rows={series.feePaymentsMonthly}
        rowHead="Month"
        rowName="label"
        series={[
          { name: 'Collected (₹)', dataKey: 'collected', shape: 'bar', color: chartColor(3) },
          { name: 'Payments', dataKey: 'paymentCount', shape: 'area', color: chartColor(0), isRight: true },
        ]}
        axisText={formatCompactInr}
        valueText={formatNumber}
      />
      <SeriesChartCard
        title="Students by class"
        hint="Active enrollments per class (current)"
        empty={!has.hasEnrollmentByClassData(series) && 'No active enrollments to chart.'}
        rows={series.enrollmentByClass}
        rowHead="Class"
        rowName="className"
        series={[{ name: 'Active students', dataKey: 'count', shape: 'bar', color: chartColor(2) }]}
        valueText={countOf('student')}
      />
      <SeriesChartCard
        title="Attendance by class"
        hint="Present % across submitted marks in range"
        empty={series.attendanceByClass.length === 0 && 'No class attendance marks in this range.'}
        rows={series.attendanceByClass}
        rowHead="Class"
        rowName="className"
        series={[{ name: 'Present %', dataKey: 'presentPct', shape: 'bar', color: chartColor(1) }]}
        isPercent
        valueText={percentText}
      />
      <NamedBarsCard
        title="Subject averages"
        hint="Published mark scores as % of max_marks · published_at in selected range"
        empty={!has.hasSubjectAveragesData(series) && 'No published mark scores yet.'}
        heads={['Subject', 'Avg %']}
        bars={series.subjectAverages.map(({ subjectName: name, avgPct: value }) => ({ name, value }))}
        full={100}
        valueText={percentText}
      />
      <SeriesChartCard
        title="Leave requests"
        hint="Leave starting in each month · status breakdown"
        className="tv-analytics-charts__wide"
        empty={!has.hasLeaveMonthlyData(series) && 'No leave requests with start dates in this range.'}
        rows={series.leaveMonthly}
        rowHead="Month"
        rowName="label"
        series={[
          { name: 'Approved', dataKey: 'approved', shape: 'bar', color: chartColor(1) },
          { name: 'Pending', dataKey: 'pending', shape: 'bar', color: chartColor(3) },
          { name: 'Rejected', dataKey: 'rejected', shape: 'bar', color: chartColor(4) },
        ]}
        isStacked
      />
      <DonutCard
        title="Leave status"
        hint="All leave requests (current statuses)"
        className="tv-analytics-charts__narrow"
        empty={!has.hasLeaveByStatusData(series) && 'No leave requests yet.'}
        counts={series.leaveByStatus}
        valueText={countOf('request')}
      />
      <SeriesChartCard
        title="Homework activity"
        hint="Homework created each month · published count"
        empty={!has.hasHomeworkMonthlyData(series) && 'No homework created in this range.'}
        rows={series.homeworkMonthly}
        rowHead="Month"
        rowName="label"
        series={[
          { name: 'Created', dataKey: 'created', shape: 'bar', color: chartColor(2) },
          { name: 'Published', dataKey: 'published', shape: 'area', color: chartColor(0) },
        ]}
      />
      <NamedBarsCard
        title="Complaints by status"
        hint="Current complaint statuses (not invented SLA)"
        empty={!has.hasComplaintsByStatusData(series) && 'No complaints recorded yet.'}
        heads={['Status', 'Complaints']}
        bars={series.complaintsByStatus.map(({ label: name, count: value }, index) => ({
          name,
          value,
          color: chartColor(index),
        }))}
      />
    </div>
  )
}
