export { ChatInvite as default } from '@/chat/info/ChatInvite';
