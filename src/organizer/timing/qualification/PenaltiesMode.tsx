import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Arrived } from '@/core/api/arrived';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { type Penalty, type PenaltyRequest } from '@/race/course/records';
import { Button } from '@/ui/controls/Button';
import { Cover, Coverable } from '@/ui/Cover';
import { Panel, Row, SectionTitle } from '@/ui/layout';
import { ScreenScroll } from '@/ui/screen';
import { runAction, useAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Hint, NotLoaded, Waiting } from '../parts';
import { deleting } from '../questions';
import { ManualPenaltySheet } from './ManualPenaltySheet';
import { NumberField } from './NumberField';
import {
  type MissedCheckpoint,
  missedCheckpoints,
  missKey,
  participantsOf,
  penalise,
  penaliseMiss,
  penaltiesPath,
  readPenalties,
  savedMinutes,
  secondsOf,
} from './penalties';
import { ManualPenaltyCard, MissCard } from './penaltyCards';
import { type ModeProps } from './setup';
import { usePenalties } from './usePenalties';

/** Time for the checkpoints that were missed, and for whatever else was against the rules. */
export function PenaltiesMode({ eventId, setup }: ModeProps) {
  const { penalties, results, typed, isRead, error, loading, load, loadQuietly, type, forget } =
    usePenalties(eventId);
  const missed = missedCheckpoints(results, penalties, setup.checkpoints);
  const manual = penalties.filter((penalty) => penalty.type === 'MANUAL');
  const [bulkMinutes, setBulkMinutes] = useState('');
  const [isAdding, setAdding] = useState(false);
  const [bulkSaving, whileBulkSaving] = usePressLock();
  const [, run] = useAction();

  async function penaliseMisses(misses: MissedCheckpoint[], seconds: number) {
    // An earlier save may have been taken in part, or by another organiser: sent as new, those would count twice.
    const held = missedCheckpoints(results, await readPenalties(eventId), setup.checkpoints);
    const keys = misses.map(missKey);
    const sent = held
      .filter((miss) => keys.includes(missKey(miss)))
      .map((miss) => penaliseMiss(eventId, miss, seconds));
    await Promise.allSettled(sent);
    await Promise.all(sent);
  }
  async function reloadSaved(saved: Record<string, string>) {
    await load();
    forget(saved);
  }

  async function saveAll() {
    if (!secondsOf(bulkMinutes)) return;
    await penaliseMisses(missed, secondsOf(bulkMinutes));
    setBulkMinutes('');
    await reloadSaved(typed);
  }

  async function add(penalty: PenaltyRequest, arrived: Arrived) {
    await penalise(eventId, penalty, penalties, arrived);
    setAdding(false);
    void runAction(load);
  }

  const remove = ({ id, participant_name, penalty_sec }: Penalty) =>
    run(
      () => write.delete(penaltiesPath(eventId, id)).then(load),
      deleting('Удалить штраф?', `${participant_name} · ${penalty_sec}с`),
    );

  if (!isRead) return <NotLoaded error={error} loading={loading} reload={loadQuietly} />;
  return (
    <View style={styles.body}>
      <Coverable
        style={styles.body}
        // Over the list and not in its place: after each save the organiser is where he was in it.
        over={
          loading ? (
            <Cover style={styles.cover}>
              <Waiting />
            </Cover>
          ) : null
        }
      >
        <ScreenScroll gap={10} onRefresh={load}>
          <SectionTitle>{`Не пройденные КП (${missed.length})`}</SectionTitle>
          {missed.length ? (
            <Panel>
              <Txt weight="700">Назначить всем штраф за не пройденный КП</Txt>
              <Row>
                <NumberField
                  label="Штраф всем (мин)"
                  placeholder="мин"
                  value={bulkMinutes}
                  onChangeText={setBulkMinutes}
                />
                <Button
                  label={bulkSaving ? 'Сохраняем...' : `Назначить всем (${missed.length})`}
                  disabled={!bulkMinutes || bulkSaving}
                  onPress={() => run(() => whileBulkSaving(saveAll))}
                />
              </Row>
            </Panel>
          ) : (
            <Hint center>Не пройденных КП нет</Hint>
          )}
          {missed.map((miss) => {
            const key = missKey(miss);
            const minutes = typed[key] ?? savedMinutes(miss);
            return (
              <MissCard
                key={key}
                miss={miss}
                minutes={minutes}
                onType={(text) => type(key, text)}
                onSave={() =>
                  run(() =>
                    penaliseMisses([miss], secondsOf(minutes)).then(() => reloadSaved({ [key]: minutes })),
                  )
                }
              />
            );
          })}

          <SectionTitle
            right={<Button small look="tinted" icon="add" label="Добавить" onPress={() => setAdding(true)} />}
          >
            {`Ручные штрафы (${manual.length})`}
          </SectionTitle>
          {manual.length ? null : <Hint center>Ручных штрафов нет</Hint>}
          {manual.map((penalty) => (
            <ManualPenaltyCard key={penalty.id} penalty={penalty} onDelete={() => remove(penalty)} />
          ))}
        </ScreenScroll>
      </Coverable>
      <ManualPenaltySheet
        visible={isAdding}
        participants={participantsOf(results)}
        onAdd={add}
        onClose={() => setAdding(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ body: { flex: 1 }, cover: { backgroundColor: C.bg } });
