/*
 * Presents the finished ride in a sheet: figures, drawing, notes on what went wrong, engine hours
 * and the ways out. The summary lives in `ride`, not here: edits go through `ride.change` as a
 * whole new summary. Every way of closing runs through `closeSummary`, which gets either a skip or
 * what to do next.
 */
import { type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { formatDate } from '@/core/time/dates';
import { fmtDur } from '@/core/time/rideFormat';
import { haptic } from '@/platform/device/haptics';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon, type IconName } from '@/ui/Icon';
import { LuxButton } from '@/ui/lux';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { MainButton } from '@/ui/sheets/parts';
import { C, T, tone } from '@/ui/theme';

import { type Ride } from '../ride';
import { closeSummary, openDeadRideSheet } from './closeSummary';
import { HoursBlock } from './HoursBlock';
import { RouteDrawing } from './RouteDrawing';
import { asksHours, outingLink, pickVehicle, type RideSummary, type SummaryHours } from './summary';

/**
 * Shared by the sheet and the drawing: the start dot is outlined in this colour, so its ring looks
 * like a gap in the line only while both match.
 */
const BACKGROUND = tone('#111318', '#edebe8');

type SummarySheetProps = { ride: Ride; summary: RideSummary | null; unified: boolean };

/** What the ride was, and the last thing to do: the vehicle's engine hours. */
export function SummarySheet({ ride, summary, unified }: SummarySheetProps) {
  // A null summary hides the sheet and unmounts its content. Dismissing it passes `skip: true`,
  // unlike the buttons inside, which pass only `then`.
  return (
    <AppSheet
      visible={summary !== null}
      onClose={() => void closeSummary(ride, unified, { skip: true })}
      backgroundColor={BACKGROUND}
      maxHeightPct={0.94}
      scroll
    >
      {summary ? <Summary ride={ride} summary={summary} unified={unified} /> : null}
    </AppSheet>
  );
}

const finishedAt = (at: number): string =>
  `${formatDate(at, { day: 'numeric', month: 'long' })}, ${formatDate(at, { hour: '2-digit', minute: '2-digit' })}`;

/**
 * The intersection strips null from `summary`, which the sheet has already ruled out before
 * rendering this.
 */
function Summary({ ride, summary, unified }: SummarySheetProps & { summary: RideSummary }) {
  const { moto, busy } = summary;
  // Replaces only the first point, which is enough for a number from toFixed.
  const decimal = (text: string) => (unified ? text.replace('.', ',') : text);
  // Same rule as in `tileInputs`: 9999 m gives 10.00 and 10 000 m gives 10.0, so the summary and
  // the tile agree on the distance.
  const km = decimal((summary.distM / 1000).toFixed(summary.distM < 10_000 ? 2 : 1));
  // The whole time is mentioned from a minute of rest on, as in `rideTimer`: 600 against 541
  // seconds leaves 59 and adds nothing.
  const rested = summary.totalS - summary.movingS >= 60 ? ` · всего ${fmtDur(summary.totalS)}` : '';
  // The null check is part of this constant so that TypeScript narrows `moto` wherever `hasHours`
  // is tested, including the callbacks in the markup below.
  const hasHours = moto !== null && asksHours(summary);
  // Builds on the summary of this render. Two calls in one handler would both start from it, and
  // the second would carry the old values of what the first had changed; put such fields into one
  // call.
  const change = (what: Partial<RideSummary>) => ride.change({ summary: { ...summary, ...what } });
  const changeHours = (next: SummaryHours) => change({ moto: next });
  // Without an argument `then` is undefined and the sheet just closes. The main button wraps the
  // call in an arrow function, otherwise the press event would arrive as `then`.
  const close = (then?: 'open' | 'share') => void closeSummary(ride, unified, { then });
  // The note about a full phone outranks the one about a missing network, so at most one of them
  // shows; the notes on a short recording and a sleeping app are independent of both. Sharing and
  // opening need a link and a ride that is not queued. An absent maximum becomes a dash, but a
  // maximum of 0 stays 0.
  return (
    <View style={styles.content}>
      <Text style={styles.when}>Финиш · {finishedAt(summary.at)}</Text>
      <Text role="heading" numberOfLines={2} style={styles.title}>
        {summary.title}
      </Text>
      <RouteDrawing art={summary.art} background={BACKGROUND} />
      <View style={styles.main}>
        <Text style={styles.km}>
          {km}
          <Text style={styles.unit}> км</Text>
        </Text>
        <View style={styles.time}>
          <Text style={styles.moving}>{fmtDur(summary.movingS)}</Text>
          <Text style={styles.caption}>в движении{rested}</Text>
        </View>
      </View>
      <View style={styles.figures}>
        <Figure label="средняя, км/ч">{summary.avg ? decimal(summary.avg) : '—'}</Figure>
        <Figure label="максимум, км/ч">{summary.maxKmh ?? '—'}</Figure>
        <Figure label="набор, м">{summary.gain}</Figure>
      </View>
      {summary.unsaved ? (
        <Note icon="warning-outline">
          На телефоне нет места. Освободите его, не закрывая приложение: поездка сохранится сама.
        </Note>
      ) : summary.queued ? (
        <Note icon="cloud-offline-outline">
          Нет сети — поездка сохранена на телефоне и отправится сама, когда появится связь. Пока она ждёт, её
          видно в «Моей активности».
        </Note>
      ) : null}
      {summary.tooShort ? (
        <Note icon="warning-outline">
          Сервер не сохранил поездку: запись слишком короткая. Она осталась на телефоне, её видно в «Моей
          активности».
        </Note>
      ) : null}
      {summary.dead ? (
        <Note icon="warning-outline" onPress={() => void openDeadRideSheet()}>
          Похоже, телефон усыплял приложение во время записи — точек в разы меньше нормы. Нажмите, чтобы
          включить фоновую работу.
        </Note>
      ) : null}
      {hasHours ? (
        <HoursBlock
          moto={moto}
          unified={unified}
          busy={busy}
          onType={(hours) => changeHours({ ...moto, hours })}
          onPick={(vehicle) => {
            // The vehicle and its hours change together, in one new `moto` from `pickVehicle`.
            // HoursBlock calls this only for a vehicle it found and while not busy, so the haptic
            // never answers an ignored tap.
            changeHours(pickVehicle(moto, vehicle));
            haptic('selection');
          }}
          onSkip={() => change({ skipMoto: true })}
        />
      ) : null}
      {!summary.queued && outingLink(summary) ? (
        <View style={styles.ways}>
          <LuxButton
            ghost
            label="Поделиться"
            disabled={busy}
            onPress={() => close('share')}
            style={styles.way}
          />
          <LuxButton
            ghost
            label="Открыть поездку"
            disabled={busy}
            onPress={() => close('open')}
            style={styles.way}
          />
        </View>
      ) : null}
      <MainButton label={mainLabel(hasHours, unified)} tone="accent" busy={busy} onPress={() => close()} />
    </View>
  );
}

/**
 * The label tells whether pressing also records hours; without the hours block there is nothing to
 * record. `unified` only chooses between two wordings.
 */
function mainLabel(hasHours: boolean, unified: boolean): string {
  if (!hasHours) return 'Готово';
  return unified ? 'Сохранить моточасы' : 'Записать моточасы и закрыть';
}

/**
 * Three of these share a row in equal widths. A long value shrinks to stay on its line, while the
 * label may wrap once and its enlargement by the system font setting is capped at 1.2.
 */
const Figure = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.figure}>
    <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
      {children}
    </Text>
    <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.caption}>
      {label}
    </Text>
  </View>
);

/**
 * `onPress` is optional: of the notes above only the one about background work has an action.
 */
type NoteProps = { icon: IconName; onPress?: () => void; children: ReactNode };

const Note = ({ icon, onPress, children }: NoteProps) => (
  <MaybeButton onPress={onPress} style={({ pressed }) => [styles.note, pressed && styles.dim]}>
    <Icon name={icon} size={22} color={C.gold} />
    <Text style={styles.noteText}>{children}</Text>
  </MaybeButton>
);

/**
 * The tint of a note is made by appending '1f' as alpha, about 12%, so `C.gold` has to remain a
 * six-digit hex colour.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 20, paddingTop: 4 },
  when: { ...T.text.bodySm, color: C.mu },
  title: { ...T.text.title, marginTop: 2, color: C.text },
  main: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between', gap: 12 },
  km: { ...T.text.num, fontSize: 44, lineHeight: 50, fontWeight: '900', color: C.text },
  unit: { fontSize: 20, fontWeight: '800', color: C.mu },
  time: { flexShrink: 1, alignItems: 'flex-end', paddingBottom: 5 },
  moving: { ...T.text.num, fontSize: 24, lineHeight: 28, fontWeight: '800', color: C.text },
  caption: { ...T.text.caption, color: C.mu },
  figures: {
    flexDirection: 'row',
    gap: 8,
    marginTop: 8,
    paddingTop: 8,
    borderTopWidth: 1,
    borderTopColor: C.brd2,
  },
  figure: { flex: 1 },
  value: { ...T.text.num, fontSize: 22, lineHeight: 27, fontWeight: '800', color: C.text },
  note: {
    flexDirection: 'row',
    gap: 12,
    marginTop: 12,
    padding: 12,
    borderRadius: T.radius.md,
    backgroundColor: C.gold + '1f',
  },
  noteText: { ...T.text.bodySm, flex: 1, color: C.text },
  // Close together, so that a small phone shows the last button whole.
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 12, marginBottom: -8 },
  way: { flexGrow: 1 },
  dim: { opacity: 0.7 },
});
