/*
 * Heads the details of a club's or an event's chat: the portrait, the quick tiles and, by the
 * rider's rights, settings and invitations. `canManage` brings the settings panel and the closing
 * hint, `canInvite` the invitation card, each without regard to the other. The icon can be changed
 * from the portrait and from the settings; both go through `changeIcon` and share one busy flag.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { AVA_RADIUS } from '@/ui/media/Avatar';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ChatPicture } from '../ChatPicture';
import { Portrait, PORTRAIT_SIZE, Quick, SettingRow } from './controls';
import { groupLine, iconState, type Info, isClub } from './details';
import { iconMenu, modeMenu } from './groupSettings';
import { InviteCard } from './InviteCard';
import { QuickRow } from './QuickRow';

/** A club's or an event's chat, with as much of its settings as the rider has a right to. */
export function GroupTop({ info }: { info: Info }) {
  const { event, canManage, canInvite } = info.chat;
  const [isIconBusy, run] = useAction();
  const inClub = isClub(info);
  // `event` holds the chat's subject for clubs too, so this id goes into the `/team/` path as well
  // as into `/event/`.
  const subjectId = event?.id ?? '';
  // Who may write can be set only for an event's chat that isn't read-only. The icon's row takes
  // its divider from this as well, since without the mode row it is the first in the panel.
  const hasMode = !inClub && !event?.readOnly;
  // The settings row isn't disabled during a change, so the check has to be here. `run` is handed
  // to the menu so that its work shows as busy in this component.
  const changeIcon = () => (isIconBusy ? undefined : iconMenu(info, run));
  // In the mode row any value but `ANNOUNCE`, a missing one included, reads as everybody being
  // able to write.
  return (
    <>
      <Portrait title={event?.title} line={groupLine(info)}>
        <ChatIcon info={info} busy={isIconBusy} onChange={changeIcon} />
      </Portrait>
      <QuickRow info={info}>
        {inClub ? (
          <Quick
            icon="people-outline"
            label="клуб"
            onPress={() => router.navigate(apiPath`/team/${subjectId}`)}
          />
        ) : (
          <Quick
            icon="flag-outline"
            label="событие"
            onPress={() => router.navigate(apiPath`/event/${subjectId}`)}
          />
        )}
      </QuickRow>
      {canManage ? (
        <Panel flush>
          {hasMode ? (
            <SettingRow
              icon="create-outline"
              label="Кто пишет"
              value={event?.mode === 'ANNOUNCE' ? 'только организаторы' : 'все участники'}
              onPress={() => modeMenu(info)}
            />
          ) : null}
          <SettingRow
            divided={hasMode}
            icon="image-outline"
            label="Значок чата"
            value={iconState(info.chat)}
            onPress={changeIcon}
          />
        </Panel>
      ) : null}
      {canInvite ? <InviteCard info={info} /> : null}
      {canManage ? (
        <Txt kind="note">
          {inClub
            ? 'Нажмите на участника, чтобы написать ему или отстранить от чата. Роли — администратор, модератор — назначаются в самом клубе: кнопка «клуб».'
            : 'Нажмите на участника, чтобы написать ему или отстранить от чата. Роли — со-организатор, модератор, маршал — назначаются в самом событии: кнопка «событие».'}
        </Txt>
      ) : null}
    </>
  );
}

/**
 * Without the right to manage, the picture is announced as a plain image; with it, as a button
 * that says it can be changed.
 */
function ChatIcon({ info: { chat }, busy, onChange }: { info: Info; busy: boolean; onChange: () => void }) {
  const picture = <ChatPicture chat={chat} size={PORTRAIT_SIZE} />;
  if (!chat.canManage) {
    return (
      <View accessible role="img" aria-label="Значок чата">
        {picture}
      </View>
    );
  }
  // During a change a veil with a spinner takes the place of the camera badge, and `disabled`
  // stops further presses.
  return (
    <Pressable role="button" aria-label="Значок чата. Изменить" disabled={busy} onPress={onChange}>
      {picture}
      <View style={[styles.centred, busy ? styles.veil : styles.badge]}>
        {busy ? <Spinner color="#fff" /> : <Icon name="camera" size={15} color={C.onAcc} />}
      </View>
    </Pressable>
  );
}

/**
 * The veil takes its corners from the same size as the picture, so both must change together. The
 * badge is a circle, 32 wide with a radius of 16, that reaches past the picture's corner; its
 * border in the background's colour sets it apart from the picture.
 */
const styles = StyleSheet.create({
  centred: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
  veil: {
    ...StyleSheet.absoluteFill,
    borderRadius: AVA_RADIUS(PORTRAIT_SIZE),
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  badge: {
    right: -6,
    bottom: -4,
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 2,
    borderColor: C.bg,
    backgroundColor: C.acc,
  },
});
