/*
 * Lists the stored packs, newest first, and offers to add satellite pictures to one, to remove one
 * or to clear them all. The list is never patched by hand: a change to the store is followed by
 * `reload`, which reads the folders again, so the cards show what is really stored. Removals go
 * through a confirmation, top-ups through a press lock.
 */
import { useCallback, useState } from 'react';

import { getToken } from '@/core/api/token';
import { usePressLock } from '@/core/load/pressLock';
import { useScreenFocus } from '@/core/load/screenFocus';
import { counted } from '@/core/text/numbers';
import { IconButton } from '@/ui/controls/IconButton';
import { LuxEmpty } from '@/ui/lux';
import { Note } from '@/ui/Note';
import { Screen, ScreenScroll } from '@/ui/screen';
import { openInfo, runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { topUpPackSat } from '../offline/download';
import { localServerAvailable } from '../offline/localTiles';
import {
  clearAllOfflinePacks,
  deleteOfflinePack,
  newestFirst,
  readPacks,
  type StoredPack,
  totalBytes,
} from '../offline/packs';
import { PackCard } from './PackCard';
import { sizeText, topUpFailure } from './packTexts';

export function OfflinePacksScreen() {
  // Null until the first read is done. The empty state asks for a length of exactly 0, so it does
  // not flash up before the folders have been read.
  const [packs, setPacks] = useState<StoredPack[] | null>(null);
  // One key for the whole list, handed to each card, so that a card can tell its own top-up from
  // another's.
  const [toppingUp, setToppingUp] = useState<string | null>(null);
  const [, alone] = usePressLock();
  // It depends on nothing and so keeps its identity, and with it the focus callback below, from
  // one render to the next.
  const reload = useCallback(async () => setPacks(newestFirst(await readPacks())), []);
  useScreenFocus(useCallback(() => void reload(), [reload]));
  // Before the first read this is the text for 0 bytes, which is not shown: the footer and the
  // clear button both need a list that is not empty.
  const total = sizeText(totalBytes(packs ?? []));

  async function addSatellite({ eventId }: StoredPack) {
    setToppingUp(eventId);
    try {
      await topUpPackSat(eventId, await getToken());
      // Read again before `finally` gives the buttons back, so the card has its new facts by the
      // time the key is cleared. A failed top-up skips this and goes to the message.
      await reload();
    } catch (error) {
      openInfo({ title: 'Спутник не добавлен', body: topUpFailure(error as Error) });
    } finally {
      setToppingUp(null);
    }
  }

  // The reload is chained to the work, so the folders are read only after the deletion has
  // settled.
  const removeAfterAsking = (work: () => Promise<void>, title: string, body: string, confirmLabel: string) =>
    void runAction(() => work().then(reload), {
      confirm: { title, body, confirmLabel, cancelLabel: 'Отмена', tone: 'danger' },
    });
  const remove = ({ eventId, bytes }: StoredPack) =>
    removeAfterAsking(
      () => deleteOfflinePack(eventId),
      'Удалить район?',
      `Освободится ${sizeText(bytes)}.`,
      'Удалить',
    );
  // The count and the size in the question are those of the list on the screen, while the work
  // reads the store anew when it runs.
  const clearAll = () =>
    removeAfterAsking(
      clearAllOfflinePacks,
      'Очистить всё?',
      `Удалить ${counted(packs?.length ?? 0, 'район', 'района', 'районов')}, освободится ${total}.`,
      'Очистить',
    );

  return (
    <Screen
      open
      title="Офлайн-карты"
      right={
        packs?.length ? (
          <IconButton icon="trash-outline" color={C.red} label="Удалить" onPress={clearAll} />
        ) : null
      }
    >
      <ScreenScroll gap={10}>
        {localServerAvailable() ? null : (
          <Note color={C.gold}>Офлайн-просмотр карт доступен со сборки 1.2.0 — обновите приложение</Note>
        )}
        {packs?.map((pack) => (
          <PackCard
            key={pack.eventId}
            pack={pack}
            toppingUp={toppingUp}
            onTopUp={() => void alone(() => addSatellite(pack))}
            onRemove={() => remove(pack)}
          />
        ))}
        {packs?.length === 0 ? (
          <LuxEmpty
            icon="map-outline"
            title="Скачанных районов пока нет"
            sub="Районы появляются автоматически при записи или вручную — кнопкой «Скачать район офлайн» на экране трека."
          />
        ) : null}
        {packs?.length ? (
          <Txt kind="note" center>
            {`Всего: ${packs.length} · ${total} · бюджет авто-кэша 1 ГБ (старые вытесняются)`}
          </Txt>
        ) : null}
      </ScreenScroll>
    </Screen>
  );
}
