import { apiPath } from '@/core/api/apiPath';
import { type Id, type Sent } from '@/core/api/record';
import { sendFiles } from '@/core/upload';

export type EventAnnouncement = { id: Id; imageUrl: string; caption?: string | null };
export type AnnouncementReply = Sent<{ announcement: EventAnnouncement }>;

export const uploadAnnouncement = ({
  eventId,
  fileUri,
  caption,
}: {
  eventId: string;
  fileUri: string;
  caption?: string;
}) =>
  sendFiles<AnnouncementReply | null>(
    apiPath`/events/${eventId}/announcement`,
    { image: { uri: fileUri, name: 'announcement.jpg', type: 'image/jpeg' }, caption },
    { refusal: 'Ошибка публикации' },
  );
