import { type ReactNode, useRef } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ScreenScroll } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { NOT_PUBLISHED } from './publication';

type ComposerPageProps = { error: string | null; onRetry: () => void; children: ReactNode };

/** A composer's fields, and below them why it could not be published. That card brings itself into sight. */
export function ComposerPage({ error, onRetry, children }: ComposerPageProps) {
  const page = useRef<ScrollView>(null);
  return (
    <ScreenScroll gap={0} scrollRef={page} contentContainerStyle={styles.page}>
      {children}
      {error ? (
        <Panel
          role="alert"
          aria-live="polite"
          gap={6}
          style={styles.failure}
          onLayout={() => page.current?.scrollToEnd()}
        >
          <Txt kind="h2" color={C.red}>
            {NOT_PUBLISHED}
          </Txt>
          {error === NOT_PUBLISHED ? null : <Txt kind="bodySm">{error}</Txt>}
          <Button look="plain" icon="refresh" label="Повторить" onPress={onRetry} />
        </Panel>
      ) : null}
    </ScreenScroll>
  );
}

const styles = StyleSheet.create({
  page: { paddingTop: 10, paddingBottom: 16 }, // the button below makes the room for the keyboard
  failure: { marginTop: 12, borderColor: C.red + '55', backgroundColor: C.red + '14' },
});
