import { Refusal } from '../http';
import type { CloudPart } from '../server';
import type { Identity } from './Identities';

const PREFIX = '/password/';

/** Where somebody who has forgotten her password chooses a new one. */
export const recoveryAddress = (home: string, token: string) => home + PREFIX + token;

const page = (content: string) => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>A new password</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 22rem; margin: 0 auto; padding: 3rem 1.5rem; font: 1rem/1.5 system-ui }
  input, button { box-sizing: border-box; width: 100%; margin: .5rem 0; padding: .75rem; font: inherit }
</style>
<h1>A new password</h1>
${content}
</html>`;

const form = (trouble = '') => `<form method="post">
<label>At least 8 characters <input type="password" name="password" minlength="8" autocomplete="new-password" required autofocus></label>
<p role="alert">${trouble}</p>
<button>Save the password</button>
</form>`;

const HEADERS = {
  'content-type': 'text/html; charset=utf-8',
  'content-security-policy':
    "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'",
  // Without a referrer the browser hides where the form comes from, and the cloud takes it for a foreign one.
  'referrer-policy': 'same-origin',
};

/** The page behind the link that was sent. */
export const recoveryPart = (identity: Identity): CloudPart => ({
  prefix: PREFIX,
  async answer({ method, path, body }) {
    const show = (content: string) => ({ headers: HEADERS, body: Buffer.from(page(content)) });
    const token = path.slice(PREFIX.length);
    if (method !== 'POST') return show(form());
    try {
      await identity.recover(token, new URLSearchParams(String(body)).get('password'));
      return show('<p>It is saved. <a href="/">Sign in</a></p>');
    } catch (failure) {
      if (failure instanceof Refusal) return show(form(`${failure.message}.`));
      throw failure;
    }
  },
});
