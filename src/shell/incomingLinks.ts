type SystemPath = { path: string; initial?: boolean };

/**
 * Where a link that the system hands to the app leads. Files shared into the app announce themselves as a link, too:
 * they are taken up beside the screen that is open, or beside the home screen when they launch the app.
 */
export function redirectSystemPath({ path, initial }: SystemPath): string {
  try {
    if (path.includes('dataUrl=')) return '/';
    if (path.includes('://expo-sharing')) return initial ? '/' : '';
    return withoutAutostart(path);
  } catch {
    return path;
  }
}

/** Any web page can open a link. It may show the ride screen; only the rider's own hand starts a recording. */
function withoutAutostart(link: string): string {
  const rest = link.replace(/([?&])autostart(=[^&#]*)?(&|(?=#)|$)/g, (_all, before, _value, after) =>
    after ? before : '',
  );
  // The router decodes a query more than once, so the name can hide in another one's value: "title=x%26autostart=1".
  return unescaped(rest).includes('autostart') ? '/' : rest;
}

function unescaped(text: string): string {
  const plain = text
    .replace(/%([0-9a-f]{2})/gi, (_all, code) => String.fromCharCode(parseInt(code, 16)))
    .replace(/\s/g, ''); // an address loses its tabs and line ends when it is read
  return plain === text ? text : unescaped(plain);
}
