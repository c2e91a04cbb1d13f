/** Where a link that the system hands to the app leads. Files shared into the app are taken up from the home screen. */
export function redirectSystemPath({ path }: { path: string; initial?: boolean }): string {
  try {
    return path.includes('dataUrl=') ? '/' : path;
  } catch {
    return path;
  }
}
