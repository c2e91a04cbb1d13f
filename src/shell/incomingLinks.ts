type SystemPath = { path: string; initial?: boolean };

/**
 * Where a link that the system hands to the app leads. Files shared into the app announce themselves as a link, too:
 * they are taken up beside the screen that is open, or beside the home screen when they launch the app.
 */
export function redirectSystemPath({ path, initial }: SystemPath): string {
  try {
    if (path.includes('dataUrl=')) return '/';
    if (path.includes('://expo-sharing')) return initial ? '/' : '';
    return path;
  } catch {
    return '/';
  }
}
