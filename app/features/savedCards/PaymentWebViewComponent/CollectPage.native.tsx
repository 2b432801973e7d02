import React from 'react';
import { WebView } from 'react-native-webview';
import type { CollectPageProps } from './CollectPageProps';

/** Letters of this size keep the page from zooming when a field gets the focus. */
const STEADY = `
  const view = document.querySelector('meta[name=viewport]') ?? document.head.appendChild(document.createElement('meta'));
  view.name = 'viewport';
  view.content = 'width=device-width, initial-scale=1.0, maximum-scale=1.0, user-scalable=no';
  const style = document.head.appendChild(document.createElement('style'));
  style.textContent = 'input, select, textarea { font-size: 16px !important }';
  true;`;

const originOf = (url: string) => /^https?:\/\/[^/?#]+/.exec(url)?.[0];

/** The card page in a web view of the device. */
export class CollectPage extends React.Component<CollectPageProps> {
  private view = React.createRef<WebView>();

  post(text: string) {
    const event = `new MessageEvent('message', { data: ${JSON.stringify(text)} })`;
    this.view.current?.injectJavaScript(`window.dispatchEvent(${event}); true;`);
  }

  override render() {
    const { url, onMessage, onLoaded, onFailed } = this.props;
    return (
      <WebView
        ref={this.view}
        source={{ uri: url }}
        style={{ flex: 1, backgroundColor: 'transparent' }}
        originWhitelist={['*']}
        scrollEnabled={false}
        bounces={false}
        showsVerticalScrollIndicator={false}
        scalesPageToFit={false}
        automaticallyAdjustContentInsets={false}
        androidLayerType="hardware"
        thirdPartyCookiesEnabled
        sharedCookiesEnabled
        injectedJavaScript={STEADY}
        onLoadEnd={onLoaded}
        onError={({ nativeEvent }) => onFailed(nativeEvent.description)}
        onHttpError={({ nativeEvent }) => onFailed(`${nativeEvent.statusCode} ${nativeEvent.description}`)}
        onMessage={({ nativeEvent }) =>
          originOf(nativeEvent.url) === originOf(url) && onMessage(String(nativeEvent.data))
        }
      />
    );
  }
}
