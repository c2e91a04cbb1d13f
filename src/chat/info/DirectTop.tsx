/*
 * Heads the details of a direct chat with the peer's portrait, the quick tiles and a panel for
 * blocking. All of it is read from `info.chat`, and blocking patches that same chat, which swaps
 * the panel's row for one that leads to where unblocking is done.
 */
import { router } from 'expo-router';

import { blockRider } from '@/people/blocking';
import { riderName } from '@/people/names';
import { openPassport } from '@/people/openPassport';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Panel } from '@/ui/layout';
import { runAction } from '@/ui/sheets';

import { ChatPicture } from '../ChatPicture';
import { Portrait, PORTRAIT_SIZE, Quick, SettingRow } from './controls';
import { type Info, peerLine } from './details';
import { QuickRow } from './QuickRow';

/** The other rider of a direct chat, and what can be done about them. */
export function DirectTop({ info }: { info: Info }) {
  const { chat } = info;
  const name = riderName(chat.peer ?? {});
  const peerId = chat.peer?.id ?? '';
  // A missing peer and a deleted one are handled alike: no passport and no blocking, while the
  // portrait and the common tiles stay. This also keeps the fallback for `peerId` from being used,
  // as each control that needs the id is then absent or gets no handler.
  const isGone = !chat.peer || Boolean(chat.peer.deleted);
  const openPeer = () => openPassport(peerId);

  async function blockPeer() {
    const isDone = await runAction(() => blockRider(peerId), {
      confirm: {
        title: `Заблокировать ${name}?`,
        body: 'Вы перестанете получать от него сообщения, а его посты и комментарии — видеть. Разблокировать можно в разделе «Друзья».',
        confirmLabel: 'Заблокировать',
        tone: 'danger',
      },
      phrase: 'заблокировать',
      done: 'Райдер заблокирован',
    });
    // Runs only when `runAction` reports success. `peerSeen` is cleared together with the block,
    // so that the last known presence doesn't stay in the details.
    if (isDone) info.change({ blocked: true, peerSeen: null });
  }

  return (
    <>
      <Portrait title={name} line={peerLine(chat)} isLive={!chat.blocked && chat.peerSeen?.online}>
        <MaybeButton aria-label={`Паспорт: ${name}`} onPress={!isGone && openPeer}>
          <ChatPicture chat={chat} size={PORTRAIT_SIZE} />
        </MaybeButton>
      </Portrait>
      <QuickRow info={info}>
        {isGone ? null : <Quick icon="id-card-outline" label="паспорт" onPress={openPeer} />}
      </QuickRow>
      {isGone ? null : (
        <Panel flush>
          {chat.blocked ? (
            <SettingRow
              icon="lock-open-outline"
              label="Разблокировать"
              value="в «Друзьях»"
              onPress={() => router.navigate('/teams?tab=contacts')}
            />
          ) : (
            <SettingRow danger icon="ban-outline" label="Заблокировать" onPress={blockPeer} />
          )}
        </Panel>
      )}
    </>
  );
}
