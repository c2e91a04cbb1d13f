import { useRef } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';

import { appVersion } from '@/platform/device/appInfo';
import { updates } from '@/platform/device/updates';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Screen, ScreenScroll } from '@/ui/screen';
import { showError, useAction } from '@/ui/sheets';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { useEditedRecord } from '../editedRecord';
import { PaneSpinner } from '../PaneSpinner';
import { logout, restoreAccount } from './accountActions';
import { accountSettings } from './accountSettings';
import { DevicesCard, ModerationCard, NotificationsCard, PrivacyCard, SecurityCard } from './cards';
import { buildLine } from './texts';

export const SettingsScreen = () => (
  <Screen title="Настройки" fallback="/(tabs)/profile">
    <SettingsPane />
  </Screen>
);

/** Shown after a failed load too: signing out and the offline maps need no network. */
function SettingsPane() {
  const { shown, loading, reload } = useEditedRecord(accountSettings, { onFailure: showError });
  const scroll = useRef<ScrollView>(null);
  const [, run] = useAction();
  if (loading) return <PaneSpinner />;

  async function showDeletion() {
    await reload();
    scroll.current?.scrollTo({ y: 0 }); // the banner stands at the top, its row at the end
  }
  return (
    <ScreenScroll scrollRef={scroll}>
      <FadeInUp style={{ gap: 12 }}>
        {shown.record.deletionRequestedAt ? <DeletionBanner onRestored={reload} /> : null}
        <PrivacyCard privacy={shown.privacy} discoverable={shown.discoverable} />
        <NotificationsCard marketing={shown.marketing} />
        <DevicesCard />
        <SecurityCard onDeletionRequested={showDeletion} />
        {shown.record.isAdmin ? <ModerationCard /> : null}
        <Button
          look="tinted"
          color={C.red}
          icon="log-out-outline"
          label="Выйти из аккаунта"
          onPress={() => run(logout)}
        />
        <Txt kind="note" center selectable>
          {buildLine(appVersion, updates)}
        </Txt>
      </FadeInUp>
    </ScreenScroll>
  );
}

function DeletionBanner({ onRestored }: { onRestored: () => Promise<void> }) {
  const [busy, run] = useAction();
  return (
    <Row gap={10} style={styles.banner}>
      <Icon name="warning" color={C.red} />
      <Txt weight="700" grow>
        Запрошено удаление аккаунта
      </Txt>
      <Button
        small
        look="plain"
        label="Отменить"
        busy={busy}
        onPress={() => run(() => restoreAccount().then(onRestored))}
      />
    </Row>
  );
}

const styles = StyleSheet.create({
  banner: {
    padding: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.red + '55',
    backgroundColor: C.red + '14',
  },
});
