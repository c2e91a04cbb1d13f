/*
 * Shows a sheet that gathers the ways to find riders: the rider's own code, scanning, the people
 * of a shared event, suggestions, the phone book and an invitation. The people come from an
 * `offers` store, which is loaded when the sheet becomes visible and through which rows add or
 * dismiss them. A successful request is then reported through `onChanged`. Steps that lead to
 * another screen go through `leaveFor`, which closes this sheet first.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';

import { webLink } from '@/core/links/links';
import { useStore } from '@/core/state/store';
import { dotted } from '@/core/text/names';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { canScanQr } from '@/ui/qr/scanning';
import { shareText } from '@/ui/shareText';
import { afterSheet, useAction } from '@/ui/sheets';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { shortDate } from '../dates';
import { CandidateRow } from './CandidateRow';
import { isAddable } from './candidates';
import { MyCodeCard } from './MyCodeCard';
import { createOffers } from './offers';
import { type RiderCandidate } from './records';
import { Rows } from './Rows';

/**
 * Shares over the open sheet, unlike the steps that go through `leaveFor`.
 */
const inviteToApp = () =>
  void shareText(
    `Я катаюсь с OSTRA.VELUND — треки, выезды и гонки в одном приложении. Присоединяйся: ${webLink('')}`,
  );

type FindRidersSheetProps = {
  visible: boolean;
  onClose: () => void;
  /** null for the rider's latest event. */
  coridersEventId: string | null;
  /**
   * Called through `leaveFor`, that is, after `onClose`; the caller need not close the sheet
   * itself.
   */
  onBook: () => void;
  /** A friend request has gone through. */
  onChanged: () => void;
};

/** Every way of finding riders, in one place. */
export function FindRidersSheet({
  visible,
  onClose,
  coridersEventId,
  onBook,
  onChanged,
}: FindRidersSheetProps) {
  // The function itself is passed, so React calls it once, on mount. The same store then survives
  // closing and reopening for as long as the component stays mounted.
  const [offers] = useState(createOffers);
  const { event, riders, suggestions } = useStore(offers.state);
  // Covers only the button that adds everybody; each row has a busy flag of its own.
  const [addingAll, run] = useAction();
  useEffect(() => {
    // Runs on each opening, and again if the event changes while the sheet is open. A hidden sheet
    // asks for nothing.
    if (visible) void offers.load(coridersEventId);
  }, [visible, coridersEventId, offers]);

  // Gives back a press handler, so nothing happens until the tap. `onClose` has to precede
  // `afterSheet`, because `next` is meant to run once this sheet has gone, not on top of it.
  const leaveFor = (next: () => void) => () => {
    if (!visible) return; // a second tap, on a sheet that is on its way out
    onClose();
    afterSheet(next);
  };
  // The props that both lists have in common. `sub` differs between them, and `key` is left to the
  // caller because React wants it given directly, not spread in.
  const rowOf = (person: RiderCandidate, divided: boolean) => ({
    person,
    divided,
    compact: true,
    onOpen: leaveFor(() => openPassport(person.id)),
    // `onChanged` runs only after a successful add. A rejection skips it and reaches the row,
    // which tells the failure.
    onAdd: () => offers.add(person).then(onChanged),
  });
  // Counts those who can still be added, not all who rode along: with five riders of whom three
  // are addable, the button says "Добавить всех · 3". For a single one it is not drawn, as that
  // row's own button does the same.
  const addable = riders.filter(isAddable).length;

  return (
    <PaddedSheet visible={visible} onClose={onClose} title="Найти райдеров">
      <MyCodeCard />
      {canScanQr() ? (
        <Button
          icon="scan-outline"
          label="Сканировать код друга"
          onPress={leaveFor(() => router.navigate('/scan'))}
        />
      ) : (
        <Txt kind="note">
          Чтобы добавить друга по его коду — откройте обычную камеру телефона и наведите на код.
        </Txt>
      )}
      {riders.length > 0 ? (
        <Column gap={6}>
          <SectionTitle>С ВАМИ ЕХАЛИ</SectionTitle>
          <Row>
            <Txt kind="bodySm" weight="600" lines={2} grow>
              {dotted(event?.title || 'Выезд', shortDate(event?.startDate))}
            </Txt>
            {addable > 1 ? (
              <Button
                small
                label={`Добавить всех · ${addable}`}
                spoken={`Добавить всех: ${addable}`}
                busy={addingAll}
                onPress={() => void run(() => offers.addAll().then(onChanged))}
              />
            ) : null}
          </Row>
        </Column>
      ) : null}
      <Rows items={riders}>
        {(person, divided) => (
          <CandidateRow key={person.id} {...rowOf(person, divided)} sub={dotted(person.bike, person.city)} />
        )}
      </Rows>
      <Rows title="ВЫ МОЖЕТЕ ЗНАТЬ" items={suggestions}>
        {(person, divided) => (
          <CandidateRow key={person.id} {...rowOf(person, divided)} sub={person.reasonText ?? null}>
            {person.status === 'none' ? (
              <IconButton
                bare
                icon="close"
                size={32}
                color={C.mu2}
                label={`Скрыть ${person.name || 'подсказку'}`}
                onPress={() => offers.dismiss(person)}
              />
            ) : null}
          </CandidateRow>
        )}
      </Rows>
      <SectionTitle>ЕЩЁ СПОСОБЫ</SectionTitle>
      <Panel flush>
        <ListRow
          icon="book-outline"
          color={C.acc}
          title="Телефонная книга"
          sub="найдёт своих"
          onPress={leaveFor(onBook)}
        />
        <ListRow
          divided
          icon="paper-plane-outline"
          color={C.acc}
          title="Позвать в приложение"
          sub="ссылкой в мессенджер"
          onPress={inviteToApp}
        />
      </Panel>
    </PaddedSheet>
  );
}
