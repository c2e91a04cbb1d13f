export { ChatsHub as default } from '@/chat/list/ChatsHub';
