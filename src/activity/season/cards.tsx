import { router } from 'expo-router';
import { StyleSheet } from 'react-native';

import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { LuxButton, LuxCard, LuxEmpty, PressScale, Shimmer, ShimmerList } from '@/ui/lux';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const planRide = () => router.navigate('/organizer/create-friendly');

type WayProps = {
  icon: IconName;
  tone: 'accent' | 'gold';
  title: string;
  text: string;
  spoken: string;
  onPress: () => void;
};

const Way = ({ icon, tone, title, text, spoken, onPress }: WayProps) => (
  <PressScale role="button" aria-label={spoken} onPress={onPress}>
    <LuxCard tone={tone}>
      <Row gap={12} style={styles.way}>
        <IconTile icon={icon} color={tone === 'gold' ? C.gold : C.acc} size={44} />
        <Column grow gap={3}>
          <Txt kind="h2">{title}</Txt>
          <Txt kind="note" color={C.mu}>
            {text}
          </Txt>
        </Column>
        <Icon name="chevron-forward" size={16} color={C.mu2} />
      </Row>
    </LuxCard>
  </PressScale>
);

export const PlanCard = () => (
  <Way
    icon="calendar"
    tone="accent"
    title="Планируй выходные правильно"
    text="Запланируй выезд с друзьями заранее: автоприглашения, ответ на приглашение, онлайн-трекинг друзей и новые маршруты"
    spoken="Запланировать выезд с друзьями"
    onPress={planRide}
  />
);

export const RatingCard = () => (
  <Way
    icon="podium"
    tone="gold"
    title="Рейтинг"
    text="зачёт сезона · подиум · команды"
    spoken="Открыть рейтинг"
    onPress={() => router.navigate('/rating')}
  />
);

export const EmptySeason = ({ importing, onImport }: { importing: boolean; onImport: () => void }) => (
  <LuxEmpty
    icon="trail-sign-outline"
    title="Пока нет выездов"
    sub="Зарегистрируйтесь на событие, запишите поездку или загрузите файл — всё появится здесь"
    action={
      <Column gap={4} style={styles.offers}>
        <LuxButton
          icon="people"
          label="Позвать друзей на выезд"
          accessibilityLabel="Создать совместный выезд"
          onPress={planRide}
        />
        <Button
          look="link"
          label="Катались с Garmin? Загрузите трек файлом"
          spoken="Загрузить трек файлом"
          busy={importing}
          onPress={onImport}
        />
      </Column>
    }
  />
);

export const SeasonPlaceholder = () => (
  <Column gap={12} style={styles.placeholder}>
    <Row>
      <Shimmer height={36} radius={T.radius.pill} style={styles.chip} />
      <Shimmer height={36} radius={T.radius.pill} style={styles.chip} />
    </Row>
    <Shimmer height={190} />
    <Row gap={10}>
      <Shimmer height={72} style={styles.tile} />
      <Shimmer height={72} style={styles.tile} />
    </Row>
    <ShimmerList count={3} height={62} />
  </Column>
);

const styles = StyleSheet.create({
  way: { padding: 14 },
  offers: { alignSelf: 'stretch', marginTop: 18, marginHorizontal: -10 },
  placeholder: { paddingHorizontal: 16, paddingTop: 6 },
  chip: { width: 108 },
  tile: { flex: 1 },
});
