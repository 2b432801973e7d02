export interface CollectPageProps {
  url: string;
  title: string;
  /** What the page says: the text of a JSON object. Nobody else is heard. */
  onMessage: (text: string) => void;
  onLoaded: () => void;
  /** As far as the platform tells. */
  onFailed: (reason: string) => void;
}
