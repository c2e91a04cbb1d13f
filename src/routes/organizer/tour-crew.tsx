export { TourCrewScreen as default } from '@/organizer/tours/crew/TourCrewScreen';
