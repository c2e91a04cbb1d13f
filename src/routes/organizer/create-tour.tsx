export { CreateTourScreen as default } from '@/organizer/create/tour/CreateTourScreen';
