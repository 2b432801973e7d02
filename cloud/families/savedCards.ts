/*
 * Answers calls that list, add, change and delete stored cards, for a person herself or for a
 * customer of a shop, and calls that read a card on a terminal or ask how a shop takes cards
 * online. A call is first narrowed to a holder or to one record; the shared card functions then
 * store or remove it and look after the default. Cards leave through `view`. Reading on a terminal
 * has two halves: the call answers at once with an id and a key, and the outcome is shared under
 * that id once the terminal is done.
 */
import { randomInt } from 'node:crypto';
import { getCardBrandFromStripe } from '@/foundation/format/cards';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { PaymentMethod } from '@/models/payments/PaymentMethod';
import { ON_DEVICE_TERMINAL_TYPES } from '@/models/payments/ProcessorTerminal';
import { Refusal } from '../http';
import { type Call, missing, recordOf } from '../rest/call';
import type { Family } from '../rest/family';
import type { OwnerPath, Records, Row } from '../rest/records';
import { shown } from '../rest/shown';
import { byCustomerToo, byStaff } from '../rest/who';
import { storeTermsOf } from './presence/storeTerms';
import { CARDS, cardOf, cardsOf, forgetCard, type Holder, keepCard, makeDefault } from './savedCards/cards';
import { onlineMerchantOf } from './savedCards/charge';

/**
 * `isCodeRight` is kept with the record for our own use, so every answer that holds a card has to
 * pass through here.
 */
const view = ({ isCodeRight, ...card }: Row) => card;

/** The address of such a call names a person, and the customer is one of her business. */
function customerHolder(call: Call, id: unknown): Holder {
  const customer = recordOf(call, 'customers', id);
  return { owner: call.records.ownerOf(customer.id)!, customerId: customer.id };
}

function create(call: Call): Row {
  const { records, owner, body, caller, practice } = call;
  const holder = body.customerId ? customerHolder(call, body.customerId) : { owner, customerId: null };
  const facts = practice.cards.redeem(body.token, caller.user.id);
  // A token may bring no card number, which is enough for `change` but not for a new card.
  if (!facts.last4) throw new Refusal(400, 'card/number', 'A card is needed');
  // The first card of a holder becomes the default even if the body does not ask for it.
  return view(keepCard(records, holder, facts, body.default === true));
}

/** Another default, or what the card lacked: its code, or the numbers of the one that has come in its place. */
function change(call: Call): Row {
  const { records, params, body, caller, practice } = call;
  const card = recordOf(call, CARDS, params.paymentMethodId);
  // A token goes first: with one, `default` in the same body is not looked at. `isCodeRight`
  // stands after the redeemed facts, so that it wins over whatever they say.
  if (body.token)
    return view(records.update(card, { ...practice.cards.redeem(body.token, caller.user.id), isCodeRight: true }));
  // Only `true` does something. A default is given up by choosing another card, so `false` returns
  // the card as it was.
  return view(body.default === true ? makeDefault(records, card) : card);
}

const forget = (call: Call) => {
  forgetCard(call.records, recordOf(call, CARDS, call.params.paymentMethodId));
  return { action: 'deleted' };
};

const forgetOfCustomer = (call: Call) => {
  const { owner, customerId } = customerHolder(call, call.query.get('customerId'));
  // The lookup takes the customer along: the id of a card that belongs to another customer of the
  // same shop is answered as missing.
  forgetCard(call.records, cardOf(call.records, owner, customerId, call.params.paymentMethodId));
  return { action: 'deleted' };
};

// On a terminal --------------------------------------------------------------------------------------------------------

/** Terminals that stand by themselves can be asked from here; readers belong to the device beside them. */
const terminalsOf = (records: Records, owner: OwnerPath) =>
  records.list('terminals', owner).filter(one => one.serialNumber && ON_DEVICE_TERMINAL_TYPES.includes(one.type));

const KEY_MS = 60 * 60 * 1000;
/**
 * What the terminal reports, as the status and the failure reason that are shared: `decline`
 * becomes 'failed' with 'declined', while `card` has no reason.
 */
const ENDS = {
  card: ['paid', null],
  decline: ['failed', 'declined'],
  cancel: ['canceled', 'canceled'],
  busy: ['failed', 'busy'],
};

/** The terminal asks for the card, and its answer comes later, into the document that the device follows. */
function readOnTerminal(call: Call) {
  const { records, query, body, practice, identity } = call;
  const holder = customerHolder(call, query.get('customerId'));
  // Without a `terminalId` the number is NaN, which equals no id, so the call ends as missing.
  const terminal = terminalsOf(records, holder.owner).find(({ id }) => id === Number(body.terminalId));
  if (!terminal) throw missing();
  // Refuses both an account without an online merchant and one whose merchant is not a practice
  // one.
  if (onlineMerchantOf(records, holder.owner)?.isPractice !== true)
    throw new Refusal(409, ErrorReferences.PAYMENT_COLLECTOR_NOT_FOUND, 'No cards can be kept here');
  // Beyond the numbers of all records.
  const id = randomInt(2 ** 40, 2 ** 47);
  // Each call writes to the same path, so whoever follows the document sees 'pending' give way to
  // the outcome.
  const tell = (status: string, failureReason: string | null = null) =>
    records.share(`paymentRequests/${id}`, { id, status, failureReason });
  tell('pending');
  practice.terminals
    .at(terminal.serialNumber)
    .readCard()
    .then(({ end, card }) => {
      // The answer may come after the records were closed, and then nothing can be written any
      // more.
      if (!records.isOpen()) return;
      records.atomically(() => {
        if (card) {
          const { cardType, maskedPan } = card;
          // A masked number that ends in 4242 is kept as '4242'. No wish for a default is passed
          // on, so only a first card becomes one.
          keepCard(records, holder, { brand: getCardBrandFromStripe(cardType), last4: maskedPan.slice(-4) });
        }
        const [status, reason] = ENDS[end];
        tell(status!, reason);
      });
    });
  return { id, firebaseToken: identity.createDeviceKey(id, KEY_MS) };
}

// Paying online --------------------------------------------------------------------------------------------------------

function checkoutCard(call: Call) {
  const { records, access, query } = call;
  // A call without `businessId` gives 0 here, and the seller is then the owner that the call
  // itself names.
  const businessId = Number(query.get('businessId'));
  const seller: OwnerPath = businessId ? `businesses/${businessId}` : call.owner;
  // Has to come before the merchant and the terms of this seller are read.
  access.enter(seller);
  const merchant = onlineMerchantOf(records, seller);
  const { takesCards: allowPaymentStore, protection } = storeTermsOf(records, seller);
  return merchant
    ? {
        ...{ allowPaymentStore, ...protection },
        onlineCardProcessor: merchant.processor,
        onlineCardMerchantId: merchant.id,
        onlineCardMerchantMid: merchant.mid,
        merchantName: merchant.description,
      }
    : {};
}

/** Cards that are kept to pay with later. Of each, brand, last digits and expiry are here, and nothing else. */
export const savedCards: Family = {
  models: { [CARDS]: PaymentMethod },
  rules: {
    'GET PAYMENT_METHOD_RETRIEVE': byStaff(({ records, owner }) => ({
      paymentMethods: cardsOf(records, { owner, customerId: null }).map(view),
    })),
    'POST PAYMENT_METHOD_CREATE': byStaff(create),
    'PUT PAYMENT_METHOD_UPDATE': byStaff(change),
    'DELETE PAYMENT_METHOD_DELETE': byStaff(forget),
    'GET CUSTOMER_PAYMENT_METHOD_RETRIEVE': byStaff(call => ({
      paymentMethods: cardsOf(call.records, customerHolder(call, call.query.get('customerId'))).map(view),
    })),
    'DELETE CUSTOMER_PAYMENT_METHOD_DELETE': byStaff(forgetOfCustomer),
    'GET CUSTOMER_PAYMENT_METHOD_TERMINALS': byStaff(call => {
      const { owner } = customerHolder(call, call.query.get('customerId'));
      // Only id and name go out; the serial number that `terminalsOf` filters by stays here.
      return { terminals: terminalsOf(call.records, owner).map(({ id, name }) => ({ id, name })) };
    }),
    'POST CUSTOMER_PAYMENT_METHOD_TERMINAL': byStaff(readOnTerminal),
    'GET ORDER_CHECKOUT_CARD': byCustomerToo(
      shown(
        `onlineCardProcessor onlineCardMerchantId onlineCardMerchantMid merchantName
        allowPaymentStore protectionFixedFee protectionPercentageFee`,
      ),
      checkoutCard,
    ),
  },
};
