export { StoryViewer as default } from '@/publish/viewer/StoryViewer';
