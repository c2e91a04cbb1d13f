import { type FlySupported, type GetWebView } from './webView.types';

// A browser has no native view for web content, and needs none: `WebPage` is a frame there.
export const flySupported: FlySupported = () => true;
export const getWebView: GetWebView = () => null;
