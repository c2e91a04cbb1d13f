export { NewPollScreen as default } from '@/chat/cards/NewPollScreen';
