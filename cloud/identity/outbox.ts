import type { Records, Row } from '../rest/records';
import type { CloudPart } from '../server';

interface OutgoingMessage {
  /** An e-mail address, or a phone number with its country's code. */
  to: string;
  title: string;
  /** A code or an address stands on a line of its own. */
  text: string;
}

const COLLECTION = 'outgoing-messages';
const KEPT = 50;

/** This cloud reaches no mailbox and no phone: what it has to say to somebody stands on a page of this machine. */
export function sendMessage(records: Records, message: OutgoingMessage) {
  records.insert(COLLECTION, 'system', { ...message, createdAt: new Date().toISOString() });
  for (const old of records.list(COLLECTION, 'system').slice(0, -KEPT)) records.remove(old.id);
}

const SIGNS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escaped = (text: string) => text.replace(/[&<>"]/g, sign => SIGNS[sign]);

const line = (text: string) =>
  /^https?:\/\/\S+$/.test(text) ? `<a href="${escaped(text)}">${escaped(text)}</a>` : escaped(text);

const article = ({ to, title, text, createdAt }: Row) => `<article>
<header><b>${escaped(to)}</b> <time>${escaped(new Date(createdAt).toLocaleTimeString('en'))}</time></header>
<h2>${escaped(title)}</h2>
${String(text).split('\n').map(line).join('<br>\n')}
</article>`;

const page = (messages: Row[]) => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta http-equiv="refresh" content="5">
<title>Messages</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 40rem; margin: 0 auto; padding: 1.5rem; font: 1rem/1.5 system-ui }
  article { margin: 0 0 .75rem; padding: 1rem; border: 1px solid #8886; border-radius: 8px; overflow-wrap: anywhere }
  h2 { margin: .25rem 0; font-size: 1rem; font-weight: 400 }
  header { display: flex; justify-content: space-between; gap: 1rem }
  time { flex: none; opacity: .7 }
</style>
<h1>Messages</h1>
<p>What Tandrel would have sent by e-mail or to a phone, the newest first.</p>
${messages.map(article).join('\n') || '<p>Nothing yet.</p>'}
</html>`;

const HEADERS = {
  'content-type': 'text/html; charset=utf-8',
  'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
  'referrer-policy': 'no-referrer',
};

/** Whoever reads a code or a link can pass for its owner, so other machines do not see the page. */
export const outboxPart = (records: Records): CloudPart => ({
  prefix: '/messages',
  isLocal: true,
  answer: () => ({ headers: HEADERS, body: Buffer.from(page(records.list(COLLECTION, 'system').reverse())) }),
});
