import { StyleSheet, Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { openWebAddress } from '@/core/links/links';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Panel } from '@/ui/layout';
import { openActions, runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { siteLink } from './contacts';
import { type ProviderRecord } from './records';

// A card that was gathered from open sources keeps its contacts locked until its owner has confirmed it.

export function claim(id: Id, reload: () => Promise<void>): void {
  void runAction(() => write.post(apiPath`/providers/${id}/claim`).then(reload), {
    confirm: {
      title: 'Это ваш бизнес?',
      body: 'Отправим заявку на подтверждение. После проверки карточка станет вашей + месяц размещения в подарок: контакты откроются райдерам, услуги и цены — под вашим управлением.',
      confirmLabel: 'Подтвердить бизнес',
      tone: 'accent',
    },
    done: { text: 'Заявка отправлена. Проверим и свяжемся. Статус виден на этой карточке.', tone: 'ok' },
  });
}

type ClaimProps = { pending: boolean; onClaim: () => void };

export function lockedContacts(
  { contacts, claimed }: ProviderRecord,
  { pending, onClaim }: ClaimProps,
): void {
  const site = contacts?.site;
  openActions({
    title: 'Контакты скрыты',
    subtitle: 'Телефон и мессенджеры появятся после того, как владелец подтвердит бизнес.',
    cancelLabel: 'Закрыть',
    items: [
      site && {
        icon: 'globe-outline',
        label: 'Открыть сайт',
        onPress: () => void openWebAddress(siteLink(site)).catch(() => {}),
      },
      !claimed &&
        !pending && {
          icon: 'business-outline',
          label: 'Это мой бизнес',
          sub: 'Подтвердите права и откройте контакты',
          onPress: onClaim,
        },
    ],
  });
}

export const ClaimCard = ({ pending, onClaim }: ClaimProps) =>
  pending ? (
    <Panel style={styles.card}>
      <Icon name="time-outline" color={C.gold} />
      <Txt kind="bodySm">Заявка на подтверждение бизнеса на проверке</Txt>
    </Panel>
  ) : (
    <Pressable role="button" onPress={onClaim}>
      <Panel style={styles.card}>
        <Icon name="ribbon-outline" color={C.gold} />
        <Txt kind="bodySm">
          Это ваш бизнес? <Text style={styles.call}>Подтвердите</Text> — месяц размещения в подарок
        </Txt>
      </Panel>
    </Pressable>
  );

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    borderColor: C.gold + '44',
    backgroundColor: C.gold + '0d',
  },
  call: { fontWeight: '800', color: C.accTxt },
});
