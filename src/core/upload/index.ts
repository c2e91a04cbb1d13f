export { type PostAsset, type UploadProgress, uploadPostStaged } from './post';
export {
  type FormFile,
  sendFiles,
  UploadError,
  type UploadFields,
  type UploadOptions,
  type UploadTask,
} from './sendFiles';
export { uploadStoryOverlay, uploadStoryX } from './story';
export { importTrack, type TrackFile, type TrackImportResult } from './trackImport';
