import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet, type View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { sameId } from '@/core/api/record';
import { getOwnerId } from '@/core/api/token';
import { useGoBack } from '@/core/links/goBack';
import { useLoad } from '@/core/load/load';
import { usePressLock } from '@/core/load/pressLock';
import { useOnReturn } from '@/core/load/screenFocus';
import { IconButton } from '@/ui/controls/IconButton';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen } from '@/ui/screen';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { Spinner } from '@/ui/Spinner';
import { Txt } from '@/ui/Txt';

import { type PassportOuting } from '../records';
import { Action, ActionsRow, useRiderActions } from './ActionsRow';
import { loadPassport, type Passport } from './loadPassport';
import { moreMenu } from './moreMenu';
import { RiderPassport } from './RiderPassport';
import { SeasonShareCard } from './SeasonShareCard';
import { sharePassport } from './share';

/** Of another rider's outings only events can be opened. */
function outingPath({ src, id }: PassportOuting, isOwner: boolean): string | null {
  if (isOwner) return src === 'RIDE' ? apiPath`/outing?rideId=${id}` : apiPath`/outing?eventId=${id}`;
  return src === 'EVENT' ? apiPath`/event/${id}` : null;
}

/** The viewer's own passport always opens in its own form. */
function useOwnForm(id: string) {
  useEffect(() => {
    let isShown = true;
    getOwnerId().then(
      (ownerId) => isShown && sameId(ownerId, id) && router.replace('/passport/me'),
      () => {},
    );
    return () => void (isShown = false);
  }, [id]);
}

export function PassportScreen() {
  const { id, add } = useLocalSearchParams<{ id?: string; add?: string }>();
  // Another id is another screen: nothing that was loaded or asked for one rider can reach the next.
  return <RiderPage key={id} id={id || 'me'} add={add === '1'} />;
}

function RiderPage({ id, add }: { id: string; add: boolean }) {
  const isOwner = id === 'me';
  const query = useLoad<Passport>(id, (show) => loadPassport(isOwner ? null : id).then(show));
  const { data: passport, reload } = query;
  useOnReturn(reload);
  // What is shown stays through a failure, and its buttons may be behind the times.
  useErrorToast(passport && query.error, 'обновить');
  const can = useRiderActions(id, passport, reload, add && !isOwner);
  const [sharing, locked] = usePressLock();
  const card = useRef<View>(null);
  const goBack = useGoBack();
  useOwnForm(id);

  const stats = passport?.stats;
  const footer = isOwner ? (
    <Txt kind="note" center style={styles.note}>
      Так ваш паспорт видят другие райдеры и бренды. Соцсети и приватность — в настройках.
    </Txt>
  ) : null;
  return (
    <Screen
      title="Паспорт райдера"
      onBack={goBack}
      right={
        <>
          {stats && !isOwner ? (
            <IconButton
              icon="ellipsis-horizontal"
              label="Ещё: пожаловаться или заблокировать"
              onPress={() => moreMenu(id, stats.user?.name, goBack)}
            />
          ) : null}
          <IconButton
            icon="share-outline"
            label="Поделиться"
            disabled={!stats}
            busy={sharing}
            onPress={() => stats && void locked(() => sharePassport(stats, card.current))}
          />
        </>
      }
    >
      {stats ? <SeasonShareCard data={stats} innerRef={card} /> : null}
      {!passport ? (
        <Loaded
          query={query}
          notFound="Райдер не найден"
          placeholder={<Spinner size="large" style={styles.spinner} />}
        >
          {() => null}
        </Loaded>
      ) : stats ? (
        <RiderPassport
          data={stats}
          posts={passport.posts}
          isOwner={isOwner}
          actions={
            isOwner ? (
              <Action
                label="Редактировать профиль"
                icon="create-outline"
                onPress={() => router.navigate('/profile')}
              />
            ) : (
              <ActionsRow passport={passport} can={can} />
            )
          }
          note={passport.mutual > 0 ? `Общих друзей: ${passport.mutual}` : null}
          footer={footer}
          onAddPost={() => router.navigate('/posts/create')}
          onPostPress={(post) => router.navigate(apiPath`/posts/${post.id}`)}
          opener={(outing) => {
            const path = outingPath(outing, isOwner);
            return path ? () => router.navigate(path) : undefined;
          }}
          onTeamPress={(team) => router.navigate(apiPath`/team/${team.id!}`)}
          onMotoPress={isOwner ? (vehicle) => router.navigate(apiPath`/garage/${vehicle.id}`) : undefined}
          onEditPro={() => router.navigate('/pro-achievements')}
        />
      ) : (
        <LuxEmpty icon="lock-closed-outline" title="Профиль скрыт настройками приватности" />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  spinner: { marginTop: 80 },
  note: { marginTop: 16, paddingHorizontal: 16 },
});
