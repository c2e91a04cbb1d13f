import { UNIFIED_RUNTIME } from '@/core/session/unifiedMap';
import { type IconName } from '@/ui/Icon';
import { DOCK } from '@/ui/theme';

/** The tabs in the navigator's order. The icons are for installed apps that are too old for the drawn ones. */
export const TABS = {
  index: { label: UNIFIED_RUNTIME ? 'Лента' : 'Главная', icon: 'trail-sign' },
  calendar: { label: 'Календарь', icon: 'calendar-number' },
  community: { label: 'Общение', icon: 'chatbubbles' },
  garage: { label: 'Гараж', icon: 'construct' },
  activity: { label: 'Активность', icon: 'pulse' },
  profile: { label: 'Профиль', icon: 'person' },
  map: { label: 'Карта', icon: 'map' },
} satisfies Record<string, { label: string; icon: IconName }>;

export type TabName = keyof typeof TABS;

export const LABEL_H = UNIFIED_RUNTIME ? 18 : 16;
export const DOCK_H = DOCK.height;
/** The compact dock has no labels. */
export const DOCK_H_C = DOCK_H - LABEL_H;
export const SHRINK = 0.9;
export const FAB = 56;

/** The frame of a button's icon, and of the light behind the active one. */
export const PILL = UNIFIED_RUNTIME
  ? { width: 46, height: 30, borderRadius: 12 }
  : { width: 46, height: 34, borderRadius: 13 };
export const PILL_TOP = 6;
