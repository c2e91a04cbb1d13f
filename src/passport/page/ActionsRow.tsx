import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { write } from '@/core/api/write';
import { own } from '@/core/ownKey';
import { getAppConfig } from '@/core/session/appConfig';
import { markFeedDirty } from '@/feed/state';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { type ActionOptions, useAction } from '@/ui/sheets';
import { C, HUE, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Passport } from './loadPassport';

type ActionProps = {
  label: string;
  spoken?: string;
  icon?: IconName;
  color?: string;
  filled?: boolean;
  disabled?: boolean;
  onPress?: () => void;
};

/** Three of them share a card's width, so the type is small. One that does not fit takes the next line. */
export const Action = ({ label, spoken, icon, color = C.text, filled, disabled, onPress }: ActionProps) => (
  <MaybeButton
    aria-label={spoken ?? label}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.action, filled && styles.filled, (pressed || disabled) && styles.dim]}
  >
    {icon ? <Icon name={icon} size={14} color={color} /> : null}
    <Txt kind="caption" weight="800" color={filled ? C.onAcc : color} lines={1} maxFontSizeMultiplier={1.2}>
      {label}
    </Txt>
  </MaybeButton>
);

const REMOVAL = {
  title: 'Удалить из друзей?',
  body: 'Райдер пропадёт из вашего списка. Добавить обратно можно в любой момент.',
  confirmLabel: 'Удалить',
  cancelLabel: 'Оставить',
  tone: 'danger',
} as const;

const offerTo = (name?: string | null) => ({
  title: `Добавить ${name || 'райдера'} в друзья?`,
  body: 'Райдер получит заявку уведомлением. Когда её примут, вы будете видеть выезды друг друга и сможете звать кататься.',
  confirmLabel: 'В друзья',
  cancelLabel: 'Не сейчас',
});

/**
 * What a viewer can do with another rider. No answer is read: the reload shows what has come of it. With `offers`
 * (the rider's code was scanned) a stranger is offered the friendship, once.
 */
export function useRiderActions(
  id: string,
  passport: Passport | undefined,
  reload: () => Promise<void>,
  offers: boolean,
) {
  const [busy, run] = useAction();
  const [chatDm, setChatDm] = useState(false);
  useEffect(() => void getAppConfig().then((config) => setChatDm(config?.chatDm === true)), []);

  const act = (call: () => Promise<unknown>, confirm?: ActionOptions['confirm']) =>
    void run(
      async () => {
        await call();
        dropCache('/friends');
        markFeedDirty();
        await reload();
      },
      { confirm },
    );
  const user = passport?.stats?.user;
  const request = () => write.post('/friends/request', { ostraId: user?.ostraId || undefined });
  const friendship = apiPath`/friends/${passport?.friendshipId ?? ''}`;
  const follow = apiPath`/follow/${id}`;

  const wasOffered = useRef(false);
  const offer = useEffectEvent(() => act(request, offerTo(user?.name)));
  const mayOffer = offers && Boolean(user) && passport?.status === 'NONE';
  useEffect(() => {
    if (!mayOffer || wasOffered.current) return;
    wasOffered.current = true;
    offer();
  }, [mayOffer]);

  return {
    busy,
    addF: () => act(request),
    accept: () => act(() => write.post(`${friendship}/accept`)),
    removeF: () => act(() => write.delete(friendship), REMOVAL),
    toggleFollow: () => act(() => (passport?.stats?.isFollowing ? write.delete(follow) : write.post(follow))),
    write: chatDm ? () => void openDm(id) : undefined,
  };
}

export function ActionsRow({
  passport,
  can,
}: {
  passport: Passport;
  can: ReturnType<typeof useRiderActions>;
}) {
  const following = passport.stats?.isFollowing;
  const friend = own<ActionProps>(
    {
      ACCEPTED: { label: 'В друзьях', icon: 'checkmark-circle', color: HUE.green, onPress: can.removeF },
      INCOMING: { label: 'Принять', icon: 'person-add', color: C.accTxt, onPress: can.accept },
      OUTGOING: { label: 'Заявка', icon: 'time', color: C.mu2 },
      NONE: { label: 'В друзья', icon: 'person-add-outline', onPress: can.addF },
    },
    passport.status,
  );
  const follow: ActionProps = following
    ? { label: 'Вы подписаны', spoken: 'Отписаться', icon: 'checkmark', color: HUE.green }
    : { label: 'Подписаться', filled: true };
  return (
    <Row wrap gap={6}>
      {following == null ? null : <Action {...follow} disabled={can.busy} onPress={can.toggleFollow} />}
      {friend ? <Action {...friend} disabled={can.busy} /> : null}
      {can.write ? (
        <Action
          label="Написать"
          spoken="Написать сообщение"
          icon="chatbubble-ellipses-outline"
          onPress={can.write}
        />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({
  action: {
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 5,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
  },
  filled: { borderColor: C.acc, backgroundColor: C.acc },
  dim: { opacity: 0.6 },
});
