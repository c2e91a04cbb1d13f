export { CreateFriendlyScreen as default } from '@/organizer/create/friendly/CreateFriendlyScreen';
