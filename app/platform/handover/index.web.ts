/*
 * Leaves copying, sharing and downloading to the browser itself.
 */
import type { Handover } from './contract';

export const handover: Handover = {
  hasTabs: true,
  wallet: null,
  copy: text => navigator.clipboard.writeText(text),
  // Some browsers have no share sheet, so callers should ask this before `share`, which would fail
  // there.
  canShare: () => 'share' in navigator,
  async share(link) {
    try {
      await navigator.share(link);
    } catch (failure) {
      // Whoever closes the sheet has changed her mind.
      if ((failure as Error).name !== 'AbortError') throw failure;
    }
  },
  async savePicture(name, content) {
    const link = document.createElement('a');
    link.href = `data:image/png;base64,${content}`;
    // With a `download` name the click saves the picture instead of opening it; the link need not
    // be on the page.
    link.download = name;
    link.click();
  },
};
