import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { type ApiError } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { usePressLock } from '@/core/load/pressLock';
import { SURFACES } from '@/maps/difficulty';
import { Chips, Cta, Field, SwitchRow, TextField } from '@/ui/form';
import { Row } from '@/ui/layout';
import { openConfirm, showError, showToast } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { LevelChips } from '../track/LevelChips';
import { MOST_PHOTOS, newDraft, publishTrack, type SimilarTrack, type TrackDraft } from './publishTrack';
import { TrackPhotos } from './TrackPhotos';

const GROUNDS = SURFACES.map(([key, label]) => ({ key, label }));
const VEHICLES = [
  { key: 'moto', label: 'Мотоцикл' },
  { key: 'quad', label: 'Квадроцикл' },
];
const THANKS = 'Трек на народной карте. Спасибо за вклад в сообщество!';

type PublishTrackSheetProps = {
  visible: boolean;
  onClose: () => void;
  rideId: Id;
  defaultTitle?: string | null;
  vehicleType?: string | null;
  onPublished: (id: Id | null) => void;
};

/** Offers a recorded ride to the community map. Closed, it keeps what was filled in, and a publication goes on. */
export function PublishTrackSheet(props: PublishTrackSheetProps) {
  const { visible, onClose, rideId, defaultTitle, vehicleType, onPublished } = props;
  const [draft, setDraft] = useState(() => newDraft(vehicleType));
  const [busy, lock] = usePressLock();
  const set =
    <Name extends keyof TrackDraft>(name: Name) =>
    (value: TrackDraft[Name]) =>
      setDraft((now) => ({ ...now, [name]: value }));

  const askAbout = ({ title, match }: SimilarTrack) =>
    openConfirm({
      title: 'Похоже, трек уже есть',
      body: `Совпадение с «${title}» ~${match}%. Опубликовать как новый/вариант?`,
      confirmLabel: 'Опубликовать новый',
      onConfirm: () => publish(true),
    });

  async function publish(confirmNew?: true): Promise<void> {
    try {
      const outcome = await lock(() => publishTrack(draft, { rideId, defaultTitle, confirmNew }));
      if (!outcome) return;
      if ('similar' in outcome) return void askAbout(outcome.similar);
      onClose();
      set('photos')([]);
      onPublished(outcome.id);
      showToast(outcome.arePhotosLost ? `${THANKS} Фото не загрузились.` : THANKS);
    } catch (error) {
      showError(error, (error as ApiError).status === 409 ? 'добавить трек' : undefined);
    }
  }

  return (
    <AppSheet title="Опубликовать трек" contentPan={false} visible={visible} onClose={onClose}>
      <Txt kind="bodySm" color={C.mu} center style={styles.hint}>
        Трек попадёт на народную карту для сообщества.
      </Txt>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.body}
        contentContainerStyle={styles.sides}
      >
        <TextField
          label="Название"
          placeholder="Напр. Лесная тропа у старого карьера"
          value={draft.title}
          onChangeText={set('title')}
        />
        <Field label="Поверхность">
          <Chips items={GROUNDS} value={draft.surface} onChange={set('surface')} />
        </Field>
        <Field label="Сложность">
          <LevelChips value={draft.difficulty} onChange={set('difficulty')} />
        </Field>
        <Field label="Техника">
          <Chips fill items={VEHICLES} value={draft.vehicleType} onChange={set('vehicleType')} />
        </Field>
        <SwitchRow
          title="Скрыть старт и финиш"
          sub="Спрячем ~300 м у концов (приватность)"
          value={draft.hideEndpoints}
          onChange={set('hideEndpoints')}
        />
        <TextField
          multiline
          label="Описание (необязательно)"
          placeholder="Особенности, опасности, как заехать…"
          value={draft.description}
          onChangeText={set('description')}
          inputStyle={styles.description}
        />
        <Field label={`Фото (до ${MOST_PHOTOS})`}>
          <TrackPhotos photos={draft.photos} onChange={set('photos')} />
        </Field>
      </ScrollView>
      <Row style={[styles.sides, styles.submit]}>
        <Cta label="Опубликовать на народной карте" busy={busy} onPress={() => publish()} />
      </Row>
    </AppSheet>
  );
}

const styles = StyleSheet.create({
  hint: { marginTop: -8, marginBottom: 12, flexShrink: 0 },
  body: { maxHeight: 420, flexGrow: 0, flexShrink: 1 },
  sides: { paddingHorizontal: 16 },
  description: { height: 76, textAlignVertical: 'top' },
  submit: { paddingTop: 10 },
});
