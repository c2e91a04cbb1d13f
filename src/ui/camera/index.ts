export { CameraModal, hasVisionCamera } from './CameraModal';
export { type CameraCapture } from './capture';
