import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { openWebAddress } from '@/core/links/links';
import { siteLink } from '@/service/provider/contacts';
import { type ProviderRecord } from '@/service/provider/records';
import { priceFromText, roleOf } from '@/service/provider/vocabulary';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { openActions } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ratingWithCount, serviceChips } from './facts';

const openPage = ({ id }: ProviderRecord) => router.navigate(apiPath`/provider/${id}`);

function tellLocked(provider: ProviderRecord): void {
  const site = provider.contacts?.site;
  openActions({
    title: 'Контакты скрыты',
    subtitle: 'Телефон появится после подтверждения бизнеса владельцем.',
    cancelLabel: 'Закрыть',
    items: [
      site && {
        icon: 'globe-outline',
        label: 'Открыть сайт',
        onPress: () => void openWebAddress(siteLink(site)).catch(() => {}),
      },
      {
        icon: 'information-circle-outline',
        label: 'Подробнее о провайдере',
        onPress: () => openPage(provider),
      },
    ],
  });
}

type ProviderCardProps = { provider: ProviderRecord; onContacts: (provider: ProviderRecord) => void };

export function ProviderCard({ provider, onContacts }: ProviderCardProps) {
  const { name, avatarUrl, claimed, bio, contactsLocked } = provider;
  const role = roleOf(provider);
  const rating = ratingWithCount(provider);
  const price = priceFromText(provider);
  const chips = serviceChips(provider);
  return (
    <Panel flush>
      <ListRow
        oneLine
        title={name ?? ''}
        left={<Avatar uri={avatarUrl} name={name} size={46} />}
        onPress={() => openPage(provider)}
      >
        <Row wrap style={styles.marks}>
          {role.label ? <Pill small {...role} color={C.acc} /> : null}
          {claimed === false ? <Pill small label="не подтверждено" color={C.gold} /> : null}
          {rating ? (
            <Row gap={3}>
              <Icon name="star" size={12} color={C.gold} label="Оценка" />
              <Txt kind="caption">{rating}</Txt>
            </Row>
          ) : null}
          {price ? (
            <Txt kind="caption" color={C.mu}>
              {price}
            </Txt>
          ) : null}
        </Row>
      </ListRow>
      <Column gap={10} style={styles.body}>
        {chips.length ? (
          <Row wrap gap={6}>
            {chips.map((label) => (
              <Pill key={label} label={label} />
            ))}
          </Row>
        ) : null}
        {bio ? (
          <Txt kind="bodySm" color={C.mu} lines={3}>
            {bio}
          </Txt>
        ) : null}
        <Button
          look="tinted"
          label="Связаться"
          spoken={`Связаться: ${name ?? ''}`}
          icon={contactsLocked ? 'lock-closed' : 'chatbubble-ellipses'}
          onPress={() => (contactsLocked ? tellLocked(provider) : onContacts(provider))}
        />
      </Column>
    </Panel>
  );
}

const styles = StyleSheet.create({
  marks: { rowGap: 4, marginTop: 2 },
  body: { paddingHorizontal: 14, paddingBottom: 14 },
});
