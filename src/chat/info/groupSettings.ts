/*
 * Builds two action sheets that change a chat on the server first and copy the outcome into the
 * screen's `Info` afterwards. A request that throws skips the `changeSubject` behind it, so the
 * screen keeps the old value. Both menus work from the `Info` they were opened with: the marked
 * mode and the icon items are settled at that moment and do not follow later changes.
 */
import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { sendFiles } from '@/core/upload';
import { prepPhoto } from '@/media/mediaPrep';
import { tap } from '@/ui/cues';
import { type IconName } from '@/ui/Icon';
import { afterSheet, openActions, runAction, showToast } from '@/ui/sheets';

import { pickFromLibrary } from '../attachments/pick';
import { type ChatMode } from '../records';
import { hasCustomIcon, type Info, isClub } from './details';

// What those who run a group chat can set: who writes, and its icon.

const MODES: { mode: ChatMode; label: string; sub: string; icon: IconName; done: string }[] = [
  {
    mode: 'DISCUSSION',
    label: 'Все участники',
    sub: 'Обсуждение события',
    icon: 'chatbubbles-outline',
    done: 'Теперь пишут все участники',
  },
  {
    mode: 'ANNOUNCE',
    label: 'Только организаторы',
    sub: 'Объявления: остальные читают',
    icon: 'megaphone-outline',
    done: 'Теперь пишут только организаторы',
  },
];

export function modeMenu({ chat: { event }, changeSubject }: Info): void {
  // A missing event, or a mode other than ANNOUNCE, counts as DISCUSSION, so one of the two items
  // is marked in either case.
  const current = event?.mode === 'ANNOUNCE' ? 'ANNOUNCE' : 'DISCUSSION';
  async function setMode(mode: ChatMode) {
    await write.patch(apiPath`/events/${event?.id ?? ''}/chat/mode`, { mode });
    changeSubject({ mode });
  }
  // The current mode gets a checkmark and no `onPress`, so it sends nothing. `done` is taken out
  // of the item because it is the message for after the change, not a part of the menu.
  openActions({
    title: 'Кто может писать в чат',
    items: MODES.map(({ mode, done, ...item }) =>
      mode === current
        ? { ...item, icon: 'checkmark-circle', tone: 'accent' }
        : { ...item, onPress: () => runAction(() => setMode(mode), { phrase: 'сменить режим', done }) },
    ),
  });
}

type IconReply = Sent<{ iconUrl: string }> | null;

/** `run` holds the icon busy while it is sent or removed. */
export function iconMenu(info: Info, run: typeof runAction): void {
  const path = apiPath`/chats/${info.id}/icon`;
  const isCustom = hasCustomIcon(info.chat);

  // Closing the library without a choice gives an empty list, so `picked` is undefined and nothing
  // is said. A video is turned down before any preparing or sending.
  async function pickIcon() {
    const [picked] = await pickFromLibrary(1);
    if (!picked) return;
    if (picked.kind !== 'image')
      return showToast({ text: 'Для значка нужна картинка, не видео.', tone: 'danger' });
    // The photo is prepared inside the work given to `run`, so the icon is held busy for that time
    // too and a failed preparation is handled like a failed upload.
    const upload = async () => {
      const file = { uri: await prepPhoto(picked.uri), name: 'icon.jpg', type: 'image/jpeg' };
      const reply = await sendFiles<IconReply>(path, { file });
      info.changeSubject({ iconUrl: reply?.iconUrl, customIcon: true });
    };
    await run(upload, { phrase: 'загрузить значок', done: 'Значок чата обновлён' });
  }
  // The reply may still carry a picture. With `customIcon: false` beside it, `hasCustomIcon`
  // answers false and `iconState` calls it the club's logo; with no url it is null, and there is
  // no icon.
  async function dropIcon() {
    const reply = await write.delete<IconReply>(path);
    info.changeSubject({ iconUrl: reply?.iconUrl ?? null, customIcon: false });
  }

  tap();
  openActions({
    title: 'Значок чата',
    items: [
      {
        label: isCustom ? 'Заменить' : 'Выбрать фото',
        icon: 'image-outline',
        // Choosing a photo opens a further screen, so it waits for this sheet through
        // `afterSheet`.
        onPress: () => afterSheet(pickIcon),
      },
      isCustom && {
        label: 'Убрать значок',
        sub: isClub(info) ? 'Вместо него снова будет логотип клуба' : undefined,
        icon: 'trash-outline',
        tone: 'danger',
        onPress: () => run(dropIcon, { phrase: 'убрать значок' }),
      },
    ],
  });
}
