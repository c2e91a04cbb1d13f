export { ShortTeamAlias as default } from '@/shell/aliases';
