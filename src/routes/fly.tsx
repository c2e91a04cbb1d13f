export { FlyScreen as default } from '@/activity/film/FlyScreen';
