export { ChatInfo as default } from '@/chat/info/ChatInfo';
