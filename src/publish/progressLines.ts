import { type UploadProgress } from './post/upload';
import { type PublicationState } from './publication';

export const percentOf = ({ total }: UploadProgress): number => Math.round(total * 100);

/** The lines of the busy button. There are two while a later file is compressed and earlier ones already travel. */
export function progressLines({ status, progress }: Pick<PublicationState, 'status' | 'progress'>): string[] {
  const { fileIndex, fileCount } = progress;
  const percent = percentOf(progress);
  const upload =
    fileCount > 1
      ? `Загрузка ${Math.min(fileIndex + 1, fileCount)} из ${fileCount} · ${percent}%`
      : `Загрузка · ${percent}%`;
  if (!status) return [upload];
  return percent === 0 ? [status] : [upload, status];
}
