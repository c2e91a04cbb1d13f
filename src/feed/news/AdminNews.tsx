/*
 * Puts the news queue on one screen: a button that starts a collection, a form for an item of
 * one's own, and a card per pending item. The queue hook supplies the query, the items and a
 * decision function for each; a card gets that function along with the query's reload. What is
 * typed in the form is reported through Drafts, so that leaving the screen can take it into
 * account.
 */
import { useGoBack } from '@/core/links/goBack';
import { useQueue } from '@/moderation/admin/useQueue';
import { Button } from '@/ui/controls/Button';
import { Drafts, useDrafts, useLeaveForm } from '@/ui/form';
import { KeyboardPad } from '@/ui/keyboard';
import { LuxEmpty } from '@/ui/lux';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { showToast, useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type NewsItem } from '../records';
import { collectNews } from './collecting';
import { DraftCard } from './DraftCard';
import { OwnNewsForm } from './OwnNewsForm';

/** What the server has collected and retold reaches the feed only from here. */
export function AdminNews() {
  const { query, items, decideOn } = useQueue<NewsItem>('/admin/news/pending', 'news', ({ id }) =>
    String(id),
  );
  const [running, run] = useAction();
  const [drafts, losses] = useDrafts();
  // Each entry in losses is a sentence such as the one OwnNewsForm hands to useDraft; one entry is
  // enough to make leaving a matter of loss.
  const leave = useLeaveForm(losses.length > 0, useGoBack(), losses.join(' '));

  // Returning the reload's promise makes the action last until the queue has been read again.
  // "done" also comes back when a poll fails or the two minutes run out, so the reload shows
  // whatever is ready by then.
  async function runFetch() {
    if ((await collectNews()) === 'done') return query.reload();
    showToast({ text: 'Уже идёт. Сбор новостей уже выполняется', tone: 'danger' });
  }

  return (
    <Screen title="Модерация новостей" onBack={leave}>
      <ScreenScroll onRefresh={query.reload}>
        <Button
          icon="sync"
          label={running ? 'Идёт сбор новостей…' : 'Собрать новые новости'}
          busy={running}
          onPress={() => run(runFetch)}
          style={running && { opacity: 0.6 }}
        />
        <Txt kind="note" color={C.mu}>
          Автосбор работает каждые 6 часов. ИИ найдёт, перескажет целиком и подготовит черновики — одобренные
          попадут в ленту.
        </Txt>
        <Drafts value={drafts}>
          <OwnNewsForm />
        </Drafts>
        <Loaded query={query} placeholder={<Spinner size="large" style={{ marginTop: 40 }} />}>
          {() =>
            items.length > 0 ? (
              items.map((draft) => (
                <DraftCard key={draft.id} draft={draft} decide={decideOn(draft)} reload={query.reload} />
              ))
            ) : (
              <LuxEmpty icon="checkmark-done" title="Очередь пуста" sub="Нажмите «Собрать новые новости»" />
            )
          }
        </Loaded>
      </ScreenScroll>
      {/* Android brings a field above the keyboard only where what scrolls ends there. */}
      <KeyboardPad />
    </Screen>
  );
}
