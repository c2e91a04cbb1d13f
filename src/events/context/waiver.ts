import { isGranted, readConsents, saveConsent } from '@/profile/consents/consents';
import { openActions, openInfo, runAction } from '@/ui/sheets';

const KEY_POINTS = [
  '1. Я понимаю, что эндуро и внедорожная езда — деятельность повышенной опасности.',
  '2. Я осознаю риски травм, увечий и гибели, связанные с участием в мероприятиях.',
  '3. Я подтверждаю, что не имею медицинских противопоказаний к участию.',
  '4. Я обязуюсь использовать защитную экипировку.',
  '5. Я освобождаю организаторов от ответственности за ущерб, связанный с участием.',
  '6. Полный текст — на странице «Документы» в профиле.',
];

/** One sheet of the question. What its button began is the answer; a sheet that goes unanswered is a "no". */
const step = (
  open: (begin: (next: () => Promise<boolean>) => Promise<boolean>, onGone: () => void) => void,
) =>
  new Promise<boolean>((resolve) => {
    let answer: Promise<boolean> | undefined;
    open(
      (next) => (answer = next()),
      // Not at once: the next sheet ends this one before its promise is there.
      () => void Promise.resolve().then(() => resolve(answer ?? false)),
    );
  });

const readKeyPoints = () =>
  step((begin, onGone) =>
    openInfo({
      title: 'Согласие с рисками — ключевые пункты',
      body: KEY_POINTS.join('\n'),
      confirmLabel: 'Прочитал(а)',
      onConfirm: () => void begin(ensureWaiver),
      onGone,
    }),
  );

/** Asks the rider to accept the risks of riding, unless he has. Always ends, and never rejects. */
export async function ensureWaiver(): Promise<boolean> {
  if (isGranted(await readConsents().catch(() => null), 'WAIVER')) return true;
  return step((begin, onGone) =>
    openActions({
      title: 'Согласие с рисками',
      subtitle:
        'Эндуро и внедорожная езда — деятельность повышенной опасности. Для участия нужно принять согласие с рисками и отказ от ответственности.',
      items: [
        {
          label: 'Принимаю',
          icon: 'checkmark-circle-outline',
          tone: 'accent',
          onPress: () => begin(() => runAction(() => saveConsent('WAIVER', true))),
        },
        {
          label: 'Читать согласие целиком',
          icon: 'document-text-outline',
          onPress: () => void begin(readKeyPoints),
        },
      ],
      onGone,
    }),
  );
}
