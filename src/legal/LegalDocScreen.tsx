/*
 * Draws one legal document chosen by the route: its edition line, its numbered sections, an
 * acceptance block if the document has a consent scope, and the operator. An unknown name gets a
 * short message in place of the text. When the route also carries require, accepting leads back to
 * the previous screen; otherwise the rider stays and sees the notice.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { own } from '@/core/ownKey';
import { OPERATOR } from '@/settings';
import { Column } from '@/ui/layout';
import { Screen, ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Acceptance } from './Acceptance';
import { LEGAL_DOCS } from './documents';

/** Needs no token: the sign-in screen links the documents. */
export function LegalDocScreen() {
  const params = useLocalSearchParams<{ doc: string; require?: string }>();
  const goBack = useGoBack();
  // The name comes from the route and may match nothing, so the result has to be checked before
  // any field is read.
  const doc = own(LEGAL_DOCS, params.doc);
  if (!doc) {
    return (
      <Screen open title="Документ">
        <View style={styles.middle}>
          <Txt color={C.mu}>Документ не найден</Txt>
        </View>
      </Screen>
    );
  }
  const title = (
    <Txt role="heading" kind="bodySm" weight="800" lines={2} grow>
      {doc.title.toUpperCase()}
    </Txt>
  );
  // The scroll view is keyed by the document's name: moving to another document remounts it, so
  // neither the scroll position nor the accepted state inside Acceptance is carried over.
  return (
    <Screen open title={title}>
      <ScreenScroll key={params.doc} gap={20} inset={20}>
        <Txt kind="caption" color={C.mu2}>
          {doc.updated}
        </Txt>
        {doc.sections.map(({ h, p }) => (
          <Column key={h}>
            <Txt role="heading" aria-level={2} kind="h2">
              {h}
            </Txt>
            <Txt selectable color={C.mu} weight="400" style={styles.text}>
              {p}
            </Txt>
          </Column>
        ))}
        {doc.consentScope ? (
          <Acceptance scope={doc.consentScope} onAccepted={params.require ? goBack : undefined} />
        ) : null}
        <Txt kind="caption" color={C.mu2} center>
          Оператор: {OPERATOR.name} · {OPERATOR.site}
        </Txt>
      </ScreenScroll>
    </Screen>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { lineHeight: 22 },
});
