export { FriendProfileRedirect as default } from '@/shell/aliases';
