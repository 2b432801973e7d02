import { inLanguage } from '@/foundation/texts/Localization';
import type { Answer, Exchange } from './http';
import { languageOf } from './rest/language';

const FORM_HEADERS = {
  'content-type': 'text/html; charset=utf-8',
  'content-security-policy':
    "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'; base-uri 'none'",
  // Else the browser hides where a form comes from, and the cloud takes it for a foreign one.
  'referrer-policy': 'same-origin',
};

/** A page that has a form and no scripts, in the language of whoever reads it. */
export const formPage = (exchange: Exchange, write: () => string): Answer => ({
  headers: FORM_HEADERS,
  body: Buffer.from(inLanguage(languageOf(exchange), write)),
});

/** As it may stand anywhere in a page, between quotation marks, too. */
export const escaped = (text: string) => text.replace(/[&<>"']/g, letter => `&#${letter.charCodeAt(0)};`);
