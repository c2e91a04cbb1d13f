import { type FlySupported, type GetWebView } from './webView.types';

export const flySupported: FlySupported = () => false;
export const getWebView: GetWebView = () => null;
