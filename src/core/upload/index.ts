export { type FormFile, sendFiles, UploadError, type UploadFields, type UploadTask } from './sendFiles';
export { sendUnlessStalled } from './stall';
