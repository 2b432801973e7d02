import React from 'react';
import type { CollectPageProps } from './CollectPageProps';

/** The card page in a frame of the browser. */
export class CollectPage extends React.Component<CollectPageProps> {
  private frame = React.createRef<HTMLIFrameElement>();

  private get origin() {
    return new URL(this.props.url).origin;
  }

  override componentDidMount() {
    window.addEventListener('message', this.hear);
  }

  override componentWillUnmount() {
    window.removeEventListener('message', this.hear);
  }

  private hear = ({ data, source, origin }: MessageEvent) => {
    if (source === this.frame.current?.contentWindow && origin === this.origin) this.props.onMessage(String(data));
  };

  post(text: string) {
    this.frame.current?.contentWindow?.postMessage(text, this.origin);
  }

  override render() {
    const { url, title, onLoaded } = this.props;
    return (
      <iframe
        ref={this.frame}
        title={title}
        src={url}
        style={{ flex: 1, border: 0 }}
        // It may not take the place of the application, nor open windows.
        sandbox="allow-scripts allow-forms allow-same-origin"
        {...{ credentialless: '' }}
        onLoad={onLoaded}
      />
    );
  }
}
