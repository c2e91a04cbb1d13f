/*
 * Shows a rider their own registration: plate, class, admission status, what is left to do before
 * the start, and the ways to pay, download the map or change class. MyRegistration sends a
 * rejected registration to Rejected and draws the full card for any other. In the full card the
 * admission steps give way to start figures as soon as start.entry exists. The cards hold no
 * state: busy flags and map progress are read from ctx, and presses call back into ctx or race.
 */
import { StyleSheet, View } from 'react-native';

import { dotted } from '@/core/text/names';
import { money } from '@/core/text/numbers';
import { classColor, classLabel } from '@/events/classes';
import { openDocuments } from '@/events/page/documents';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Figures } from '@/ui/Figures';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Oswald } from '@/ui/Oswald';
import { openActions, showToast } from '@/ui/sheets';
import { C, HUE, ink, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { RaceRegPattern } from '../page/Livery';
import { Plate } from '../page/Plate';
import { type EntrantProps, type Race, type RaceProps } from '../page/useRace';
import { anotherReceipt, rejectReasonOf } from '../registration/answers';
import { classesToChangeTo, freePlaces } from '../registration/classes';
import { ManageLinks } from '../registration/ManageLinks';
import { startFigures } from '../rules/start';
import { admissionOf, type Step } from './admission';
import { Eyebrow, Footnote } from './cardParts';

/**
 * Offers the classes that classesToChangeTo returns for the rider's present class, and calls
 * changeClass only once one is picked from the sheet. With nothing to offer, a toast explains why
 * and no sheet is opened.
 */
function askChangeClass({ classes, mine, changeClass }: Race): void {
  const others = classesToChangeTo(classes, mine?.reg.classId);
  if (!others.length) return showToast('В других классах нет свободных мест');
  openActions({
    title: 'Сменить класс',
    subtitle: 'Оплата и документы сохранятся, номер выдадим в новом классе',
    items: others.map((cls) => ({
      icon: 'swap-horizontal',
      label: dotted(classLabel(cls.name), freePlaces(cls)),
      onPress: () => changeClass(cls.id),
    })),
  });
}

/**
 * Needs a registration: mine is required here, so callers render it only when there is one. The
 * bottom of the card depends on mine.locked: a locked class gets a footnote, where a published
 * list is named as the cause ahead of a started race, and an unlocked one gets the links through
 * which askChangeClass is reached.
 */
export function MyRegistration({ race, mine }: EntrantProps) {
  const { ctx, event, start, days } = race;
  const { reg } = mine;
  // Handled before anything else, so the steps, payment button and class change below are never
  // offered for a rejected registration.
  if (reg.status === 'REJECTED') return <Rejected race={race} mine={mine} />;

  const color = classColor(reg.class?.name);
  // Step rows are keyed by their icon, so two steps of one registration must not share an icon.
  const { steps, status } = admissionOf(event, reg);
  // Admission alone decides between green and gold, while the words beside the icon come from
  // admissionOf; a change to one has to keep the other in agreement.
  const statusColor = mine.isAdmitted ? HUE.green : readable(C.gold);
  return (
    <Panel gap={12}>
      <RaceRegPattern />
      <Eyebrow>{start.entry ? 'МОЙ СТАРТ' : 'МОЯ РЕГИСТРАЦИЯ'}</Eyebrow>
      <Row gap={14}>
        <Plate number={reg.startNumber} color={color} />
        <Column grow gap={4}>
          <Oswald bold caps size={24} color={readable(color)}>
            {classLabel(reg.class?.name)}
          </Oswald>
          <Row gap={6}>
            <Icon name={mine.isAdmitted ? 'checkmark-circle' : 'time'} size={17} color={statusColor} />
            <Txt weight="700" color={statusColor}>
              {status}
            </Txt>
          </Row>
        </Column>
      </Row>
      {start.entry ? (
        <Figures figures={startFigures(start, days)} />
      ) : (
        steps.map((step) => <StepRow key={step.icon} {...step} />)
      )}
      {mine.paid ? null : (
        <Button
          icon="card"
          label={anotherReceipt(reg) ?? `Оплатить ${money(reg.paymentAmount ?? 0)}`}
          busy={ctx.uploadingPayment}
          onPress={ctx.payRegistration}
        />
      )}
      <Row style={styles.track}>
        <View style={styles.dot} />
        <Txt kind="note" color={C.mu}>{`Запись трека: ${mine.trackNote.toLowerCase()}`}</Txt>
      </Row>
      <Tiles race={race} />
      {mine.locked ? (
        <Footnote>
          {start.published ? 'Класс закреплён: ведомость опубликована' : 'Класс закреплён: гонка началась'}
        </Footnote>
      ) : (
        <ManageLinks ctx={ctx} onChangeClass={() => askChangeClass(race)} />
      )}
    </Panel>
  );
}

/**
 * Applying again reuses the class of the rejected registration: register gets reg.classId, and is
 * not called when that is empty. The plate is drawn struck because the number is no longer the
 * rider's.
 */
const Rejected = ({ race: { ctx, register }, mine: { reg } }: EntrantProps) => (
  <Panel gap={12}>
    <Eyebrow>МОЯ РЕГИСТРАЦИЯ</Eyebrow>
    <Row gap={14}>
      <Plate struck number={reg.startNumber} color={C.mu2} />
      <Column grow gap={2}>
        <Oswald bold size={22} color={C.red}>
          Заявка отклонена
        </Oswald>
        <Txt kind="bodySm" color={C.mu}>
          {dotted(classLabel(reg.class?.name), 'номер освобождён')}
        </Txt>
      </Column>
    </Row>
    <Column gap={4} style={styles.reason}>
      <Txt kind="label" color={C.mu}>
        Причина от организатора
      </Txt>
      <Txt>{rejectReasonOf(reg)}</Txt>
    </Column>
    <Button
      label="Подать заявку заново"
      busy={ctx.regLoading}
      onPress={() => reg.classId && register(reg.classId)}
    />
    <Footnote>Организатор рассмотрит её ещё раз.</Footnote>
  </Panel>
);

const STEP_COLORS = { done: HUE.green, bad: C.red, todo: C.gold, wait: C.mu2 };

function StepRow({ state, icon, title, sub, upload }: Step) {
  const color = STEP_COLORS[state];
  return (
    <Row gap={10}>
      <View style={[styles.mark, { borderColor: color + '66', backgroundColor: color + '1a' }]}>
        <Icon
          name={state === 'done' ? 'checkmark' : state === 'bad' ? 'close' : icon}
          size={15}
          color={readable(color)}
        />
      </View>
      <Column grow gap={0}>
        <Txt weight="700" color={state === 'wait' ? C.mu : C.text}>
          {title}
        </Txt>
        {sub ? <Txt kind="note">{sub}</Txt> : null}
      </Column>
      {upload ? <Button small look="link" label="Загрузить" onPress={() => openDocuments(upload)} /> : null}
    </Row>
  );
}

/**
 * The start list tile exists only once the list is published. Until then the map tile fills the
 * row, since both tiles have flex 1.
 */
function Tiles({ race: { ctx, start, openStartList } }: RaceProps) {
  // The map subtitle is looked up by status in a three-key object, so a new status needs its words
  // there. pct matters only while downloading, as in 'загрузка 40%'.
  const { status, pct } = ctx.mapPack;
  const done = status === 'done';
  return (
    <Row style={styles.tiles}>
      {start.published ? (
        <Tile icon="list" title="Ведомость" sub="порядок старта" onPress={openStartList} />
      ) : null}
      <Tile
        icon={done ? 'cloud-done' : 'map-outline'}
        title="Карта места"
        sub={
          { none: 'скачать для офлайна', downloading: `загрузка ${pct}%`, done: 'работает без сети' }[status]
        }
        done={done}
        disabled={status === 'downloading'}
        onPress={ctx.onDownloadMap}
      />
    </Row>
  );
}

type TileProps = {
  icon: IconName;
  title: string;
  sub: string;
  done?: boolean;
  disabled?: boolean;
  onPress: () => void;
};

/**
 * The handler is called through an arrow so that it receives no press event; a handler with an
 * optional first argument would otherwise take the event for it.
 */
const Tile = ({ icon, title, sub, done, disabled, onPress }: TileProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.tile, done && styles.tileDone, pressed && styles.pressed]}
  >
    <Icon name={icon} size={20} color={done ? HUE.green : C.mu} />
    <Column grow gap={0}>
      <Txt kind="bodySm" weight="700">
        {title}
      </Txt>
      <Txt kind="micro" weight="500" color={done ? HUE.green : C.mu2}>
        {sub}
      </Txt>
    </Column>
  </Pressable>
);

const styles = StyleSheet.create({
  track: {
    padding: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: C.brd2,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: C.mu3 },
  reason: { padding: 12, borderRadius: T.radius.md, backgroundColor: C.red + '14' },
  mark: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    borderWidth: 1,
  },
  tiles: { alignItems: 'stretch' },
  tile: {
    flex: 1,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: ink(0.04),
  },
  tileDone: { borderColor: HUE.green + '88' },
  pressed: { opacity: 0.7 },
});
