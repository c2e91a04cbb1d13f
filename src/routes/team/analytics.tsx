export { TeamAnalyticsScreen as default } from '@/social/manage/TeamAnalyticsScreen';
