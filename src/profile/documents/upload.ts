/*
 * Sends a picked file as a multipart-style set of fields, filling in a name and a type where the
 * picker gave none.
 */
import { sendFiles, type UploadFields } from '@/core/upload';

export type PickedFile = { fileUri: string; fileName?: string | null; mimeType?: string | null };

/** One file, with the form's other fields: a document, a receipt. */
export const uploadFile = (
  path: string,
  { fileUri, fileName, mimeType, fields }: PickedFile & { fields?: UploadFields },
) =>
  sendFiles(
    path,
    { file: { uri: fileUri, name: fileName || 'file.jpg', type: mimeType || 'image/jpeg' }, ...fields },
    { refusal: 'Ошибка загрузки' },
  );

/**
 * The type and expiry travel as form fields beside the file. An empty name is replaced here
 * already, so the general fallback in uploadFile does not come into play for documents.
 */
export const uploadDocument = ({
  type,
  expiresAt,
  ...file
}: PickedFile & { type: string; expiresAt?: string }) =>
  uploadFile('/documents/upload', {
    ...file,
    fileName: file.fileName || 'document.jpg',
    fields: { type, expiresAt },
  });
