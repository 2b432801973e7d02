import type { View } from 'react-native';

const NAME = document.title;

/** Who reads the page out hears which screen has opened: its heading names the page, and takes the focus if no field has. */
export const tellScreen = (view: View | null) => {
  const screen = view as unknown as HTMLElement | null;
  const heading = screen?.querySelector('h1');
  const title = heading?.textContent || heading?.getAttribute('aria-label');
  document.title = title ? `${title} · ${NAME}` : NAME;
  const focused = document.activeElement;
  if (!heading || screen?.contains(focused) || focused?.closest('[role="dialog"], [role="alertdialog"]')) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
};
