import { arrivalsAt } from '@/core/api/arrived';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { useStore } from '@/core/state/store';
import { unsent } from '@/core/state/unsent';
import { useAction } from '@/ui/sheets';

import { type PlainComment } from '../records';

type Comments = Sent<{ comments: PlainComment[] }>;

const JUST_SENT = 'just sent';
/** It has no id of the server yet, so nothing can be done with it. */
export const isJustSent = ({ id }: PlainComment): boolean => String(id).startsWith(JUST_SENT);

type Options = {
  /** False: nothing is asked yet, as under a sheet that is still closed. */
  wanted?: boolean;
  onSent?: () => void;
};

/** The comments of a news item or a story, and the one that is being written. One that fails comes back into the field. */
export function usePlainComments(path: string, { wanted = true, onSent }: Options = {}) {
  const query = useApi<Comments>(wanted ? path : null, { onFocus: false });
  const draft = unsent(path, '');
  const text = useStore(draft);
  const [sending, run] = useAction();

  function sendComment() {
    const typed = text.trim();
    if (!typed) return;
    void run(async () => {
      draft.set('');
      try {
        await arrivalsAt(path)({
          what: typed,
          send: () => write.post(path, { text: typed }),
          read: async () => listOf((await readFresh<Comments>(path)).comments),
          // The list is read before: ids of those that were just sent are not known, and whose a story's comment is, nobody tells.
          isIt: (comment) => comment.canDelete !== false && comment.text === typed,
        });
      } catch (error) {
        draft.set((now) => now || typed);
        throw error;
      }
      onSent?.();
      // It has been sent, whether or not the list can be read again: until then it stands at the end.
      const own = { id: `${JUST_SENT} ${Date.now()}`, user_name: 'Вы', text: typed };
      query.setData((now) => ({ comments: [...listOf(now.comments), own] }));
      await query.reload();
    });
  }

  return { query, list: listOf(query.data?.comments), text, setText: draft.set, sending, sendComment };
}
