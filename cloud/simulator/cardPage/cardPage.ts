/*
 * Serves the card form under /embed/ and takes what is posted from it. A GET builds the page from
 * its query, which sets language, colours, fields and token; a POST passes the typed card to the
 * processor along with that token. The script comes from the same prefix because the content
 * policy allows scripts and connections to the page's own origin alone.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inLanguage, textsOf } from '@/foundation/texts/Localization';
import { cardPage } from '@/foundation/texts/payments/cardPage';
import type { Answer, Exchange } from '../../http';
import { escaped } from '../../pages';
import type { CloudPart } from '../../server';
import type { CardProcessor } from '../CardProcessor';

const texts = textsOf(cardPage);

const PREFIX = '/embed/';
/**
 * Read once when the module loads, so a change to the script needs a restart.
 */
const SCRIPT = readFileSync(join(__dirname, 'collect.js'));

/** The application shows it in a frame, from an address that cannot read what the application keeps. */
const FRAMED = {
  'content-security-policy': [
    "default-src 'none'",
    "script-src 'self'",
    "style-src 'unsafe-inline'",
    "connect-src 'self'",
    "form-action 'none'",
    'frame-ancestors http://localhost:* http://*.localhost:* http://127.0.0.1:*',
  ].join('; '),
  'cross-origin-embedder-policy': 'credentialless',
  'cross-origin-resource-policy': 'cross-origin',
  'referrer-policy': 'same-origin',
};

interface Field {
  name: string;
  label: string;
  /**
   * Rendered hidden below the input, and uncovered by the script when the check fails.
   */
  wrong: string;
  /** As the browser knows it, to fill it in. */
  autocomplete: string;
  length: number;
}

/**
 * The script depends on this nesting: it sets the error class on the parent of the input and takes
 * the next sibling as the message. An element put between input and small would break both the
 * marking and the text told to the application.
 */
const fieldOf = ({ name, label, wrong, autocomplete, length }: Field) => `<label class="${name}">
  <span>${escaped(label)}</span>
  <input name="${name}" inputmode="numeric" autocomplete="${autocomplete}" maxlength="${length}" placeholder=" " required>
  <small role="alert" hidden>${escaped(wrong)}</small>
</label>`;

/**
 * Where the code alone is asked for, number, expiry and zip are all left out, even if the query
 * wants a zip. The names given here must have a check and a formatter of the same name in the
 * script.
 */
const fieldsFor = (isCodeOnly: boolean, hasZip: boolean): Field[] => {
  const code = { name: 'code', label: texts.payment_page_code, wrong: texts.payment_page_wrong_code };
  const whole = [
    {
      ...{ name: 'number', label: texts.payment_page_number, wrong: texts.payment_page_wrong_number },
      ...{ autocomplete: 'cc-number', length: 19 },
    },
    {
      ...{ name: 'expiry', label: texts.payment_page_expiry, wrong: texts.payment_page_wrong_expiry },
      ...{ autocomplete: 'cc-exp', length: 5 },
    },
  ];
  return [
    ...(isCodeOnly ? [] : whole),
    { ...code, autocomplete: 'cc-csc', length: 4 },
    ...(hasZip && !isCodeOnly
      ? [{ name: 'zip', label: texts.payment_page_zip, wrong: '', autocomplete: 'postal-code', length: 10 }]
      : []),
  ];
};

/** The colours of the application, so that the page looks like a part of its screen. */
function colorsOf(query: URLSearchParams) {
  // Takes hex digits without the #, so bg=f0f0f0 gives "--bg: #f0f0f0;". Anything else, such as
  // "red", falls back to the usual colour, which also keeps other text from the query out of the
  // style attribute.
  const own = (name: string, usual: string) => {
    const color = query.get(name) ?? '';
    return `--${name}: #${/^([\da-f]{3,4}){1,2}$/i.test(color) ? color : usual};`;
  };
  // Just one of the two backgrounds is written. The stylesheet prefers --ground and falls back to
  // --bg, so a query with neither gives a white page.
  return (
    own(query.has('ground') ? 'ground' : 'bg', 'fff') +
    own('input', 'f2f2f2') +
    own('text', '111') +
    own('placeholder', '666')
  );
}

/**
 * isOpen does not change what is drawn. It ends up in data-open, from which the script tells the
 * application READY or TOKEN_ERROR.
 */
function pageFor(query: URLSearchParams, isOpen: boolean) {
  const isCodeOnly = query.get('only') === 'code';
  const fields = fieldsFor(isCodeOnly, query.get('zip') === 'true');
  const lang = escaped(query.get('lang') ?? 'en');
  return `<!doctype html>
<html lang="${lang}" style="${colorsOf(query)} color-scheme: ${query.get('theme') === 'dark' ? 'dark' : 'light'}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(texts.payment_page_title)}</title>
<style>
  body { margin: 0; background: var(--ground, var(--bg)); color: var(--text); font: 16px/1.4 Roboto, system-ui, sans-serif }
  form { display: grid; grid-template-columns: 1fr 1fr; gap: 16px; padding: 4px }
  .number, .zip, p { grid-column: 1 / -1 }
  label { display: block }
  span { display: block; margin-bottom: 6px; font-size: 14px }
  input { box-sizing: border-box; width: 100%; height: 48px; padding: 0 12px; border: 1px solid transparent; border-radius: 8px;
    background: var(--input); color: var(--text); font: inherit; outline-offset: 0 }
  input:focus { outline: 2px solid var(--placeholder) }
  .is-wrong input { border-color: #d03434 }
  small { display: block; margin-top: 4px; color: light-dark(#b3261e, #ffb4ab); font-size: 13px }
  small[hidden] { display: none }
  p { margin: 0; font-size: 14px; opacity: .7 }
</style>
<body data-open="${isOpen}" data-offline="${escaped(texts.payment_page_offline)}">
<form novalidate>
${fields.map(fieldOf).join('\n')}
<p>${escaped(isCodeOnly ? texts.payment_page_practice_code : texts.payment_page_practice)}</p>
</form>
<p class="bank" hidden>${escaped(texts.payment_page_no_bank)}</p>
<script src="${PREFIX}collect.js"></script>
</html>`;
}

const take = (processor: CardProcessor, { json }: Exchange): Answer => {
  // The token says which page the card belongs to; whatever is left are the typed fields under
  // their input names.
  const { token, ...typed } = json();
  return { body: processor.take(token, typed) };
};

/** Where people type their cards: the number goes from here to the processor, and never through the application. */
export const cardPagePart = (processor: CardProcessor): CloudPart => ({
  prefix: PREFIX,
  answer(exchange) {
    const { method, path, query } = exchange;
    if (path === `${PREFIX}collect.js`)
      return { headers: { ...FRAMED, 'content-type': 'text/javascript; charset=utf-8' }, body: SCRIPT };
    // From here the path is the form's own address, and any method but POST gets the page.
    if (path !== `${PREFIX}collect`) return { status: 404, body: Buffer.from('Not found') };
    if (method === 'POST') return take(processor, exchange);
    // The page is built inside the callback so that its texts are looked up in the language asked
    // for, English if none is. A token that opens nothing still gets a page, marked as not open.
    const page = inLanguage(query.get('lang') ?? 'en', () =>
      pageFor(query, processor.openPage(query.get('token')) !== null),
    );
    return { headers: { ...FRAMED, 'content-type': 'text/html; charset=utf-8' }, body: Buffer.from(page) };
  },
});
