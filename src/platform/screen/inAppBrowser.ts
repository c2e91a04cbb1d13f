import { openBrowserAsync } from 'expo-web-browser';

/** A web page over the app; in a browser, a window of its own. Rejects when nothing can show it. */
export async function openInAppBrowser(
  url: string,
  colors: { toolbarColor: string; controlsColor: string },
): Promise<void> {
  await openBrowserAsync(url, { ...colors, dismissButtonStyle: 'close' });
}
