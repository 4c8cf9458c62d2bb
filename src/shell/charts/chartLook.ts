/** Returns the chart colour for an index. After the fifth colour, the first one is used again. */
export const chartColor = (index: number) => `var(--tv-chart-${(index % 5) + 1})`
