import { type Dispatch, type SetStateAction, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { arrivals } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { digitsOnly } from '@/core/text/numbers';
import { askPhoto } from '@/media/askPhoto';
import { formFile } from '@/media/pick';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Chips, fk, Label, TextField } from '@/ui/form';
import { LuxButton } from '@/ui/lux';
import { SmartImage } from '@/ui/media/SmartImage';
import { useAction } from '@/ui/sheets';
import { another } from '@/ui/sheets/another';
import { PaddedSheet } from '@/ui/sheets/PaddedSheet';
import { T } from '@/ui/theme';

import { teamPath } from '../team';
import { uploadMerchImage } from '../uploads';
import { itemBody, type ItemDraft, MERCH_CATEGORIES, NO_ITEM } from './merch';
import { type MerchReply } from './records';

type AddItemSheetProps = {
  teamId: string;
  visible: boolean;
  /** Kept by the screen: closed without adding, the sheet loses nothing. */
  draft: ItemDraft;
  setDraft: Dispatch<SetStateAction<ItemDraft>>;
  onClose: () => void;
  onAdded: () => void;
};

export function AddItemSheet({ teamId, visible, draft, setDraft, onClose, onAdded }: AddItemSheetProps) {
  const [lacksTitle, setLacksTitle] = useState(false);
  const [busy, run] = useAction();
  const [picking, pick] = useAction();
  const [arrived] = useState(arrivals);
  const change = (part: Partial<ItemDraft>) => setDraft((now) => ({ ...now, ...part }));

  async function pickMerchPhoto() {
    const picked = await askPhoto({ quality: 0.75, refused: { title: 'Нужен доступ к фото' } });
    if (picked) change({ photo: formFile(picked, 'merch.jpg') });
  }
  async function addMerch() {
    const path = teamPath(teamId, '/merch');
    await arrived({
      what: draft,
      async send() {
        const imageKey = draft.photo ? await uploadMerchImage(teamId, draft.photo) : undefined;
        return write.post(path, itemBody(draft, imageKey));
      },
      read: async () => listOf((await readFresh<MerchReply>(path)).items),
      isIt: ({ title }) => title === draft.title.trim(),
      wantsAnother: another('товар'),
    });
    onClose();
    setDraft(NO_ITEM);
    onAdded();
  }

  return (
    <PaddedSheet
      visible={visible}
      onClose={onClose}
      title="Новый товар"
      hint="Появится на вкладке «Мерч» у участников состава. Цена — по желанию."
    >
      <View>
        <Label>Что это</Label>
        <Chips
          items={MERCH_CATEGORIES}
          value={draft.category}
          onChange={(category) => change({ category })}
        />
        <TextField
          aria-label="Название товара"
          aria-invalid={lacksTitle}
          placeholder="Название, напр. «Джерси сезона»"
          maxLength={120}
          inputStyle={lacksTitle && fk.inpErr}
          value={draft.title}
          onChangeText={(title) => {
            change({ title });
            setLacksTitle(false);
          }}
        />
        <TextField
          multiline
          placeholder="Описание: материал, цвет, что нанесено"
          maxLength={1000}
          inputStyle={fk.inpTall}
          value={draft.description}
          onChangeText={(description) => change({ description })}
        />
        <TextField
          placeholder="Цена, ₽ (необязательно)"
          keyboardType="number-pad"
          maxLength={7}
          value={draft.price}
          onChangeText={(price) => change({ price: digitsOnly(price) })}
        />
        <TextField
          placeholder="Размеры через запятую: S, M, L, XL"
          maxLength={120}
          value={draft.sizes}
          onChangeText={(sizes) => change({ sizes })}
        />
        {draft.photo ? (
          <View>
            <SmartImage uri={draft.photo.uri} style={styles.photo} />
            <IconButton
              icon="close"
              label="Убрать фото"
              size={34}
              onPress={() => change({ photo: null })}
              style={styles.drop}
            />
          </View>
        ) : (
          <Button
            look="tinted"
            icon="image-outline"
            label="Добавить фото"
            spoken="Добавить фото товара"
            busy={picking}
            onPress={() => pick(pickMerchPhoto)}
            style={styles.dashed}
          />
        )}
      </View>
      <LuxButton
        label="Добавить в каталог"
        busy={busy}
        onPress={() => (draft.title.trim() ? void run(addMerch) : setLacksTitle(true))}
      />
    </PaddedSheet>
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', height: 150, borderRadius: T.radius.md },
  drop: { position: 'absolute', top: 8, right: 8 },
  dashed: { borderStyle: 'dashed' },
});
