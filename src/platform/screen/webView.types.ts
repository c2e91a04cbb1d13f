import { type WebView } from 'react-native-webview';

/** Whether this build can show web content: the fly-over of a ride, for example. */
export type FlySupported = () => boolean;
/** The view for web content, or null in a build without it. */
export type GetWebView = () => typeof WebView | null;
