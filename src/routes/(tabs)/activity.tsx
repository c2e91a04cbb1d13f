export { Activity as default } from '@/activity/season/SeasonPane';
