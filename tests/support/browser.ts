import { TextDecoder, TextEncoder } from 'node:util';

/** What browsers have and the page of the tests lacks. */
Object.assign(globalThis, { TextDecoder, TextEncoder });
/** Some tests run without a page. */
const page = globalThis.window as Window | undefined;
if (page) {
  // A page that is never laid out has no sizes.
  Range.prototype.getBoundingClientRect ??= () => document.body.getBoundingClientRect();
  page.matchMedia ??= media =>
    ({
      media,
      matches: false,
      addListener() {},
      removeListener() {},
      addEventListener() {},
      removeEventListener() {},
    }) as unknown as MediaQueryList;
}
