export interface WebPageProps {
  url: string;
  backgroundColor: string;
  /** Leaves no cookies behind and finds none. */
  incognito?: boolean;
  onLoaded: () => void;
  /** Tells each address that the page goes to, as far as it lets itself be followed. */
  onNavigate?: (url: string) => void;
}
