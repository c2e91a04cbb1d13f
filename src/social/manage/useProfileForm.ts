import { useState } from 'react';

import { outdateCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { write } from '@/core/api/write';
import { useFrontReading } from '@/core/load/screenFocus';
import { serial } from '@/core/state/serial';
import { askPhoto } from '@/media/askPhoto';
import { formFile } from '@/media/pick';
import { runAction, showToast, useAction } from '@/ui/sheets';

import { type FeatureKey, type TeamRecord } from '../records';
import { isOn, teamPath } from '../team';
import { uploadTeamLogo } from '../uploads';
import { type Management } from './useManagement';

const formOf = (team: TeamRecord) => ({
  name: team.name ?? '',
  city: team.city ?? '',
  description: team.description ?? '',
  region: team.region || null,
  label: team.label || 'команда',
  visibility: team.visibility === 'open' ? ('open' as const) : ('request' as const),
});
type Form = ReturnType<typeof formOf>;

const differing = (edits: Partial<Form>, from: Form): Partial<Form> =>
  Object.fromEntries(Object.entries(edits).filter(([field, value]) => value !== from[field as keyof Form]));

/** A switch flips at once. It shows its last press until that has been answered, whatever record arrives meanwhile. */
function useFeatures({ id, record, reload }: Management) {
  const [presses, setPresses] = useState<Partial<Record<FeatureKey, { on: boolean }>>>({});
  const [inOrder] = useState(serial);
  const shows = (key: FeatureKey) => presses[key]?.on ?? isOn(record.data ?? {}, key);

  async function toggleFeature(key: FeatureKey) {
    const press = { on: !shows(key) };
    const features = { [key]: press.on };
    setPresses((now) => ({ ...now, [key]: press }));
    await runAction(async () => {
      await inOrder(() => write.patch(teamPath(id), { features }));
      record.setData((team) => ({ ...team, features: { ...team.features, ...features } }));
      void reload();
    });
    setPresses((now) => (now[key] === press ? { ...now, [key]: undefined } : now));
  }
  return { shows, toggleFeature };
}

/** The record under what has been typed: a fresh one refills only the fields that nobody has touched, also for a save. */
export function useProfileForm(management: Management) {
  const { id, record, reload } = management;
  const [edits, setEdits] = useState<Partial<Form>>({});
  const [saving, runSave] = useAction();
  const [uploading, runUpload] = useAction();
  useFrontReading(record.reload);
  const stored = formOf(record.data ?? {});
  const form = { ...stored, ...edits };

  async function save() {
    const newest = { ...formOf(await readFresh<TeamRecord>(teamPath(id))), ...edits };
    const body = {
      ...newest,
      name: newest.name.trim(),
      city: newest.city.trim(),
      description: newest.description.trim(),
    };
    await write.patch(teamPath(id), body);
    record.setData((team) => ({ ...team, ...body }));
    setEdits((now) => differing(now, newest)); // what was typed during the wait stays
    void reload();
  }

  async function pickLogo() {
    const refused = { title: 'Нужен доступ к фото', body: 'Без него не выбрать эмблему команды.' };
    const picked = await askPhoto({ quality: 0.9, refused });
    if (!picked) return;
    const logoUrl = await uploadTeamLogo(id, formFile(picked, 'logo.jpg'));
    record.setData((team) => ({ ...team, logoUrl }));
    outdateCache(teamPath(id));
    showToast('Логотип обновлён. Новый знак уже виден составу.');
  }

  return {
    form,
    saving,
    uploading,
    ...useFeatures(management),
    changed: Object.keys(differing(edits, stored)).length > 0,
    change: (part: Partial<Form>) => setEdits((now) => differing({ ...now, ...part }, stored)),
    save: () => void runSave(save, { done: 'Сохранено' }),
    pickLogo: () => void runUpload(pickLogo),
  };
}

export type ProfileForm = ReturnType<typeof useProfileForm>;
