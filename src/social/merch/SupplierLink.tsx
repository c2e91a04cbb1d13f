import { openExternal } from '@/ui/openExternal';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { shortAddress } from './merch';

/** Stands inside a sentence of small print. */
export const SupplierLink = ({ url }: { url: string }) => (
  <Txt role="link" kind="caption" color={C.accTxt} onPress={() => openExternal(url)}>
    {shortAddress(url)}
  </Txt>
);
