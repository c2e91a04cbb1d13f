export { LuxButton } from './LuxButton';
export { LuxCard } from './LuxCard';
export { LuxEmpty } from './LuxEmpty';
export { LuxTabs } from './LuxTabs';
export { MetricStrip } from './MetricStrip';
export { PressScale } from './PressScale';
export { Shimmer, ShimmerList } from './Shimmer';
export { ACCENT, GOLD, GREEN, type LuxTone } from './tones';
