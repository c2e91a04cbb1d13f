export { ManageTrainingScreen as default } from '@/organizer/tours/outings/ManageTrainingScreen';
