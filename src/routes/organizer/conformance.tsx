export { ConformanceScreen as default } from '@/organizer/timing/conformance/ConformanceScreen';
