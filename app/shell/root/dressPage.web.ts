export interface PageLook {
  dark: boolean;
  background: string;
  language: string;
}

/** Tells the browser what it draws itself (filled-in fields, scroll bars, its own frame) and how to read the page out. */
export function dressPage({ dark, background, language }: PageLook) {
  const { documentElement: page, body } = document;
  page.lang = language;
  page.style.colorScheme = dark ? 'dark' : 'light';
  body.style.background = background; // the start's picture goes with it
}
