import { useImperativeHandle, useRef } from 'react';
import { type WebView as NativeView } from 'react-native-webview';

import { type GetWebPage, type WebPageProps } from './WebPage.types';
import { getWebView } from './webView';

const WebView = getWebView();

function WebPage({ ref, url, label, onMessage, onLoaded, onFailed }: WebPageProps) {
  const view = useRef<NativeView>(null);
  useImperativeHandle(ref, () => ({
    call: (name, value) =>
      view.current?.injectJavaScript(
        `try { window[${JSON.stringify(name)}](${JSON.stringify(value)}); } catch (error) {} true;`,
      ),
  }));
  const { origin, protocol } = new URL(url);
  return (
    WebView && (
      <WebView
        ref={view}
        aria-label={label}
        source={{ uri: url }}
        // What this list refuses would open in the browser: other sites are stopped by the question below instead.
        originWhitelist={[`${protocol}//*`]}
        onShouldStartLoadWithRequest={(asked) => asked.url === origin || asked.url.startsWith(`${origin}/`)}
        javaScriptEnabled
        domStorageEnabled
        setSupportMultipleWindows={false}
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
        onLoad={onLoaded}
        onError={onFailed}
        onHttpError={onFailed}
        onRenderProcessGone={onFailed}
        style={{ flex: 1, backgroundColor: 'transparent' }}
      />
    )
  );
}

export const getWebPage: GetWebPage = () => (WebView ? WebPage : null);
