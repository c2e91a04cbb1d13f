export { ConformanceMapScreen as default } from '@/organizer/timing/conformance/ConformanceMapScreen';
