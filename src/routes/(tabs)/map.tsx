export { MapTab as default } from '@/shell/tabs/unbuiltTabs';
