/** In pixels: for the container inside an `AnalyticsChartCard`. */
export const ANALYTICS_CHART_HEIGHT = 220
export const ANALYTICS_CHART_HEIGHT_COMPACT = 180

/** The theme's colours in turn, beginning again after the last. */
export const chartColor = (index: number) => `var(--tv-chart-${(index % 5) + 1})`

export const ANALYTICS_AXIS_TICK = { fontSize: 10, fill: 'var(--tv-muted-text)' }
export const ANALYTICS_CHART_GRID_STROKE = 'var(--tv-border)'

/** For every axis and grid: `<XAxis dataKey="month" {...CHART_AXIS} />`, `<CartesianGrid vertical={false} {...CHART_GRID} />`. */
export const CHART_AXIS = { tick: ANALYTICS_AXIS_TICK, axisLine: false, tickLine: false }
export const CHART_GRID = { strokeDasharray: '3 3', stroke: ANALYTICS_CHART_GRID_STROKE }
export const CHART_MARGIN = { top: 8, right: 8, bottom: 0, left: 0 }
/** For every chart: `<BarChart responsive style={CHART_SIZE}>`. */
export const CHART_SIZE = { inlineSize: '100%', blockSize: ANALYTICS_CHART_HEIGHT }
