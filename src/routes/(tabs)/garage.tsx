export { GarageTab as default } from '@/shell/tabs/unbuiltTabs';
