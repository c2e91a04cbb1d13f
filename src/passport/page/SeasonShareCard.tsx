import { Image } from 'expo-image';
import { memo, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { mediaUri } from '@/core/api/mediaHosts';
import { dotted, initials } from '@/core/text/names';
import { memberCode } from '@/profile/ostraId';
import { WEB_ORIGIN } from '@/settings';
import { Column, Row } from '@/ui/layout';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type PassportStats } from '../records';
import { RegionsMap } from '../regions/RegionsMap';
import { OUTINGS, REGIONS } from './figures';
import { figuresText } from './share';

const HOST = WEB_ORIGIN.replace(/^https?:\/\//, '');
const { acc } = C_DARK;

/** The picture that is shared. It is always drawn, to the left of the screen: a page cannot be scrolled that way. */
export const SeasonShareCard = memo(function SeasonShareCard({
  data,
  innerRef,
}: {
  data: PassportStats;
  innerRef: Ref<View>;
}) {
  const { name, avatarUrl, city, number, ostraId } = data.user ?? {};
  const { km, hours, outings, citiesCount, cities } = data.summary ?? {};
  return (
    <View aria-hidden style={styles.offScreen}>
      <View ref={innerRef} collapsable={false} style={styles.card}>
        <Row gap={16}>
          <Column style={styles.avatar}>
            {avatarUrl ? (
              <Image
                source={mediaUri(avatarUrl)}
                loading="eager"
                accessibilityLabel=""
                style={StyleSheet.absoluteFill}
              />
            ) : (
              <Txt kind="title" color={acc}>
                {initials(name)}
              </Txt>
            )}
          </Column>
          <Column grow gap={0}>
            <Txt kind="label" color={acc} style={styles.brand}>
              OSTRA.VELUND
            </Txt>
            <Txt kind="display" color="#fff" lines={1}>
              {name || 'Райдер'}
            </Txt>
            {city ? <Txt color={C_DARK.mu}>{city}</Txt> : null}
          </Column>
          {number != null && number !== '' ? (
            <Txt kind="display" color={acc} style={styles.number}>
              №{number}
            </Txt>
          ) : null}
        </Row>
        <Row wrap>
          {figuresText([km, 'км'], [hours, 'ч'], [outings, OUTINGS], [citiesCount, REGIONS]).map((chip) => (
            <Txt key={chip} kind="h1" color="#ffb59a" style={styles.chip}>
              {chip}
            </Txt>
          ))}
        </Row>
        <RegionsMap compact visited={cities} />
        <Txt kind="caption" color={C_DARK.mu3} center>
          {dotted(`Мой сезон в OSTRA.VELUND · ${HOST}`, ostraId && memberCode(ostraId))}
        </Txt>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  offScreen: { position: 'absolute', top: 0, left: -2000, pointerEvents: 'none' },
  card: {
    width: 600,
    gap: 18,
    padding: 28,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: acc + '66',
    backgroundColor: '#14161a',
  },
  avatar: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    borderWidth: 2,
    borderColor: acc,
    overflow: 'hidden',
  },
  brand: { letterSpacing: 2.4 },
  number: {
    flexShrink: 0,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: acc,
  },
  chip: { paddingHorizontal: 14, paddingVertical: 8, borderRadius: 12, backgroundColor: acc + '24' },
});
