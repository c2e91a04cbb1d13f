import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';

import { type GetWebPage, type WebPageProps } from './WebPage.types';

/** No script can be run in a frame from outside: a call goes to the page as the message `{ call, value }`. */
function WebPage({ ref, url, label, onMessage, onLoaded, onFailed }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const { origin } = new URL(url);
  useImperativeHandle(ref, () => ({
    call: (call, value) => frame.current?.contentWindow?.postMessage({ call, value }, origin),
  }));

  const hear = useEffectEvent((event: MessageEvent) => {
    const isOurs = event.origin === origin && event.source === frame.current?.contentWindow;
    if (isOurs && typeof event.data === 'string') onMessage(event.data);
  });
  const fail = useEffectEvent(onFailed);
  useEffect(() => {
    const ended = new AbortController();
    const { signal } = ended;
    window.addEventListener('message', (event) => hear(event), { signal });
    // A frame "loads" the browser's own error page too: only a request of ours tells that the site is out of reach.
    // eslint-disable-next-line no-restricted-globals -- a page of the web site, not the API
    fetch(url, { method: 'HEAD', mode: 'no-cors', signal }).then(
      ({ status }) => status >= 400 && fail(),
      () => signal.aborted || fail(),
    );
    return () => ended.abort();
  }, [url]);

  return (
    <iframe
      ref={frame}
      src={url}
      title={label}
      sandbox="allow-scripts allow-same-origin"
      allow="autoplay"
      onLoad={onLoaded}
      style={{ flex: 1, width: '100%', border: 0 }}
    />
  );
}

export const getWebPage: GetWebPage = () => WebPage;
