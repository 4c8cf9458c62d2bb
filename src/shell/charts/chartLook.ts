/** The theme's colours in turn, beginning again after the last. */
export const chartColor = (index: number) => `var(--tv-chart-${(index % 5) + 1})`
