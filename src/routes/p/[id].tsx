export { ShortPostAlias as default } from '@/shell/aliases';
