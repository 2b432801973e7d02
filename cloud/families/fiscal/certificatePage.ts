/*
 * Serves the page on which a shop hands in its signing certificate, or takes a practice one. The
 * key in the path leads through the upload session to the shop; a GET shows the forms, and a POST
 * goes through take, which stores the credential and ends the key in one step. Refusals listed in
 * problems bring the forms back with an explanation, while others are passed on to the server.
 * Work and wording are kept apart: answer first does the work, then returns a function that writes
 * the page.
 */
import { randomBytes } from 'node:crypto';
import { certificate } from '@/foundation/texts/certificate';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { type Exchange, Refusal } from '../../http';
import { escaped, formPage } from '../../pages';
import { forbidden, hasRight, type Tools } from '../../rest/call';
import { readForm } from '../../rest/forms';
import type { OwnerPath } from '../../rest/records';
import type { CloudPart } from '../../server';
import { practiceCertificate } from '../../simulator/practiceCertificate';
import { notConnected, taxAccountOf } from './document';
import { practise, takeCredential, taxpayerOf } from './lite';

const texts = textsOf(certificate);

const PREFIX = '/verifactu/setup/';
/** For shops that have none: it stands for a taxpayer in the examples of the office. */
const EXAMPLE_TAX_ID = '89890001K';

/**
 * The title is escaped here, but content goes in as it stands, so callers must escape every text
 * they put into it.
 */
const page = (title: string, content: string) => `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(texts.certificate_title)}</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 24rem; margin: 0 auto; padding: 2rem 1.5rem; font: 1rem/1.5 "Nunito Sans", system-ui, sans-serif }
  h1 { margin: 0; font-size: 1.5rem; line-height: 1.25 }
  h2 { margin: 0; font-size: 1.125rem }
  p { margin: .5rem 0 0 }
  form { display: grid; gap: 1rem; margin-top: 1.5rem }
  form + form { padding-top: 1.5rem; border-top: 1px solid #8886 }
  form p { margin: -.5rem 0 0; font-size: .9rem; opacity: .8 }
  label { display: grid; gap: .35rem; font-size: .9rem }
  input { box-sizing: border-box; width: 100%; padding: .75rem; border: 1px solid #8886; border-radius: 8px; font: inherit; font-size: 1rem }
  button { min-height: 3.25rem; border: 0; border-radius: 12px; background: #006dff; color: #fff; font: inherit; font-weight: 700 }
  button.quiet { border: 1px solid #006dff; background: none; color: inherit }
  [role=alert] { color: #d03434 }
</style>
<h1>${escaped(title)}</h1>
${content}`;

const note = (title: string, text: string) => page(title, `<p role="status">${escaped(text)}</p>`);

/**
 * The form has no action, so it posts back to the address it was opened at, which carries the key.
 * Multipart is needed for the file's bytes to be sent.
 */
const WAYS = `<form method="post" enctype="multipart/form-data">`;

const uploadForm = () => `${WAYS}
<label>${escaped(texts.certificate_file)}<input type="file" name="certificate" accept=".p12,.pfx" required></label>
<label>${escaped(texts.certificate_password)}<input type="password" name="password" autocomplete="off"></label>
<button>${escaped(texts.certificate_send)}</button>
</form>`;

/** It says what it is, so that nobody takes it for the real office. */
const practiceForm = (isOnlyWay: boolean) => `${WAYS}
<h2>${escaped(texts.certificate_practice)}</h2>
<p>${escaped(texts.certificate_practice_text)}</p>
<button name="practice" value="true"${isOnlyWay ? '' : ' class="quiet"'}>${escaped(texts.certificate_practice_take)}</button>
</form>`;

/**
 * Keyed by the reference of a Refusal. One that is missing here is thrown on by answer, so a new
 * reason for turning down a certificate needs an entry to be explained on the page.
 */
const problems: Record<string, 'certificate_wrong_password' | 'certificate_wrong_file' | 'certificate_expired'> = {
  'tax_receipt/certificate_password': 'certificate_wrong_password',
  'tax_receipt/certificate_unreadable': 'certificate_wrong_file',
  'tax_receipt/certificate_missing': 'certificate_wrong_file',
  'tax_receipt/certificate_over': 'certificate_expired',
};

/** A certificate of the practice office, with a password that nobody has to remember. */
function makePracticeOne({ records }: Tools, owner: OwnerPath) {
  const { name, taxId } = taxpayerOf(records, owner);
  // Twelve random bytes make 16 characters. The password travels on with the file to
  // takeCredential, and is not shown to the person.
  const password = randomBytes(12).toString('base64url');
  return { file: practiceCertificate(name, password, taxId || EXAMPLE_TAX_ID), password };
}

/** Where a phone leads that has read the code on the till: it takes the certificate of the shop, once. */
export function certificatePart(tools: Tools): CloudPart {
  const { records, sessions } = tools;

  // Null stands for a key that no longer leads anywhere, while a caller without the right to the
  // shop is refused. The right is checked at each call, so one that was withdrawn after the key
  // was made counts too.
  function shopOf(key: string) {
    const found = sessions.findUpload(key);
    if (!found) return null;
    const owner: OwnerPath = `businesses/${found.businessId}`;
    if (!hasRight(records, found.caller, owner)) throw forbidden();
    return owner;
  }

  // An owner such as businesses/42 gives the record number 42. An empty problem leaves no alert in
  // the page. Without a tax account the upload form is left out, and practice becomes the main
  // button.
  function show(owner: OwnerPath, problem = '') {
    const name = records.get('businesses', Number(owner.split('/')[1]))?.name ?? '';
    const isConnected = !!taxAccountOf(records, owner);
    const text = isConnected ? texts.certificate_text : texts.certificate_unconnected;
    return page(
      fillText(texts.certificate_shop, { name }),
      `<p>${escaped(text)}</p>
${problem && `<p role="alert">${escaped(problem)}</p>`}
${isConnected ? uploadForm() : ''}
${practiceForm(!isConnected)}`,
    );
  }

  async function take(key: string, owner: OwnerPath, exchange: Exchange) {
    const { body, file } = await readForm(exchange);
    // Compares with the boolean, although the button's value is text: this relies on readForm
    // having turned "true" into true.
    const isPractice = body.practice === true;
    // Practice is let through unconnected; a certificate of one's own needs the tax account first.
    if (!isPractice && !taxAccountOf(records, owner)) throw notConnected();
    const credential = isPractice
      ? makePracticeOne(tools, owner)
      : {
          file: Buffer.from(file ? await file.arrayBuffer() : new ArrayBuffer()),
          password: String(body.password ?? ''),
        };
    // Reading the form has waited, and another request may have used the key meanwhile, so it is
    // looked up again in here. The key is ended last: if takeCredential refuses the file, that
    // line is not reached and the person can try again.
    records.atomically(() => {
      // Of two that are sent at once, the first counts.
      if (!shopOf(key)) return;
      if (isPractice) practise(tools, owner);
      takeCredential(tools, owner, credential);
      sessions.endUpload(key);
    });
  }

  /** What the person sees next, still to be written in her language. */
  async function answer(exchange: Exchange): Promise<() => string> {
    const key = decodeURIComponent(exchange.path.slice(PREFIX.length));
    const owner = shopOf(key);
    if (!owner) return () => note(texts.certificate_over, texts.certificate_over_text);
    // Looking at the page does not use up the key, so it can be reloaded until something is
    // accepted.
    if (exchange.method !== 'POST') return () => show(owner);
    try {
      await take(key, owner, exchange);
      return () => note(texts.certificate_done, texts.certificate_done_text);
    } catch (failure) {
      // Gives false for other errors and undefined for a reference without a text; both are thrown
      // on.
      const problem = failure instanceof Refusal && problems[failure.reference];
      if (!problem) throw failure;
      return () => show(owner, texts[problem]);
    }
  }

  return {
    prefix: PREFIX,
    // The inner answer has finished, records included, before formPage gets the function that
    // writes the text.
    answer: async exchange => formPage(exchange, await answer(exchange)),
  };
}
