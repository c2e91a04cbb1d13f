import { router } from 'expo-router';
import { useEffect } from 'react';

import { own } from '@/core/ownKey';
import { useStore } from '@/core/state/store';
import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { useAction } from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import {
  type HealthQuestion,
  healthQuestion,
  type HealthTrigger,
  hostHealthQuestions,
  setHealthConsent,
} from './health';

const WHY: Record<HealthTrigger, string> = {
  device: 'Часы передают вместе с позицией ваш пульс.',
  import: 'В файлах заездов из Garmin, Suunto и других сервисов часто записан пульс.',
  settings: 'Пульс приходит с часов и из загружаемых файлов заездов.',
};
const PROMISES = [
  '• Видите его только вы: в карточке поездки, зонах нагрузки и разборе ИИ-тренера.',
  '• Другим пользователям не показывается, третьим лицам не передаётся.',
  '• Отозвать можно в любой момент в настройках — сохранённые показатели будут удалены.',
];

/** Asks about the pulse, above any screen. The root layout mounts it once. */
export function HealthConsentHost() {
  useEffect(hostHealthQuestions, []);
  const question = useStore(healthQuestion);
  return question ? <Question question={question} /> : null;
}

function Question({ question }: { question: HealthQuestion }) {
  const [saving, run] = useAction();
  const answer = async (granted: boolean) => {
    if (await run(() => setHealthConsent(granted))) question.end(granted);
  };
  const readPolicy = () => {
    question.end(null);
    router.push('/legal/privacy');
  };
  return (
    <AppSheet visible scroll onClose={() => question.end(null)}>
      <Column gap={12} style={{ paddingHorizontal: 16 }}>
        <Txt aria-hidden center color={C.red} style={{ fontSize: 36, lineHeight: 46 }}>
          ❤️
        </Txt>
        <Txt role="heading" kind="title" center>
          Сохранять пульс?
        </Txt>
        <Txt center color={C.mu}>
          {own(WHY, question.trigger) ?? WHY.settings} Пульс — сведения о здоровье, поэтому мы сохраняем его
          только с вашего отдельного согласия.
        </Txt>
        <Panel gap={6} style={{ backgroundColor: C.bg3 }}>
          {PROMISES.map((line) => (
            <Txt key={line} kind="bodySm">
              {line}
            </Txt>
          ))}
        </Panel>
        <Txt kind="note">
          Нажимая «Разрешить», вы даёте согласие на обработку сведений о состоянии здоровья (пульс) по п. 2.7{' '}
          <Txt role="link" kind="caption" color={C.accTxt} onPress={readPolicy}>
            Политики конфиденциальности
          </Txt>
          . Без согласия позиция, скорость и высота записываются как обычно — без пульса.
        </Txt>
        <Button
          label="Разрешить"
          spoken="Разрешить сохранять пульс"
          busy={saving}
          onPress={() => answer(true)}
        />
        <Button
          look="plain"
          label="Без пульса"
          spoken="Не сохранять пульс"
          disabled={saving}
          onPress={() => answer(false)}
        />
      </Column>
    </AppSheet>
  );
}
