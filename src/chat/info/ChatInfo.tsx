/*
 * Shows a chat's details as one list, with the top block and the tabs as its header and either
 * members or attachments as its rows. `ChatInfo` fetches the details and wraps them into an `Info`
 * that can also patch and reload them. `Contents` keeps the tab, the search and the viewed
 * picture, and turns members or loaded pages into flat rows, which `Line` draws by their kind. A
 * press on a tile goes back up as an index, which `Contents` hands to the viewer.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useMemo, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { useStore } from '@/core/state/store';
import { SearchField } from '@/ui/controls/SearchField';
import { tap } from '@/ui/cues';
import { useKeyboardInset } from '@/ui/keyboard';
import { Column } from '@/ui/layout';
import { LuxTabs } from '@/ui/lux';
import { Loaded, Screen, ScreenList } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatMediaViewer } from '../gallery/ChatMediaViewer';
import { type AttachmentType, type ChatDetails } from '../infoRecords';
import { attachmentPages, type AttachmentRow, attachmentRows } from './attachmentPages';
import { FileLine, INSET, LinkLine, PagesEnd, TileRow } from './Attachments';
import { type Info, isClub } from './details';
import { DirectTop } from './DirectTop';
import { GroupTop } from './GroupTop';
import { MemberLine } from './MemberLine';
import { type MemberRow, memberRows } from './members';

type Tab = 'people' | AttachmentType;

/**
 * The people come first because a direct chat drops that tab with `slice(1)`; in another order it
 * would lose a different one.
 */
const TABS = [
  ['people', 'Участники'],
  ['media', 'Медиа'],
  ['file', 'Файлы'],
  ['link', 'Ссылки'],
] as const;

export function ChatInfo() {
  const { id, dm } = useLocalSearchParams<{ id: string; dm?: string }>();
  const query = useApi<ChatDetails>(apiPath`/chats/${id}/info`);
  const { data, setData, reload } = query;
  // Memoised so that `info` stays the same object until the data or its functions change: the list
  // takes it as `extraData` and redraws its rows when it differs. Without data it stays empty, and
  // `Loaded` gets that in place of the raw reply.
  const info = useMemo((): Info | undefined => {
    // Works from the data as it is at the time of the change, not as it was when drawn, so two
    // changes in a row both hold. Members and other fields beside `chat` are kept.
    const change = (fields: (chat: Info['chat']) => Partial<Info['chat']>) =>
      setData((now) => ({ ...now, chat: { ...now.chat, ...fields(now.chat) } }));
    return (
      data && {
        ...data,
        id,
        reload,
        change: (fields) => change(() => fields),
        // Merges one level deeper. A missing `event` stays missing instead of becoming an object
        // with only the changed fields.
        changeSubject: (fields) => change(({ event }) => ({ event: event && { ...event, ...fields } })),
      }
    );
  }, [data, id, reload, setData]);

  // `Contents` is keyed by the chat's id, because it makes its attachment store once, for the id
  // that it first gets. Without the key another chat could be shown with the former one's pages,
  // tab and search.
  return (
    <Screen title="О чате" fallback={apiPath`/chat/${id}`}>
      <Loaded
        query={{ ...query, data: info }}
        placeholder={<Spinner size="large" style={styles.spinner} />}
        failed={{ title: 'Не удалось загрузить сведения о чате' }}
      >
        {(info) => <Contents key={id} info={info} firstTab={dm ? 'media' : 'people'} />}
      </Loaded>
    </Screen>
  );
}

function Contents({ info, firstTab }: { info: Info; firstTab: Tab }) {
  const isDirect = info.chat.kind === 'dm';
  // A direct chat has no tab for people, so it starts with media whatever `firstTab` says. The
  // value counts only at the first render.
  const [tab, setTab] = useState(isDirect ? 'media' : firstTab);
  const [search, setSearch] = useState('');
  // Android brings the search above the keyboard only when what scrolls gets shorter.
  const keyboard = useKeyboardInset();
  // An index among all loaded media, not within a row; null while nothing is viewed.
  const [viewed, setViewed] = useState<number | null>(null);
  // Made in the initializer, so the store and the pages in it last through redraws and changes of
  // tab.
  const [{ byType, load }] = useState(() => attachmentPages(info.id));
  const pages = useStore(byType);
  // Asks only for a tab that has no entry in the store. `load` writes one before it waits, so
  // coming back to a tab loads nothing anew, even after a failure; then the footer's button has to
  // ask.
  useEffect(() => {
    if (tab !== 'people' && !byType.get()[tab]) void load(tab);
  }, [tab, byType, load]);

  function openTab(next: Tab) {
    tap();
    setTab(next);
  }
  // The search applies to members alone. Until a tab's first page arrives it has no rows, and the
  // footer's spinner is all that shows.
  const rows =
    tab === 'people'
      ? memberRows(info.members ?? [], search, isClub(info))
      : attachmentRows(tab, pages[tab]?.items ?? []);

  return (
    <>
      <ScreenList<MemberRow | AttachmentRow>
        inset={0}
        gap={0}
        estimatedItemSize={64}
        onScrollBeginDrag={() => Keyboard.dismiss()}
        style={{ flex: 1, marginBottom: keyboard }}
        data={rows}
        extraData={info}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => (
          <View>
            <Line row={item} info={info} onView={setViewed} />
          </View>
        )}
        ListHeaderComponent={
          <Column gap={12} style={styles.top}>
            {isDirect ? <DirectTop info={info} /> : <GroupTop info={info} />}
            <LuxTabs fill items={isDirect ? TABS.slice(1) : TABS} value={tab} onChange={openTab} />
            {tab === 'people' ? (
              <SearchField
                placeholder="Поиск по участникам"
                clearLabel="Очистить поиск"
                value={search}
                onChangeText={setSearch}
              />
            ) : null}
          </Column>
        }
        ListFooterComponent={tab === 'people' ? null : <PagesEnd type={tab} pages={pages[tab]} load={load} />}
      />
      <ChatMediaViewer media={pages.media?.items ?? []} index={viewed} onClose={() => setViewed(null)} />
    </>
  );
}

type LineProps = { row: MemberRow | AttachmentRow; info: Info; onView: (index: number) => void };

/**
 * Headings, notes and members come from `memberRows`, the other kinds from `attachmentRows`. There
 * is no default case, so a new kind of row needs its own here, or it draws nothing.
 */
function Line({ row, info, onView }: LineProps) {
  switch (row.kind) {
    case 'head':
      return (
        <Txt role="heading" kind="label" color={C.mu} style={styles.head}>
          {row.text}
        </Txt>
      );
    case 'note':
      return (
        <Txt kind="bodySm" color={C.mu2} style={styles.note}>
          {row.text}
        </Txt>
      );
    case 'member':
      return <MemberLine info={info} member={row.member} />;
    case 'tiles':
      // Turns a place in the row into an index among all loaded media, the same list that the
      // viewer gets: the second tile of the third row is 6 + 1 = 7.
      return <TileRow entries={row.entries} onOpen={(place) => onView(row.firstIndex + place)} />;
    case 'file':
      return <FileLine entry={row.entry} />;
    case 'link':
      return <LinkLine entry={row.entry} />;
  }
}

const styles = StyleSheet.create({
  spinner: { marginTop: 80 },
  top: { paddingHorizontal: INSET, paddingBottom: 10 },
  head: { paddingHorizontal: INSET, paddingTop: 12, paddingBottom: 2 },
  note: { paddingHorizontal: INSET, paddingVertical: 4 },
});
