export {
  type FormFile,
  sendFiles,
  UploadError,
  type UploadFields,
  type UploadOptions,
  type UploadTask,
} from './sendFiles';
