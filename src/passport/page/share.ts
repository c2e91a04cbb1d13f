import { type View } from 'react-native';

import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { canShareFiles, shareFile } from '@/media/files';
import { captureView } from '@/platform/media/captureView';
import { memberCode } from '@/profile/ostraId';
import { WEB_ORIGIN } from '@/settings';
import { shareText } from '@/ui/shareText';

import { type PassportStats } from '../records';
import { type Label, labelFor, OUTINGS, RACES, REGIONS } from './figures';

/** "120 км", "22 выезда", of those that are not 0. */
export const figuresText = (...figures: [value: number | null | undefined, label: Label][]): string[] =>
  figures.flatMap(([value, label]) => (value ? `${value} ${labelFor(value, label)}` : []));

export const passportText = ({ user, teams, summary, stats }: PassportStats): string =>
  [
    `${user?.name || 'Райдер'} · паспорт райдера OSTRA.VELUND`,
    dotted(user?.city, ...listOf(teams).map(({ name }) => name)),
    dotted(
      ...figuresText(
        [summary?.km, 'км'],
        [summary?.outings, OUTINGS],
        [summary?.citiesCount, REGIONS],
        [stats?.races, RACES],
      ),
    ),
    user?.ostraId && `Код райдера: ${memberCode(user.ostraId)} — найдите его в приложении`,
    WEB_ORIGIN,
  ]
    .filter(Boolean)
    .join('\n');

async function sharePicture(card: View): Promise<boolean> {
  const picture = await captureView(card, { format: 'png', quality: 1 });
  if (!(await canShareFiles())) return false;
  const uri = picture.startsWith('/') ? `file://${picture}` : picture;
  await shareFile({ uri, name: 'season.png' }, { type: 'image/png', title: 'Визитка сезона' });
  return true;
}

/** The season's card as a picture; a text when there is no season to show, or the picture cannot be shared. */
export async function sharePassport(data: PassportStats, card: View | null): Promise<void> {
  const hasSeason = data.summary?.km || data.summary?.outings;
  if (card && hasSeason && (await sharePicture(card).catch(() => false))) return;
  await shareText(passportText(data));
}
