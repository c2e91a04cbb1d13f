/*
 * Tells whether the native web view is in the build, and loads its package only then.
 */
import { TurboModuleRegistry } from 'react-native';

import { type FlySupported, type GetWebView } from './webView.types';

export const flySupported: FlySupported = () => {
  try {
    // `get` gives null for a module that is absent, where `getEnforcing` would throw.
    return Boolean(TurboModuleRegistry.get('RNCWebViewModule'));
  } catch {
    return false;
  }
};

export const getWebView: GetWebView = () => {
  if (!flySupported()) return null;
  try {
    // eslint-disable-next-line @typescript-eslint/no-require-imports -- the import throws in a build without the view
    return (require('react-native-webview') as typeof import('react-native-webview')).WebView;
  } catch {
    return null;
  }
};
