export { HomeTab as default } from '@/shell/tabs/unbuiltTabs';
