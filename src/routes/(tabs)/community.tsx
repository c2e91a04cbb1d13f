export { CommunityTab as default } from '@/shell/tabs/unbuiltTabs';
