/*
 * Lets a customer pay an order or an invoice through a link, without signing in. The code in the
 * address leads to the link, from there to the row it names and to that row's owner. A GET shows
 * what is still due; a POST charges the typed card and redirects to the same address. Both kinds
 * share this flow, and what differs between them is held in payables. A refusal comes back as
 * words on the page, while other failures are thrown on.
 */
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { cardPage } from '@/foundation/texts/payments/cardPage';
import { paymentPage } from '@/foundation/texts/payments/paymentPage';
import { isDue } from '@/models/amounts';
import { payRestOfInvoice } from '../families/invoices/pay';
import { payRest } from '../families/orders/pay';
import { isOpenLink, LINKS } from '../families/orders/paymentLinks';
import { paymentStateOf } from '../families/orders/refresh';
import { chargeCard } from '../families/savedCards/charge';
import { type Exchange, Refusal } from '../http';
import { escaped, formPage } from '../pages';
import type { Call, Tools } from '../rest/call';
import { announceOrders } from '../rest/feed';
import { inLanguageOf } from '../rest/language';
import type { OwnerPath, Row } from '../rest/records';
import type { CloudPart } from '../server';

const texts = textsOf(cardPage, paymentPage);

/**
 * Charges the typed card with an amount that the paying function passes in, so the sum is worked
 * out on this side and not read from the form.
 */
type Charge = (amount: number) => ReturnType<typeof chargeCard>;

/** What customers pay there. */
interface Payable {
  prefix: string;
  collection: string;
  /** The field of a link that names it. */
  field: 'orderId' | 'invoiceId';
  title(row: Row): string;
  /**
   * What is still to pay, worked out anew for each page so that payments made elsewhere count.
   */
  dueOf(call: Tools, row: Row): number;
  pay(call: Call, row: Row, owner: OwnerPath, take: Charge): void;
}

const payables: Payable[] = [
  {
    prefix: '/order/payment',
    collection: 'orders',
    field: 'orderId',
    title: order => fillText(texts.payment_link_order, { number: formatOrderDisplayLabel(order) }),
    dueOf({ records }, order) {
      const { settled } = paymentStateOf(records, order);
      return settled.total - settled.paid;
    },
    // The customer pays the bare rest: no tip, no cash discount and no single bill picked out.
    pay: (call, order, owner, take) =>
      payRest(call, { order, owner, byStaff: false }, { tips: [], cashDiscount: false, billId: null }, take),
  },
  {
    prefix: '/invoice/payment',
    collection: 'invoices',
    field: 'invoiceId',
    title: ({ sequence }) => fillText(texts.payment_link_invoice, { number: sequence }),
    // An invoice carries both sums itself: a total of 50 with 20 paid leaves 30. The order above
    // has them worked out from its payment state.
    dueOf: (_, { total, paid }) => total - paid,
    pay: (call, row, _, take) => payRestOfInvoice(call, row, take),
  },
];

/**
 * A link that was found, together with the order or invoice it names and the owner of that row.
 */
interface Owed {
  link: Row;
  row: Row;
  owner: OwnerPath;
}

/**
 * Each name does three jobs: it names the input, it is the key under which the card is read from
 * the posted form, and it matches a refusal that refers to 'card/' and the name. Labels are kept
 * as keys and looked up while the page is built, when the language is known.
 */
const FIELDS = [
  { name: 'number', label: 'payment_page_number', wrong: 'payment_page_wrong_number', autocomplete: 'cc-number' },
  { name: 'expiry', label: 'payment_page_expiry', wrong: 'payment_page_wrong_expiry', autocomplete: 'cc-exp' },
  { name: 'code', label: 'payment_page_code', wrong: 'payment_page_wrong_code', autocomplete: 'cc-csc' },
] as const;

const cardForm = (amount: string, address: string) => `<form method="post" action="${address}">
${FIELDS.map(
  ({ name, label, autocomplete }) =>
    `<label>${escaped(texts[label])}<input name="${name}" inputmode="numeric" autocomplete="${autocomplete}" required></label>`,
).join('\n')}
<button>${escaped(fillText(texts.payment_link_pay, { amount }))}</button>
<p>${escaped(texts.payment_page_practice)}</p>
</form>`;

/**
 * A bank link offers no form, just the accounts to transfer to. Details that are empty are dropped
 * before joining, so they leave no blank line.
 */
const accountsFor = (accounts: Row[]) => `<p>${escaped(texts.payment_link_transfer)}</p>
${accounts
  .map(({ bankName, bankAccountNumber, bankAccountHolder, bankAdditionalField }) =>
    [bankName, bankAccountNumber, bankAccountHolder, bankAdditionalField].filter(Boolean).map(escaped).join('<br>'),
  )
  .map(account => `<p class="account">${account}</p>`)
  .join('\n')}`;

const addressOf = ({ prefix }: Payable, code: string) => `${prefix}?code=${encodeURIComponent(code)}`;

/** What the customer sees: whom she pays, what for, how much, and how. */
function pageFor(tools: Tools, payable: Payable, owed: Owed | null, problem: string) {
  const { records } = tools;
  // The second part of the owner path is the number of the business. Without a link there is no
  // business, and the heading stays empty.
  const business = owed && records.get('businesses', Number(owed.owner.split('/')[1]));
  const content = () => {
    if (!owed) return `<p>${escaped(texts.payment_link_over)}</p>`;
    const { link, row, owner } = owed;
    const due = payable.dueOf(tools, row);
    const title = `<h2>${escaped(payable.title(row))}</h2>`;
    // Asked before the link itself: a customer who returns by a link she has already used should
    // read the thanks, not that the link is over.
    if (row.paymentStatus === 'completed') return `${title}<p role="status">${escaped(texts.payment_link_paid)}</p>`;
    // Covers a link that is no longer open as well as a row with nothing left to pay.
    if (!isOpenLink(link) || !isDue(due)) return `${title}<p>${escaped(texts.payment_link_over)}</p>`;
    const amount = formatAmount(row.currency, due);
    const way =
      link.type === 'bank'
        ? accountsFor(records.list('bank-transfer-informations', owner))
        : cardForm(amount, addressOf(payable, link.code));
    return `${title}<p class="amount">${escaped(amount)}</p>${problem && `<p role="alert">${escaped(problem)}</p>`}${way}`;
  };
  return `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(business?.name ?? 'Tandrel')}</title>
<style>
  :root { color-scheme: light dark }
  body { max-width: 24rem; margin: 0 auto; padding: 2rem 1.5rem; font: 1rem/1.5 "Nunito Sans", system-ui, sans-serif }
  h1 { margin: 0; font-size: 1.5rem }
  h2 { margin: .25rem 0 0; font-size: 1rem; font-weight: 400; opacity: .75 }
  .amount { margin: 1rem 0; font-size: 2.5rem; font-weight: 700; line-height: 1 }
  form { display: grid; gap: 1rem }
  label { display: grid; gap: .35rem; font-size: .9rem }
  input { height: 3rem; padding: 0 .75rem; border: 1px solid #8886; border-radius: 8px; font: inherit; font-size: 1rem }
  button { height: 3rem; border: 0; border-radius: 8px; background: #0078d7; color: #fff; font: inherit; font-weight: 700 }
  [role=alert] { color: #d03434 }
  .account { padding: 1rem; border: 1px solid #8886; border-radius: 8px }
  form p { margin: 0; font-size: .875rem; opacity: .75 }
</style>
<h1>${escaped(business?.name ?? '')}</h1>
${content()}`;
}

/**
 * Gives null for a missing or unknown code, and also for a link of the other kind: an invoice link
 * has no orderId, so the page of orders does not find it.
 */
function find({ records }: Tools, { collection, field }: Payable, code: string | null): Owed | null {
  const [link] = code ? records.list(LINKS, null, { code }) : [];
  const row = link?.[field] ? records.get(collection, link[field]) : null;
  return row && { link, row, owner: records.ownerOf(row.id)! };
}

/** The customer pays by herself: the payment is written down by whoever has sent her the link. */
const callOf = (tools: Tools, exchange: Exchange, owed: Owed | null): Call => ({
  ...tools,
  exchange,
  params: {},
  within: null,
  query: exchange.query,
  body: {},
  file: null,
  caller: {
    user: tools.records.get('users', owed?.link.userId ?? owed?.row.userId) ?? { id: 0 },
    memberships: [],
  },
  owner: owed?.owner ?? 'system',
  access: { enter: () => true } as unknown as Call['access'],
});

function pay(call: Call, payable: Payable, { link, row, owner }: Owed) {
  const { records, practice, exchange } = call;
  // The card is read before the transaction starts, so a failure here leaves the records
  // untouched.
  const facts = practice.cards.read(Object.fromEntries(new URLSearchParams(exchange.body.toString('utf8'))));
  // The card is not a saved one. It gets an id made from the link, which also goes into the key of
  // the charge.
  const card = { id: `link ${link.id}`, ...facts, isCodeRight: true } as unknown as Row;
  records.atomically(() => {
    // The link is fetched again inside the transaction. If it is no longer open, the work ends
    // without charge or error, so a form sent twice redirects both times and pays once.
    if (!isOpenLink(records.get(LINKS, link.id)!)) return;
    // The key joins link and amount: link 12 over 9.18 gives 'link 12 9.18'. Repeating the same
    // charge gives the same key, while a different rest gives a new one.
    payable.pay(call, row, owner, amount =>
      chargeCard(call, owner, card, { key: `${card.id} ${amount}`, amount, currency: row.currency }),
    );
  });
  // Reached once the transaction is through; a refused card throws before it, and nothing is
  // announced.
  announceOrders(call);
}

/** What is wrong, in the words of the page. */
function describe(failure: unknown): string {
  // Anything but a refusal is a failure of the program and is not put into words for the customer.
  if (!(failure instanceof Refusal)) throw failure;
  // A refusal about 'card/expiry' is answered with the same text that belongs to that field. The
  // remaining ones speak for themselves at 402 and 501, and otherwise give a general text.
  const field = FIELDS.find(({ name }) => failure.reference === `card/${name}`);
  if (field) return texts[field.wrong];
  // The processor speaks to people already.
  return [402, 501].includes(failure.status) ? failure.message : texts.payment_link_counter;
}

/** Stands in for the pages of the shop site to which payment links lead. They take test cards, and say so. */
export const paymentPages = (tools: Tools): CloudPart[] =>
  payables.map(payable => ({
    prefix: payable.prefix,
    answer(exchange) {
      const code = exchange.query.get('code');
      const owed = find(tools, payable, code);
      const call = callOf(tools, exchange, owed);
      return inLanguageOf(call, () => {
        let problem = '';
        try {
          // A post whose code leads nowhere skips the payment and gets the page that says the link
          // is over.
          if (exchange.method === 'POST' && owed) {
            pay(call, payable, owed);
            // Whoever reads the page again pays nothing again.
            return { status: 303, headers: { location: addressOf(payable, code!) } };
          }
        } catch (failure) {
          problem = describe(failure);
        }
        // Looks the link and its row up again instead of using owed, so the page shows how things
        // stand after the attempt.
        return formPage(exchange, () => pageFor(tools, payable, find(tools, payable, code), problem));
      });
    },
  }));
