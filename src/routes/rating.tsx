export { RatingScreen as default } from '@/passport/rating/RatingScreen';
