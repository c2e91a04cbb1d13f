export { CreateTrainingScreen as default } from '@/organizer/create/training/CreateTrainingScreen';
