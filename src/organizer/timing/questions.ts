import { type ActionOptions } from '@/ui/sheets';

/** The question before anything of a course is deleted. */
export const deleting = (title: string, body?: string | null): ActionOptions => ({
  confirm: { title, body: body ?? undefined, confirmLabel: 'Удалить', tone: 'danger' },
});
