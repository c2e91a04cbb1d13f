export { ActivityTab as default } from '@/shell/tabs/unbuiltTabs';
