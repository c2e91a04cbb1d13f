export { MovieScreen as default } from '@/activity/film/MovieScreen';
