export { ProAchievementsScreen as default } from '@/passport/achievements/ProAchievementsScreen';
