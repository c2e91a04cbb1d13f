export { ManageFriendlyScreen as default } from '@/organizer/tours/outings/ManageFriendlyScreen';
