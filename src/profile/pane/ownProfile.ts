import { router } from 'expo-router';

import { dropCache } from '@/core/api/client';
import { write } from '@/core/api/write';
import { openActions } from '@/ui/sheets';

import { isGranted, readConsents, saveConsent } from '../consents/consents';
import { editedRecord } from '../editedRecord';
import { readProfile } from '../readProfile';
import { type ProfileRecord } from '../records';
import { fieldsToSend, formFromProfile, type ProfileForm } from './form';

type OwnProfile = { record: ProfileRecord; /** To the processing of personal data. */ agreed: boolean };

export const ownProfile = editedRecord<OwnProfile>({ record: {}, agreed: false }, async () => {
  const [record, consents] = await Promise.all([readProfile(), readConsents().catch(() => null)]);
  return { record, agreed: isGranted(consents, 'PERSONAL_DATA') };
});

const askConsent = () =>
  new Promise<boolean>((answer) =>
    openActions({
      title: 'Согласие на обработку данных',
      subtitle: 'Чтобы сохранять личные данные, нужно ваше согласие на их обработку (152-ФЗ).',
      items: [
        { label: 'Принимаю', icon: 'checkmark-circle-outline', tone: 'accent', onPress: () => answer(true) },
        {
          label: 'Читать политику конфиденциальности',
          icon: 'document-text-outline',
          onPress: () => router.navigate('/legal/privacy'),
        },
      ],
      onGone: () => answer(false),
    }),
  );

async function obtainConsent(): Promise<boolean> {
  if (!(await askConsent())) return false;
  await saveConsent('PERSONAL_DATA', true);
  // A change of its own: the consent holds even when the field's save is refused.
  void ownProfile.save(
    (own) => ({ ...own, agreed: true }),
    async (changed) => changed,
  );
  return true;
}

/** The one question that all waiting saves share. */
let question: Promise<boolean> | null = null;

/** False when the rider has declined the consent, and nothing was sent. */
export async function saveField(change: Partial<ProfileForm>): Promise<boolean> {
  const agreed =
    ownProfile.state.get().shown.agreed || (question ??= obtainConsent().finally(() => (question = null)));
  await ownProfile.save(
    (own) => ({ ...own, record: { ...own.record, ...fieldsToSend(change) } }),
    async (changed, stored) => {
      if (!(await agreed)) return stored;
      await write.put('/profile', fieldsToSend({ ...formFromProfile(stored.record), ...change }));
      dropCache('/profile');
      return changed;
    },
  );
  return agreed;
}
