export { NewRideScreen as default } from '@/chat/cards/NewRideScreen';
