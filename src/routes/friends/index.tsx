export { FriendsRedirect as default } from '@/shell/aliases';
