import { StyleSheet } from 'react-native';

import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ProviderRecord } from './records';
import { priceFromText, ratingText, roleOf } from './vocabulary';

export function ProviderHead({ provider }: { provider: ProviderRecord }) {
  const role = roleOf(provider);
  const rating = ratingText(provider);
  const price = priceFromText(provider);
  return (
    <Column gap={12}>
      <Row gap={14}>
        <Avatar uri={provider.avatarUrl} name={provider.name} size={72} />
        <Column grow gap={6}>
          <Txt role="heading" kind="title">
            {provider.name}
          </Txt>
          <Row wrap gap={6}>
            {role.label ? <Pill {...role} color={C.acc} /> : null}
            {provider.claimed === false ? <Pill label="не подтверждено" color={C.gold} /> : null}
            {provider.city ? (
              <Row gap={2}>
                <Icon name="location-outline" size={14} color={C.mu} />
                <Txt kind="bodySm" color={C.mu}>
                  {provider.city}
                </Txt>
              </Row>
            ) : null}
          </Row>
        </Column>
      </Row>
      {rating || price ? (
        <Row>
          {rating ? (
            <Row wrap grow gap={5}>
              <Icon name="star" size={16} color={C.gold} label="Оценка" />
              <Txt weight="700">{rating}</Txt>
              {provider.ratingExternal ? <Txt kind="note">по данным открытых источников</Txt> : null}
            </Row>
          ) : null}
          {price ? (
            <Txt kind="h1" style={styles.price}>
              {price}
            </Txt>
          ) : null}
        </Row>
      ) : null}
    </Column>
  );
}

const styles = StyleSheet.create({ price: { marginLeft: 'auto' } });
