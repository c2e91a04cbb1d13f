import { type ProAchievement } from '@/passport/records';

/** By account: what a passport shows beyond the seed's rides and events. */
export const newPassports = () => ({
  showcases: {
    2: [
      { title: 'Чемпионка Урала по эндуро 2023', desc: 'Шесть этапов, ни одного схода.' },
      { title: 'Мастер спорта' },
    ],
  } as Record<number, ProAchievement[]>,
  /** Where they rode in earlier years, outside the valley. */
  farRegions: {
    1: ['Республика Башкортостан', 'Свердловская область', 'Республика Алтай'],
    2: [
      'Республика Башкортостан',
      'Пермский край',
      'Красноярский край',
      'Республика Карелия',
      'Краснодарский край',
    ],
  } as Record<number, string[]>,
});
