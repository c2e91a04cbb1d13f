import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useGoBack } from '@/core/links/goBack';
import { useLoad } from '@/core/load/load';
import { haptic } from '@/platform/device/haptics';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { TextField } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { LuxButton } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { FormScreen, Loaded, Screen } from '@/ui/screen';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ProAchievement } from '../records';
import { DESC_MAX, listToSave, MOST_ENTRIES, TITLE_MAX } from './entries';

const PATH = '/profile/pro-achievements';
const FRAME = { title: 'Достижения', fallback: '/passport/me' };

export function ProAchievementsScreen() {
  // Never from the cache, and never an empty editor after a failure: a save replaces the whole list.
  const stored = useLoad<ProAchievement[]>(PATH, async (show) => {
    const reply = await readFresh<Sent<{ list: ProAchievement[] }>>(PATH);
    show(listOf(reply.list));
  });
  if (stored.data) return <Editor stored={stored.data} />;
  return (
    <Screen {...FRAME}>
      <Loaded query={stored} placeholder={<Spinner size="large" style={styles.spinner} />}>
        {() => null}
      </Loaded>
    </Screen>
  );
}

function Editor({ stored }: { stored: ProAchievement[] }) {
  const [entries, setEntries] = useState(() => stored.map((entry, key) => ({ ...entry, key })));
  const [saving, run] = useAction();
  const goBack = useGoBack(FRAME.fallback);
  const written = (list: ProAchievement[]) =>
    JSON.stringify(
      list.map(({ title, desc }) => [title || '', desc || '']).filter((texts) => texts.join('')),
    );

  const edit = (key: number, change: ProAchievement) =>
    setEntries((now) => now.map((entry) => (entry.key === key ? { ...entry, ...change } : entry)));
  function add() {
    haptic('selection');
    setEntries((now) => (now.length < MOST_ENTRIES ? [...now, { key: (now.at(-1)?.key ?? 0) + 1 }] : now));
  }
  function remove(key: number) {
    haptic('selection');
    setEntries((now) => now.filter((entry) => entry.key !== key));
  }
  async function save() {
    await write.put(PATH, { list: listToSave(entries) });
    haptic('success');
    goBack();
  }

  return (
    <FormScreen
      {...FRAME}
      changed={written(entries) !== written(stored)}
      footer={
        <LuxButton
          icon="checkmark"
          label="Сохранить"
          accessibilityLabel="Сохранить достижения"
          busy={saving}
          onPress={() => run(save, { phrase: 'сохранить' })}
          style={styles.save}
        />
      }
    >
      <FadeInUp style={styles.editor}>
        <Txt kind="bodySm" color={C.mu}>
          Заголовок — как титул («Чемпион МО по хард-эндуро 2025»), описание — краткая история. Это ваша
          витрина для райдеров и брендов: до {MOST_ENTRIES} записей, видны всем в паспорте.
        </Txt>
        {entries.map(({ key, title, desc }, i) => (
          <Panel key={key} gap={0}>
            <Row style={styles.head}>
              <Icon name="trophy" size={16} color={C.gold} />
              <Txt kind="h2" grow>
                Достижение {i + 1}
              </Txt>
              <IconButton
                bare
                icon="trash-outline"
                label="Удалить достижение"
                color={C.mu}
                onPress={() => remove(key)}
              />
            </Row>
            <TextField
              placeholder="Титул или регалия"
              aria-label="Титул или регалия"
              value={title ?? ''}
              onChangeText={(text) => edit(key, { title: text.slice(0, TITLE_MAX) })}
            />
            <TextField
              multiline
              placeholder="Пара строк о том, чем вы гордитесь (необязательно)"
              aria-label="Описание"
              value={desc ?? ''}
              onChangeText={(text) => edit(key, { desc: text.slice(0, DESC_MAX) })}
              inputStyle={styles.story}
            />
          </Panel>
        ))}
        {entries.length < MOST_ENTRIES ? (
          <Button look="tinted" color={C.gold} icon="add" label="Добавить достижение" onPress={add} />
        ) : null}
      </FadeInUp>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  spinner: { marginTop: 80 },
  editor: { gap: 12 },
  head: { marginTop: -6, marginRight: -6, marginBottom: 4 },
  story: { height: 88, paddingTop: 12, textAlignVertical: 'top' },
  save: { flex: 1 },
});
