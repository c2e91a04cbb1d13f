import { useLocalSearchParams } from 'expo-router';
import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { LuxEmpty } from '@/ui/lux';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';

import { analyse } from './analysis';
import AiCoachSheet from './coach/AiCoachSheet';
import { OutingDetails } from './details/OutingDetails';
import { type OutingLinkParams, readLink } from './loadOuting';
import { OutingHead } from './OutingHead';
import { NoTrack, OutingMap } from './OutingMap';
import { OutingPanel } from './OutingPanel';
import { type PanelMode } from './panelDrag';
import { OutingSheets } from './sheets/OutingSheets';
import { useSheets } from './sheets/useSheets';
import { useLook } from './useLook';
import { useOuting } from './useOuting';
import { averageSpeed } from './words';

/** The screen has arrived by then. */
const SHARE_AFTER_MS = 350;

export function OutingScreen() {
  const link = readLink(useLocalSearchParams() as OutingLinkParams);
  return (
    <Screen bare>
      <Outing key={JSON.stringify(link.outing)} {...link} />
    </Screen>
  );
}

function Outing({ outing, day, wantsShare }: ReturnType<typeof readLink>) {
  const { record, loading, errorText, reload, change } = useOuting(outing, day);
  const { points, hrMaxAge, score, source, eleSource } = record ?? {};
  const analysis = useMemo(
    () => analyse({ points, hrMaxAge, score, source, eleSource }),
    [points, hrMaxAge, score, source, eleSource],
  );
  const looking = useLook(analysis);
  const sheets = useSheets(outing);
  const [panel, setPanel] = useState<PanelMode>('full');
  const [isCoachBusy, setCoachBusy] = useState(false);
  const goBack = useGoBack();
  const { top } = useSafeAreaInsets();

  const shown = loading || errorText ? undefined : record;
  useShareRequest(wantsShare && Boolean(shown), sheets.open);

  return (
    <>
      {shown || loading ? (
        <IconButton
          icon="chevron-back"
          label="Назад"
          onPress={goBack}
          style={[styles.back, { top: top + 10 }]}
        />
      ) : null}
      {shown ? (
        <View style={styles.outing}>
          {analysis.hasTrack ? (
            <OutingMap outing={outing} analysis={analysis} looking={looking} />
          ) : (
            <NoTrack isEvent={outing.isEvent} />
          )}
          <OutingPanel
            mode={panel}
            onMode={setPanel}
            onLeave={goBack}
            head={
              <OutingHead
                record={shown}
                isEvent={outing.isEvent}
                isCoachBusy={isCoachBusy}
                isCardBusy={sheets.isCardBusy}
                onShare={() => sheets.open('share')}
                onCoach={analysis.hasCoach ? () => sheets.open('coach') : undefined}
                onMore={sheets.openActions}
              />
            }
          >
            <OutingDetails
              outing={outing}
              record={shown}
              analysis={analysis}
              looking={looking}
              film={sheets.film}
              reload={reload}
            />
          </OutingPanel>
        </View>
      ) : (
        <View style={styles.centre}>
          {loading ? (
            <Spinner size="large" />
          ) : (
            <LuxEmpty
              icon="cloud-offline-outline"
              title={errorText || 'Не найдено'}
              action={
                <>
                  <Button label="Повторить" onPress={reload} style={styles.again} />
                  <Button look="link" label="← Назад" onPress={goBack} />
                </>
              }
            />
          )}
        </View>
      )}
      {/* Beside the outing, which a reload replaces: what was typed into a sheet outlives it. */}
      {record ? (
        <>
          <OutingSheets
            outing={outing}
            record={record}
            analysis={analysis}
            sheets={sheets}
            onChange={change}
            onSplit={reload}
            onGone={goBack}
          />
          <AiCoachSheet
            {...outing}
            visible={sheets.current === 'coach'}
            onClose={() => sheets.close('coach')}
            splits={analysis.splits}
            avgKmh={averageSpeed(record, analysis.stats)}
            hrMax={analysis.hrMax}
            hasHr={analysis.zones !== null}
            onBusyChange={setCoachBusy}
          />
        </>
      ) : null}
    </>
  );
}

/** A link may ask for the share sheet. It opens once, and not again after a reload. */
function useShareRequest(isDue: boolean, open: (sheet: 'share') => void) {
  const isServed = useRef(false);
  useEffect(() => {
    if (!isDue || isServed.current) return;
    const timer = setTimeout(() => {
      isServed.current = true;
      open('share');
    }, SHARE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isDue, open]);
}

const styles = StyleSheet.create({
  outing: { flex: 1, overflow: 'hidden' },
  back: { position: 'absolute', left: 14, zIndex: 1 },
  again: { marginTop: 18, minWidth: 180 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
