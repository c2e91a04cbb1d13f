import { useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { webLink } from '@/core/links/links';
import { useLoad } from '@/core/load/load';
import { getWebPage } from '@/platform/screen/WebPage';
import { type WebPageHandle } from '@/platform/screen/WebPage.types';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type FlyTrackPayload, loadFlyTrack } from './flyTrack';
import { firstOf, FullScreen } from './FullScreen';

const WebPage = getWebPage();
const FLY_PAGE_URL = webLink('/fly/');
const DOWNLOAD_PAGE = webLink('/android').replace(/^https?:\/\//, '');

function typeOf(message: string): unknown {
  try {
    return JSON.parse(message)?.type;
  } catch {
    return undefined;
  }
}

/** A flight over a track. The scene is a page of the web site: the app only hands it the ride. */
export function FlyScreen() {
  const params =
    useLocalSearchParams<Partial<Record<'rideId' | 'eventId' | 'day' | 'mode', string | string[]>>>();
  const owner = {
    rideId: firstOf(params.rideId),
    eventId: firstOf(params.eventId),
    day: firstOf(params.day),
  };
  const goBack = useGoBack();
  const track = useLoad<FlyTrackPayload>(JSON.stringify(owner), (show) => loadFlyTrack(owner).then(show));
  const [page, setPage] = useState<'loading' | 'ready' | 'failed'>('loading');
  const view = useRef<WebPageHandle>(null);
  const isHandedOver = useRef(false);

  useEffect(() => {
    if (page !== 'ready' || !track.data || isHandedOver.current) return;
    isHandedOver.current = true;
    view.current?.call('setTrack', track.data);
  }, [page, track.data]);

  const onReady = () => setPage((now) => (now === 'loading' ? 'ready' : now));
  const error = track.error
    ? (track.error as Error).message || 'Не удалось загрузить трек'
    : page === 'failed' && 'Не удалось открыть 3D-полёт. Проверьте интернет.';
  return (
    <FullScreen onBack={goBack}>
      {!WebPage ? (
        <Notice
          icon="cube-outline"
          title="Нужна новая версия приложения"
          text={`3D-полёт появился в свежих версиях — обновите приложение: iPhone — в App Store, Android — на ${DOWNLOAD_PAGE}.`}
          onBack={goBack}
        />
      ) : error ? (
        <Notice icon="cloud-offline-outline" text={error} onBack={goBack} />
      ) : (
        <>
          <WebPage
            ref={view}
            url={firstOf(params.mode) === 'view' ? `${FLY_PAGE_URL}?mode=view` : FLY_PAGE_URL}
            label="3D-полёт"
            onLoaded={onReady}
            onFailed={() => setPage('failed')}
            onMessage={(message) => {
              if (typeOf(message) === 'ready') onReady();
              if (typeOf(message) === 'close') goBack();
            }}
          />
          {page === 'loading' ? (
            <View style={[StyleSheet.absoluteFill, styles.middle]}>
              <Spinner size="large" />
            </View>
          ) : null}
        </>
      )}
    </FullScreen>
  );
}

type NoticeProps = { icon: IconName; title?: string; text: string; onBack: () => void };

const Notice = ({ icon, title, text, onBack }: NoticeProps) => (
  <Column grow gap={12} style={styles.middle}>
    <Icon name={icon} size={44} color={C_DARK.mu2} />
    {title ? (
      <Txt kind="h1" color={C_DARK.text} center>
        {title}
      </Txt>
    ) : null}
    <Txt color={C_DARK.mu} center>
      {text}
    </Txt>
    <Button label="Назад" onPress={onBack} style={styles.button} />
  </Column>
);

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center', padding: 32 },
  button: { minWidth: 140, marginTop: 8 },
});
