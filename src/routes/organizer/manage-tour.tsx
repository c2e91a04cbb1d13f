export { ManageTourScreen as default } from '@/organizer/tours/console/ManageTourScreen';
