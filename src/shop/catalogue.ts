import { apiPath } from '@/core/api/apiPath';
import { api, ApiError } from '@/core/api/client';
import { type ApiOptions, useApi } from '@/core/load/useApi';
import { openInAppBrowser } from '@/platform/screen/inAppBrowser';
import { runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';

// The shop only reads: there is no cart, and a part is bought on its shop's own page.

export const P = (path: string): string => `/api/parts${path}`;

export const getShop = <T>(path: string) => api.get<T | null>(P(path));

/** A page of the shop reads when it opens and when its path changes, not at every return. */
export const useShopData = <T>(path: string | null, options?: ApiOptions) =>
  useApi<T>(path && P(path), { onFocus: false, ...options });

/** "?m=…" for whoever shops for a model. */
export const forModel = (slug: string | null | undefined): string => (slug ? apiPath`?m=${slug}` : '');

export const summaryPath = (slug: string | null | undefined): string =>
  slug ? apiPath`/app/catalog?model=${slug}` : '/app/catalog';

/** The same for the request and for the route. The commas stay as they are: home and kit share one cached reply. */
export const kitQuery = (slug: string, kinds: readonly string[]): string =>
  apiPath`?model=${slug}&kinds=` + kinds.map((kind) => apiPath`${kind}`).join(',');

export const partRoute = (partNo: string, slug?: string | null): string =>
  apiPath`/shop/part/${partNo}` + forModel(slug);

/** Opens a shop's page for a part. Tells its own failure. */
export const buyAt = (shopKey: string, partNo: string, modelSlug?: string | null): Promise<boolean> =>
  runAction(
    async () => {
      const url =
        (await getShop<{ url?: string }>(apiPath`/go/${shopKey}/${partNo}` + forModel(modelSlug)))?.url ?? '';
      if (!/^https?:\/\//i.test(url)) throw new ApiError('Магазин не дал ссылку на товар', 404);
      await openInAppBrowser(url, { toolbarColor: C.bg, controlsColor: C.accTxt });
    },
    { phrase: 'открыть магазин' },
  );
