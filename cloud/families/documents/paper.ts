/*
 * Turns a document and its customer into the input of writeInvoice and returns the Buffer that
 * comes back. The seller is read from the account that the owner path names, the buyer from the
 * customer record, and the sums from the document itself; only the price of a single unit is
 * worked out here. What differs from one kind of document to another comes in as PaperWords, so
 * that the layout stays the same for them. Texts that are missing or blank drop out in known
 * before they can leave empty lines.
 */
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount, formatNumber, formatPercent } from '@/foundation/format/money';
import { formatPhoneNumer } from '@/foundation/format/phones';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { paper as paperTexts } from '@/foundation/texts/paper';
import { toAmount } from '@/models/amounts';
import type { BusinessDocument, DocumentLine } from '@/models/documents/BusinessDocument';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { fullNameOf } from '../../identity/people';
import { type FiscalMark, type InvoicePaper, writeInvoice } from '../../papers/invoicePaper';
import type { Call } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { registeredAs } from '../fiscal/document';

const texts = textsOf(paperTexts);

/** What one kind of document says in its own way. */
interface PaperWords {
  title: string;
  /** Until when it is to be paid, or holds. */
  until: readonly [label: string, day: Date | null];
  /**
   * Printed as given. What is listed in settled is not taken off here, so the caller has to hand
   * in the amount that remains.
   */
  due: readonly [label: string, amount: number];
  /**
   * A positive amount, which gets its minus when it is printed. With null or 0 the row is left
   * out.
   */
  discount: number | null;
  /** How it can be paid; an offer cannot. */
  isPayable: boolean;
  /** When it began to count, where that was not at once. */
  issuedAt?: Date | null;
  /** What has come off the total already. */
  settled?: readonly (readonly [label: string, amount: number])[];
  fiscal?: FiscalMark | null;
}

/**
 * Drops null, undefined, false and blank texts, so callers can write a condition and a text joined
 * by && straight into the list.
 */
const known = (lines: readonly (string | null | undefined | false)[]) =>
  lines.filter((line): line is string => !!line && !!line.trim());

/**
 * Gives one or two lines. Without a first line the formatted text stands in, and that may be
 * missing too, so callers pass the result through known. A missing state leaves "city, code"
 * without a stray comma.
 */
const placeOf = (address: Row | null | undefined) => {
  const { firstLine, secondLine, city, state, postalCode, formatted } = address ?? ({} as Row);
  if (!firstLine?.trim()) return [formatted];
  return [
    known([firstLine, secondLine]).join(', '),
    known([city, [state, postalCode].filter(Boolean).join(' ')]).join(', '),
  ];
};
/**
 * Null where there is no phone or it has no digits. The number is written in the manner of its own
 * country, not that of the shop.
 */
function phoneOf(phone: object | null | undefined) {
  const known = phone ? new PhoneNumber().deserialize(phone) : null;
  return known?.getDigits() ? formatPhoneNumer(known.getCountry().isoCode2, known.getDigits()) : null;
}
const taxIdOf = (taxId: string | null | undefined) => taxId?.trim() && `${texts.paper_tax_id} ${taxId}`;

/** Who has written it, as the law wants her named. */
function sellerOf(records: Records, owner: OwnerPath) {
  // An owner path is a collection and an id: "businesses/7" leads to record 7 of "businesses".
  const [kind, id] = owner.split('/');
  const account = records.get(kind, Number(id));
  const detail = account?.businessDetail ?? account?.userDetail ?? {};
  // Later spreads win: what registeredAs gives goes before the brand, and the brand before the
  // details of the account. A key that is present but null in a later one still hides the earlier
  // value.
  const { legalName, address, phoneNumber, taxId } = {
    ...{ ...detail, ...account?.userBrand },
    ...registeredAs(records, owner),
  };
  // The legal name follows below this one only where the two differ, so that the same name is not
  // printed twice.
  const name = account?.name ?? account?.userBrand?.name ?? fullNameOf(account);
  return {
    name,
    lines: known([legalName !== name && legalName, ...placeOf(address), taxIdOf(taxId), phoneOf(phoneNumber)]),
  };
}

/** Where a customer is, as far as the shop knows it. */
export function addressOfCustomer(records: Records, owner: OwnerPath, customerId: number): Row | undefined {
  // The address marked as default wins, else the first in the list; undefined if the customer has
  // none.
  const addresses = records.list('customer-addresses', owner, { customerId });
  return addresses.find(one => one.default) ?? addresses[0];
}

/**
 * A sale may have no customer. Then the general word stands for the name, and each of the lines
 * falls away in known.
 */
function buyerOf(records: Records, owner: OwnerPath, customer: Row | null) {
  const address = customer && addressOfCustomer(records, owner, customer.id);
  return {
    name: customer?.fullName ?? texts.word_general,
    lines: known([...placeOf(address), taxIdOf(customer?.taxId), customer?.email, phoneOf(customer?.phoneNumber)]),
  };
}

/** The document as its customer gets it. */
export function writePaper(
  { records, owner }: Call,
  document: BusinessDocument<DocumentLine>,
  customer: Row | null,
  words: PaperWords,
): Buffer {
  const { currency, items, subtotal, total, notes, sequence, id, createdAt } = document;
  const money = (amount: unknown) => formatAmount(currency, toAmount(amount));
  // Rates are kept as fractions, so 0.08 is handed on as 8. A rate of zero gives an empty text
  // instead of a zero percent.
  const percent = (rate: unknown) => (toAmount(rate) ? formatPercent(toAmount(rate) * 100, currency) : '');
  // A document without a sequence goes by its id, so id 12 reads "#12". The same text is the
  // reference for a bank transfer, which lets a payment be matched to the paper.
  const number = sequence ?? `#${id}`;
  // The first bank record is the one that is printed. If the document cannot be paid or the
  // account has none, bank is undefined and the ways to pay stay empty.
  const [bank] = words.isPayable ? records.list('bank-transfer-informations', owner) : [];
  const [untilLabel, until] = words.until;
  const issuedAt = words.issuedAt ?? createdAt;
  // The price of a unit is worked back from the subtotal of its line: 30 for a quantity of 4 is
  // 7.5 each, and a quantity of zero divides by 1 instead. Discount and settled amounts are
  // negated here, so they must come in as positive numbers.
  const paper: InvoicePaper = {
    title: words.title,
    number,
    days: [
      [texts.paper_issued, formatDateYear(issuedAt && clockOf(records, owner).shown(issuedAt))],
      ...(until ? [[untilLabel, formatDateYear(until)] as const] : []),
    ],
    from: { title: texts.paper_from, ...sellerOf(records, owner) },
    to: { title: texts.paper_to, ...buyerOf(records, owner, customer) },
    columns: [texts.paper_description, texts.paper_quantity, texts.paper_price, texts.word_tax, texts.word_amount],
    // Without taxes, so that they add up to the subtotal.
    lines: (items ?? []).map(line => ({
      name: line.title ?? '',
      text: line.description || undefined,
      quantity: formatNumber(line.quantity ?? 1, currency),
      price: money(toAmount(line.subtotal) / (toAmount(line.quantity) || 1)),
      tax: percent(line.taxRate),
      amount: money(line.subtotal),
    })),
    sums: [
      { name: texts.word_subtotal, amount: money(subtotal) },
      ...(toAmount(words.discount) ? [{ name: texts.word_discount, amount: money(-toAmount(words.discount)) }] : []),
      ...document.getTaxDetails().map(({ name, rate, amount, baseAmount }) => ({
        name: known([name || texts.word_tax, percent(rate)]).join(' '),
        base: fillText(texts.paper_tax_base, { amount: money(baseAmount) }),
        amount: money(amount),
      })),
    ],
    total: [texts.word_total, money(total)],
    settled: (words.settled ?? []).map(([name, amount]) => [name, money(-amount)] as const),
    due: [words.due[0], money(words.due[1])],
    pay: {
      title: texts.paper_pay,
      ways: bank
        ? (
            [
              [texts.paper_holder, bank.bankAccountHolder],
              [texts.paper_bank, bank.bankName],
              [texts.paper_account, bank.bankAccountNumber],
              [texts.word_reference, number],
            ] as [string, string | null][]
          ).filter((way): way is [string, string] => !!way[1])
        : [],
    },
    note: notes?.trim() ?? '',
    fiscal: words.fiscal,
    // Stays a function because the place and the count of pages come from whoever lays them out.
    page: (place, count) => fillText(texts.paper_page, { place, count }),
  };
  return writeInvoice(paper);
}
