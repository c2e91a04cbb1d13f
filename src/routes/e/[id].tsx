export { ShortEventAlias as default } from '@/shell/aliases';
