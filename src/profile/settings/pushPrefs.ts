import { readFresh } from '@/core/api/readFresh';
import { type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { showToast } from '@/ui/sheets';

import { editedRecord } from '../editedRecord';
import { type PushPrefs } from '../records';

const PATH = '/profile/push-prefs';

type Reply = Sent<{ prefs: PushPrefs }>;

export const pushPrefs = editedRecord<PushPrefs>({}, async () => (await readFresh<Reply>(PATH)).prefs ?? {});

/** The whole map is written, with the keys that this app does not show. */
export const setPushCategory = (key: string, on: boolean): Promise<void> =>
  pushPrefs
    .save(
      (prefs) => ({ ...prefs, [key]: on }),
      async (prefs) => (await write.put<Reply | null>(PATH, { prefs }))?.prefs ?? prefs,
    )
    .catch(() =>
      showToast({ text: 'Настройка не сохранилась. Проверьте связь и попробуйте ещё раз.', tone: 'danger' }),
    );
