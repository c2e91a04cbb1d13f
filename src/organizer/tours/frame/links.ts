import { listOf } from '@/core/api/record';
import { type EventRecord } from '@/events/records/event';
import { type ChatLink, type EventRegulation } from '@/events/records/links';
import { deleteRegulation, pickRegulationFile, uploadRegulation } from '@/organizer/create/links/requests';
import { runAction, useAction } from '@/ui/sheets';

/** The regulation and the chats of an event that exists, as its form holds them. */
export type SavedLinks = { regulation: EventRegulation | null; regulationUrl: string; chatLinks: ChatLink[] };

export const linksOf = ({ regulation, regulationUrl, chatLinks }: EventRecord): SavedLinks => ({
  regulation: regulation ?? null,
  regulationUrl: (regulation?.kind === 'LINK' && regulationUrl) || '',
  chatLinks: listOf(chatLinks),
});

type Edits = Record<'edit' | 'amend', (change: Partial<SavedLinks>) => void>;

/** The props of `EventLinksCard`. A file goes to the server at once; the links go with the next save. */
export function useLinksCard(
  eventId: string,
  links: SavedLinks,
  desk: Edits,
  words: { uploaded: string; removed: string },
) {
  const [uploading, run] = useAction();
  const { regulation, regulationUrl, chatLinks } = links;
  return {
    regulation,
    regulationUrl,
    chatLinks,
    uploading,
    onChangeRegulationUrl: (text: string) => desk.edit({ regulationUrl: text }),
    onChangeChatLinks: (next: ChatLink[]) => desk.edit({ chatLinks: next }),
    async onPickFile() {
      const file = await pickRegulationFile();
      if (!file) return;
      await run(
        async () => desk.amend({ regulation: await uploadRegulation(eventId, file), regulationUrl: '' }),
        {
          phrase: 'загрузить файл',
          done: words.uploaded,
        },
      );
    },
    onClearRegulation() {
      if (!regulation && !regulationUrl) return;
      const clear = async () => {
        if (regulation?.kind === 'FILE') await deleteRegulation(eventId);
        desk.edit({ regulation: null, regulationUrl: '' });
      };
      void runAction(clear, {
        confirm: {
          title: 'Удалить регламент?',
          body: words.removed,
          confirmLabel: 'Удалить',
          tone: 'danger',
        },
      });
    },
  };
}
