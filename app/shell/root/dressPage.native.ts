import type { PageLook } from './dressPage.web';

/** Only browsers put a page around the application. */
export const dressPage = (_look: PageLook) => {};
