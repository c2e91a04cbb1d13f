import { dotted } from '@/core/text/names';

import { type SchemePoint, type UnitPosition } from '../records';
import { NOT_SOLD, rub, shopCount, statusLabel, unbroken } from '../vocabulary';

const AROUND = 4;

/** The frame around a part, on a drawing of that size. */
export const frameOf = ({ x0, x1, y0, y1 }: SchemePoint, width: number, height: number) => ({
  left: x0 * width - AROUND,
  top: (1 - y1) * height - AROUND,
  width: (x1 - x0) * width + 2 * AROUND,
  height: (y1 - y0) * height + 2 * AROUND,
});

export const availabilityLine = ({ offers, analogs }: UnitPosition): string =>
  dotted(
    offers?.[0] ? statusLabel(offers[0].status) : NOT_SOLD,
    shopCount(offers?.length),
    analogs && unbroken(`аналоги от ${rub(analogs.price)}`),
  );
