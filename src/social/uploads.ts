import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { type FormFile, sendFiles } from '@/core/upload';

import { teamPath } from './team';

/** A 200 that lacks what was asked for is a public Wi-Fi's page, and no success. */
function told(value: string | undefined): string {
  if (!value) throw noConnection();
  return value;
}

/** Gives the new logo's address. */
export const uploadTeamLogo = async (teamId: Id, logo: FormFile): Promise<string> =>
  told((await sendFiles(teamPath(teamId, '/logo'), { logo }, { refusal: 'Ошибка загрузки' })).logoUrl);

/** Gives the key under which the new item names its photo. */
export const uploadMerchImage = async (teamId: Id, photo: FormFile): Promise<string> =>
  told(
    (await sendFiles(teamPath(teamId, '/merch-image'), { photo }, { refusal: 'Не удалось загрузить фото' }))
      .key,
  );
