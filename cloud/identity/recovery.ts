/*
 * Serves the page on which a new password is set, at the prefix followed by the token from the
 * link. A POST hands token and password to the identity and leads to the confirmation or back to
 * the form with a reason. The pages are functions that read their texts when called, so the
 * language can still be chosen for each answer.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { recovery } from '@/foundation/texts/recovery';
import { type Exchange, Refusal } from '../http';
import { formPage } from '../pages';
import type { CloudPart } from '../server';
import type { Identity } from './Identities';

const texts = textsOf(recovery);

const PREFIX = '/password/';

/** Where somebody who has forgotten her password chooses a new one. */
export const recoveryAddress = (home: string, token: string) => home + PREFIX + token;

const page = (content: string) => `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${texts.recovery_title}</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 22rem; margin: 0 auto; padding: 3rem 1.5rem; font: 1rem/1.5 system-ui }
  input, button { box-sizing: border-box; width: 100%; margin: .5rem 0; padding: .75rem; font: inherit }
</style>
<h1>${texts.recovery_title}</h1>
${content}`;

const form = (trouble = '') =>
  page(`<form method="post">
<label>${texts.recovery_length} <input type="password" name="password" minlength="8" autocomplete="new-password" required autofocus></label>
<p role="alert">${trouble}</p>
<button>${texts.recovery_save}</button>
</form>`);

const saved = () => page(`<p>${texts.recovery_saved} <a href="/">${texts.recovery_sign_in}</a></p>`);

/** The page behind the link that was sent. */
export function recoveryPart(identity: Identity): CloudPart {
  /** What the person sees next, still to be written in her language. */
  async function answer({ method, path, body }: Exchange): Promise<() => string> {
    // Showing the form does not touch the token, so merely opening the link uses nothing up.
    if (method !== 'POST') return form;
    try {
      await identity.recover(path.slice(PREFIX.length), new URLSearchParams(String(body)).get('password'));
      return saved;
    } catch (failure) {
      // Only a refusal becomes a page; other failures go on to whoever called.
      if (!(failure instanceof Refusal)) throw failure;
      // Apart from a weak password, refusals share one text, whether the link is too old or was
      // used.
      const isShort = failure.reference === 'auth/weak-password';
      return () => form(isShort ? texts.recovery_length : texts.recovery_expired);
    }
  }

  return {
    prefix: PREFIX,
    answer: async exchange => formPage(exchange, await answer(exchange)),
  };
}
