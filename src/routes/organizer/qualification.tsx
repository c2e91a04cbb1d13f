export { QualificationScreen as default } from '@/organizer/timing/qualification/QualificationScreen';
