import * as Clipboard from 'expo-clipboard';

/** Shows nothing: whoever copies tells it («Скопировано»). */
export function copyToClipboard(value: unknown): void {
  Clipboard.setStringAsync(String(value)).catch(() => {});
}
