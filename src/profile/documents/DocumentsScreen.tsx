/*
 * Lists a card for each known kind of document and joins it with what the server returned for the
 * rider. The screen owns the state that the cards share: which source menu is open and which
 * picture is being viewed. An upload runs from picking a file through sending it to reloading the
 * list, and a toast closes the sequence. A focus parameter in the route can mark one card and
 * scroll to it once the list is there.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { type Sent } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { useSections } from '@/ui/form';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { openExternal } from '@/ui/openExternal';
import { Screen, ScreenScroll } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DocumentCard } from './DocumentCard';
import { DocumentViewer, isPicture } from './DocumentViewer';
import { DOCUMENT_KINDS, type DocumentKind, type RiderDocument } from './kinds';
import { pickFrom, type Source } from './pickDocument';
import { uploadDocument } from './upload';

/**
 * The cards follow the order of the keys in DOCUMENT_KINDS, so moving an entry there moves its
 * card here.
 */
const KINDS = Object.keys(DOCUMENT_KINDS) as DocumentKind[];
const SCROLL_AFTER_MS = 350;
const MARKED_MS = 2600;

/** An event's screen may point at the document that it misses: that card is scrolled to, and marked for a moment. */
function useFocusedKind(isLoaded: boolean) {
  const { focus } = useLocalSearchParams<{ focus?: string | string[] }>();
  // A parameter repeated in the route arrives as an array and is ignored. The value is read at
  // mounting, so a later change of the parameter marks nothing.
  const [highlighted, setHighlighted] = useState(typeof focus === 'string' ? focus : null);
  const { goTo, ...sections } = useSections();
  useEffect(() => {
    // The timers wait for loading because the cards are not laid out before it. When the mark is
    // cleared, the effect runs again and stops here.
    if (!isLoaded || !highlighted) return;
    // Both delays count from the same moment: the scroll comes at 350 ms and the mark goes at 2950
    // ms, which leaves it 2600 ms after the scroll.
    const timers = [
      setTimeout(() => goTo(highlighted), SCROLL_AFTER_MS),
      setTimeout(() => setHighlighted(null), SCROLL_AFTER_MS + MARKED_MS),
    ];
    return () => timers.forEach(clearTimeout);
  }, [isLoaded, highlighted, goTo]);
  return { highlighted, ...sections };
}

export function DocumentsScreen() {
  const { data, error, reload } = useApi<Sent<{ documents: RiderDocument[] }>>('/documents/my', {
    onFocus: false,
  });
  useErrorToast(error);
  // An error counts as loaded too, so a failed request still gives way to the cards, which then
  // show no documents but can take uploads.
  const isLoaded = Boolean(data ?? error);
  const { highlighted, scrollRef, onLayoutFor } = useFocusedKind(isLoaded);
  // One value for the whole screen, so opening the menu of one card closes that of another.
  const [menu, setMenu] = useState<DocumentKind | null>(null);
  const [viewed, setViewed] = useState<{ url: string; label: string } | null>(null);

  // A rejection in any step leaves the function and reaches the card's action runner. The steps
  // after it, the toast among them, are then skipped.
  async function pickAndUpload(kind: DocumentKind, source: Source) {
    const file = await pickFrom(source, kind);
    // Nothing was picked, so there is no upload, reload or message.
    if (!file) return;
    await uploadDocument({ ...file, type: kind });
    await reload();
    // After the drawing that tells of a failed reload: the rider must hear last that the document has arrived.
    setTimeout(
      () =>
        showToast(
          `Документ загружен. ${DOCUMENT_KINDS[kind].label}: отправлен на проверку — решение придёт уведомлением.`,
        ),
      50,
    );
  }

  // Without a file address there is nothing to open. Pictures go to the viewer inside the app, and
  // other files, such as a PDF, are opened outside it.
  function viewDoc(kind: DocumentKind, { fileUrl }: RiderDocument) {
    if (!fileUrl) showToast({ text: 'Файл недоступен — загрузите документ заново', tone: 'danger' });
    else if (isPicture(fileUrl)) setViewed({ url: fileUrl, label: DOCUMENT_KINDS[kind].label });
    else openExternal(fileUrl);
  }

  return (
    <Screen title="Документы">
      <ScreenScroll scrollRef={scrollRef}>
        <Txt kind="bodySm" color={C.mu}>
          Загрузите документы один раз — они подтягиваются автоматически при регистрации на события
        </Txt>
        <Panel flush>
          <ListRow
            icon="shield-checkmark-outline"
            color={C.acc}
            title="Согласие с рисками"
            sub="Полный текст, который принимают перед участием в событиях"
            onPress={() => router.navigate('/legal/waiver')}
          />
        </Panel>
        {isLoaded ? (
          KINDS.map((kind, i) => (
            <View key={kind} onLayout={onLayoutFor(kind)}>
              <FadeInUp delay={40 + 60 * i}>
                <DocumentCard
                  kind={kind}
                  document={data?.documents?.find(({ type }) => type === kind)}
                  highlighted={highlighted === kind}
                  menuOpen={menu === kind}
                  onMenu={(open) => setMenu(open ? kind : null)}
                  onUpload={(source) => pickAndUpload(kind, source)}
                  onView={(document) => viewDoc(kind, document)}
                />
              </FadeInUp>
            </View>
          ))
        ) : (
          <Spinner size="large" />
        )}
      </ScreenScroll>
      {viewed ? <DocumentViewer {...viewed} onClose={() => setViewed(null)} /> : null}
    </Screen>
  );
}
