import type { SyntheticEvent } from 'react';
import type { WebPageProps } from './WebPageProps';

/** Only pages of the own address tell where they are. */
const addressOf = (frame: HTMLIFrameElement) => {
  try {
    return frame.contentWindow?.location.href;
  } catch {
    return undefined;
  }
};

export function WebPage({ url, backgroundColor, incognito, onLoaded, onNavigate }: WebPageProps) {
  const handleLoad = ({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) => {
    onLoaded();
    const address = addressOf(currentTarget);
    if (address) onNavigate?.(address);
  };
  return (
    <iframe
      title={url}
      src={url}
      style={{ flex: 1, border: 0, backgroundColor }}
      // It may use its scripts and forms, but not take the place of the application.
      sandbox={`allow-scripts allow-forms allow-popups${incognito ? '' : ' allow-same-origin'}`}
      {...{ credentialless: '' }}
      onLoad={handleLoad}
    />
  );
}
