export { PostView as default } from '@/feed/post/PostView';
