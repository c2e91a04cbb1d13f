/*
 * Shows a rider's readiness as a gauge that opens a sheet with the items behind the count. The
 * sheet serves two readers. Riders looking at their own readiness see which items are done and get
 * a button on each that is not; for anybody else's the marks are neutral, and a single button
 * leads to the viewer's own passport. The buttons that navigate share `go`, which closes the sheet
 * first.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { goToTab } from '@/core/links/goBack';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { afterSheet } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Gauge } from './Gauge';
import { READINESS_ITEMS } from './readiness';
import { type RiderReadiness } from './records';

/** The gauge as a button, with the sheet that explains it. */
export function ReadinessBattery({ readiness, w = 30 }: { readiness?: RiderReadiness | null; w?: number }) {
  const [open, setOpen] = useState(false);
  // Covers null, undefined and a readiness without `n`, while an `n` of 0 passes and is drawn as
  // an empty gauge. The return comes after `useState`, so that the hook runs on each render.
  if (readiness?.n == null) return null;
  const { n } = readiness;
  // The presence of the key decides, not its value: `{ n: 1, profile: false }` is the viewer's
  // own, `{ n: 3 }` is somebody else's. Testing the value would show riders with an unfinished
  // profile the sheet meant for strangers.
  const isOwn = 'profile' in readiness;

  const go = (route: string) => {
    setOpen(false);
    // Navigation is handed to `afterSheet` instead of running at once, as the sheet has only just
    // been told to close. '/garage' goes through `goToTab`; the other routes are pushed, so that
    // going back returns to the screen with the gauge.
    afterSheet(() => (route === '/garage' ? goToTab(route) : router.push(route)));
  };

  // In the own sheet an item whose field is absent counts as not done and gets its button, just
  // like one that is false. For another rider `Mark` receives null whatever the fields hold.
  return (
    <>
      <Pressable
        role="button"
        aria-label={`Готовность к выездам: ${n} из 5. Подробнее`}
        hitSlop={10}
        onPress={() => setOpen(true)}
      >
        <Gauge n={n} w={w} />
      </Pressable>
      <AppSheet visible={open} onClose={() => setOpen(false)} title="Готовность к выездам" scroll>
        <Column gap={T.space.md} style={styles.content}>
          <Row gap={T.space.md} style={styles.count}>
            <Gauge n={n} w={56} />
            <Txt kind="display">{n} из 5</Txt>
          </Row>
          <Txt kind="bodySm" color={C.mu} center>
            {isOwn
              ? 'Тахометр у вашего имени видят другие райдеры и организаторы. Каждый выполненный пункт — одно деление. Заполненный профиль помогает организатору собрать группу и подобрать гида.'
              : 'Тахометр показывает, насколько профиль райдера готов к выездам. Каждый выполненный пункт — одно деление. Какие пункты выполнены, видит только сам райдер.'}
          </Txt>
          {READINESS_ITEMS.map(({ key, label, line, button, route }) => (
            <Row key={key} gap={T.space.md} style={styles.item}>
              <Mark done={isOwn ? Boolean(readiness[key]) : null} />
              <Column grow gap={2}>
                <Txt kind="h2">{label}</Txt>
                <Txt kind="note">{line}</Txt>
              </Column>
              {isOwn && !readiness[key] ? (
                <Button
                  small
                  look="tinted"
                  label={button}
                  spoken={`${button}: ${label}`}
                  onPress={() => go(route)}
                />
              ) : null}
            </Row>
          ))}
          {isOwn ? null : <Button label="Проверить свою готовность" onPress={() => go('/passport/me')} />}
        </Column>
      </AppSheet>
    </>
  );
}

/** null: only the rider knows. */
const Mark = ({ done }: { done: boolean | null }) =>
  done ? (
    <Icon name="checkmark-circle" size={22} color={C.grn} label="Выполнено" />
  ) : (
    <Icon name={done === null ? 'remove' : 'ellipse-outline'} size={22} color={C.mu2} />
  );

/**
 * Each item carries its own line on top, which also parts the first one from the text above it.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: T.space.lg },
  count: { justifyContent: 'center' },
  item: { paddingTop: T.space.md, borderTopWidth: 1, borderTopColor: C.brd },
});
