/*
 * Shows one address in the native web view and passes load ends, failed ones included, and address
 * changes to its caller.
 */
import { WebView } from 'react-native-webview';
import type { WebPageProps } from './WebPageProps';

export const WebPage = ({ url, backgroundColor, incognito, onLoaded, onNavigate }: WebPageProps) => (
  <WebView
    source={{ uri: url }}
    style={{ flex: 1, backgroundColor }}
    incognito={incognito}
    originWhitelist={['http://*', 'https://*']}
    onLoadEnd={onLoaded}
    onNavigationStateChange={state => onNavigate?.(state.url)}
  />
);
