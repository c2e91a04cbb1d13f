/** When the rider was last told how his phone maker's settings stop a recording. */
export const NAGGED_AT = 'oem_bg_nag_at';

const COLOR_OS = ['oneplus', 'oppo', 'realme'];
const FREEZING = [...COLOR_OS, 'xiaomi', 'redmi', 'huawei', 'honor', 'vivo', 'iqoo', 'meizu'];

/** This maker's firmware stops apps in the background, whatever the system has allowed them. */
export const freezesApps = (maker: string | null): boolean => FREEZING.includes(maker?.toLowerCase() ?? '');

/** How to let the app work in the background on a phone of this maker. */
export function backgroundSteps(maker: string | null): string {
  if (!COLOR_OS.includes(maker?.toLowerCase() ?? '')) {
    return 'Разрешите OSTRA.VELUND работать в фоне: Настройки → Приложения → OSTRA.VELUND → Батарея → «Без ограничений» и подтвердите системный запрос.';
  }
  return [
    'Разрешите OSTRA.VELUND работать в фоне — переключатели ColorOS (названия из официального руководства OnePlus):',
    '',
    '1. Настройки → Приложения → Автозапуск приложений (Auto-launch) — включите для OSTRA.VELUND.',
    '2. Настройки → Батарея → Дополнительные настройки (Advanced settings) — выключите «Оптимизация расхода батареи» (Optimize battery use) и «Оптимизация в режиме сна» (Sleep standby optimization).',
    '3. Список недавних приложений → меню ⋮ на карточке OSTRA.VELUND → «Заблокировать» (Lock).',
    '',
    'Затем сделайте короткую пробную запись с погашенным экраном.',
  ].join('\n');
}
