import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { sendFiles } from '@/core/upload/sendFiles';
import { type ChatLink, type EventRegulation } from '@/events/records/links';
import { formFile, pickDocument, type PickedDocument, type PickedMedia } from '@/media/pick';
import { showError, showToast } from '@/ui/sheets';

import { type Creation } from '../creation';

export type RegulationFile = Pick<PickedDocument, 'uri' | 'fileName' | 'mimeType'>;
export type CoverImage = Pick<PickedMedia, 'uri' | 'fileName' | 'mimeType'>;

/** The regulation and the chats, as a form holds them. The file waits until the event exists. */
export type Links = { regulationUrl: string; pendingFile: RegulationFile | null; chatLinks: ChatLink[] };
export const NO_LINKS: Links = { regulationUrl: '', pendingFile: null, chatLinks: [] };

export const hasLinks = ({ regulationUrl, pendingFile, chatLinks }: Links): boolean =>
  Boolean(pendingFile || regulationUrl.trim() || chatLinks.length);

/** A link never competes with a file. */
export const linkFields = (
  links: Omit<Links, 'pendingFile'> & Partial<Links>,
  attached?: EventRegulation | null,
) => ({
  chatLinks: links.chatLinks.map(({ kind, url }) => ({ kind, url })),
  regulationUrl:
    links.pendingFile || attached?.kind === 'FILE' ? undefined : links.regulationUrl.trim() || null,
});

const MOST_BYTES = 10 * 1024 * 1024;
const TYPES = [
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/rtf',
  '*/*',
];

/** null after a cancel, and after a failure, which it tells itself. */
export async function pickRegulationFile(): Promise<RegulationFile | null> {
  try {
    const file = await pickDocument(TYPES);
    if ((file?.fileSize ?? 0) <= MOST_BYTES) return file;
    showToast({
      text: 'Файл слишком большой. Допустимый размер файла регламента — до 10 МБ.',
      tone: 'danger',
    });
  } catch (error) {
    showError(error, 'выбрать файл');
  }
  return null;
}

export async function uploadRegulation(
  eventId: string,
  file: RegulationFile,
): Promise<EventRegulation | null> {
  const reply = await sendFiles<{ regulation?: EventRegulation } | null>(
    apiPath`/events/${eventId}/regulation`,
    { file: formFile(file, 'reglament.pdf', 'application/pdf') },
    { refusal: 'Не удалось загрузить регламент' },
  );
  return reply?.regulation ?? null;
}

export const deleteRegulation = (eventId: string) => write.delete(apiPath`/events/${eventId}/regulation`);

/** The address of the stored photo. */
export async function uploadTourPhoto(eventId: string, image: CoverImage): Promise<{ url: string }> {
  const refusal = 'Не удалось загрузить фото';
  const path = apiPath`/events/${eventId}/tour-photo`;
  const reply = await sendFiles<{ url?: string } | null>(
    path,
    { photo: formFile(image, 'tour.jpg') },
    { refusal },
  );
  if (!reply?.url) throw new Error(refusal);
  return { url: reply.url };
}

export async function attachRegulation(
  creation: Creation,
  eventId: string,
  file: RegulationFile | null,
  later = 'Файл можно приложить позже в редактировании.',
): Promise<void> {
  if (!file) return;
  await creation.tryStep(
    'reg',
    () => uploadRegulation(eventId, file),
    ({ message }) => `Регламент не загружен. ${message.replace(/\.$/, '')}. ${later}`,
    file.uri,
  );
}
