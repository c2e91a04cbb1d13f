import { StyleSheet, Text, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { Section } from '@/events/page/Section';
import { Icon } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { SmartImage } from '@/ui/media/SmartImage';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, HUE, ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Subheading } from '../page/Card';
import { nightsText } from './days';
import { levelOf } from './levels';
import { isAllIncluded } from './offer';
import { matesText } from './progress';
import { TOUR_ACCENT, type TourProps } from './tour';

// What the organiser tells of the tour.

export function AboutTour({ ctx: { event } }: TourProps) {
  const highlights = listOf(event.tourInfo?.highlights);
  if (!event.description && highlights.length === 0) return null;
  return (
    <Section title="О туре">
      {event.tourInfo?.tagline ? <Txt kind="h1">{event.tourInfo.tagline}</Txt> : null}
      {event.description ? <Txt color={C.mu}>{event.description}</Txt> : null}
      {highlights.length > 0 ? (
        <Row wrap style={styles.tiles}>
          {highlights.map(({ title, text }, i) => (
            <Panel key={i} gap={2} style={styles.tile}>
              <Oswald size={18} color={TOUR_ACCENT}>
                {title}
              </Oswald>
              {text ? <Txt kind="note">{text}</Txt> : null}
            </Panel>
          ))}
        </Row>
      ) : null}
    </Section>
  );
}

export function Included({ ctx: { event } }: TourProps) {
  const services = listOf(event.includedServices);
  const apart = listOf(event.tourInfo?.notIncluded);
  if (services.length === 0 && apart.length === 0) return null;
  return (
    <Section title="Стоимость включает">
      <Panel>
        {services.length > 0 ? (
          <>
            {isAllIncluded(event) ? <Txt kind="h2">Всё включено — без доплат на месте</Txt> : null}
            <Row wrap style={styles.tiles}>
              {services.map(({ label, count }, i) => (
                <Row key={i} gap={6} style={styles.service}>
                  <Icon name="checkmark" size={18} color={HUE.green} />
                  <Txt>{count ? `${label} ×${count}` : label}</Txt>
                </Row>
              ))}
            </Row>
          </>
        ) : null}
        {apart.length > 0 ? (
          <Txt kind="bodySm" color={C.mu}>
            <Text style={styles.bold}>Оплачивается отдельно: </Text>
            {apart.join(', ')}.
          </Txt>
        ) : null}
      </Panel>
    </Section>
  );
}

export function Stay({ ctx: { event }, tour }: TourProps) {
  const stay = event.tourInfo?.stay;
  const rooms = listOf(event.viewer?.rooming);
  if (!stay && rooms.length === 0) return null;
  return (
    <Section title="Проживание" hint={tour.nights > 0 && nightsText(tour.nights)}>
      {rooms.map(({ room, stay: where, mates }, i) => (
        <Panel key={i} flush>
          <ListRow
            icon="bed"
            color={TOUR_ACCENT}
            title={dotted(`Ваш номер: ${room ?? ''}`, where)}
            sub={matesText(mates)}
          />
        </Panel>
      ))}
      {stay ? (
        <Panel flush>
          {stay.photo ? <SmartImage uri={stay.photo} style={styles.photo} /> : null}
          <Column gap={10} style={styles.stay}>
            {stay.name ? (
              <Oswald size={19} caps>
                {stay.name}
              </Oswald>
            ) : null}
            {stay.about ? <Txt color={C.mu}>{stay.about}</Txt> : null}
            {stay.options?.length ? (
              <Row wrap style={styles.tiles}>
                {stay.options.map(({ photo, title, text, price }, i) => (
                  <Panel key={i} flush style={[styles.tile, styles.option]}>
                    {photo ? <SmartImage uri={photo} style={styles.roomPhoto} /> : null}
                    <Column gap={2} style={styles.room}>
                      <Txt weight="700">{title}</Txt>
                      {text ? <Txt kind="note">{text}</Txt> : null}
                      {price ? (
                        <Txt kind="bodySm" weight="700" color={TOUR_ACCENT}>
                          {price}
                        </Txt>
                      ) : null}
                    </Column>
                  </Panel>
                ))}
              </Row>
            ) : null}
            {stay.amenities?.length ? (
              <Row wrap gap={6}>
                {stay.amenities.map((amenity, i) => (
                  <Pill key={i} label={amenity} />
                ))}
              </Row>
            ) : null}
          </Column>
        </Panel>
      ) : null}
    </Section>
  );
}

export function Audience({ ctx: { event } }: TourProps) {
  const level = levelOf(event.skillLevel);
  const note = event.tourInfo?.levelNote;
  const requirements = listOf(event.requirements);
  if (!level && !note && requirements.length === 0) return null;
  return (
    <Section title="Для кого этот тур">
      <Panel>
        {level || note ? (
          <Row gap={12}>
            {level?.bars ? (
              <Row gap={3} style={styles.bars}>
                {[1, 2, 3].map((n) => (
                  <View
                    key={n}
                    style={[
                      styles.bar,
                      { height: 6 + n * 7, backgroundColor: n <= level.bars ? level.color : ink(0.12) },
                    ]}
                  />
                ))}
              </Row>
            ) : null}
            <Column grow gap={2}>
              {level ? <Txt kind="h2">{level.label}</Txt> : null}
              {note ? <Txt kind="note">{note}</Txt> : null}
            </Column>
          </Row>
        ) : null}
        {requirements.length > 0 ? <Subheading>Требования к участнику</Subheading> : null}
        {requirements.map(({ label, frequency }, i) => (
          <Txt key={i} color={C.mu}>
            — {frequency ? `${label} (${frequency})` : label}
          </Txt>
        ))}
      </Panel>
    </Section>
  );
}

const styles = StyleSheet.create({
  tiles: { alignItems: 'stretch' },
  tile: { flexGrow: 1, flexBasis: 130 },
  service: { width: '47%', alignItems: 'flex-start' },
  bold: { fontWeight: '800', color: C.text },
  photo: { width: '100%', height: 170 },
  stay: { padding: 14 },
  option: { backgroundColor: C.bg3 },
  roomPhoto: { width: '100%', height: 90 },
  room: { padding: 10 },
  bars: { alignItems: 'flex-end' },
  bar: { width: 7, borderRadius: 2 },
});
