/*
 * Makes a MagTek reader usable as a CardCharger, in two stages. Getting ready settles the way of
 * connecting, finds the reader, asking the cashier where that is not clear, and keeps the
 * connection for the next sale. Charging lets the reader produce a cryptogram and sends it to
 * MagensaManager, which does the charging. ReaderProblem carries what the cashier has to be told,
 * while false from getting ready means that she chose to leave.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import type { CardSaleRequest } from '@/features/payments/terminal/terminalOperations';
import { textsOf } from '@/foundation/texts/Localization';
import { magtek } from '@/foundation/texts/payments/magtek';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { permissions } from '@/platform/permissions';
import { Permissions } from '@/platform/permissions/contract';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { type CardCharger, ReaderProblem, type ReaderQuestions } from '../charge/cardCharger';
import { log } from './log';
import { MagensaManager } from './MagensaManager';
import { type ConnectionType, MagtekConnectionUtil } from './MagtekConnectionUtil';
import { isMagtekCurrencySupported, isOfConnection, MagtekManager, type ReaderDevice } from './MagtekManager';

const texts = textsOf(magtek);

const CONNECTED_MS = 20_000;
/** How long the reader waits for a card, in seconds, and the till for the reader. */
const READER_S = 90;
/**
 * 30 seconds more than the reader's own 90, so that it can report its end before the till gives
 * up.
 */
const CARD_MS = 120_000;
/**
 * Serves both as the reason for a reading that was broken off and as the result code of a sale
 * without a card.
 */
const CANCELLED = 'cancelled';

const manager = () => MagtekManager.getInstance();

// Reaching the reader --------------------------------------------------------------------------------------------------

const caption = (type: ConnectionType) => ({
  title: type === 'usb' ? texts.magtek_connection_usb : texts.magtek_connection_bluetooth,
});

/**
 * Asks only when there is a real choice: a single way, or the usual one if this kind of reader has
 * it, is taken at once. Null means the cashier chose none.
 */
async function chooseConnection(
  terminal: ProcessorTerminal,
  { choose }: ReaderQuestions,
  usual: ConnectionType | null,
) {
  const types = MagtekConnectionUtil.getConnectionTypes(terminal.type);
  const known = types.length === 1 ? types[0] : types.find(type => type === usual);
  if (known) return known;
  const place = await choose(texts.magtek_select_connection, types.map(caption));
  return place === null ? null : types[place];
}

/** Where the system has a word in it, connecting without being allowed to look around is of no use. */
async function requireBluetooth() {
  // Asked for one after the other; the first that is not granted ends the connecting.
  for (const name of permissions.needed(Permissions.BLUETOOTH))
    if ((await permissions.request(name)) !== 'granted') throw new ReaderProblem(texts.magtek_readers_ble_denied);
}

/** By radio, the number on its back tells it from the one at the next till. On the cable there is mostly one. */
function findOwn(near: readonly ReaderDevice[], type: ConnectionType, { serialNumber }: ProcessorTerminal) {
  // With two readers on cables nothing tells them apart here, so the cashier has to choose.
  if (type === 'usb') return near.length === 1 ? near[0] : null;
  const serial = serialNumber?.trim();
  // An empty serial number must not be searched for: every name includes the empty text, and the
  // first reader near by would be taken.
  return (serial && near.find(({ name }) => name.includes(serial))) || null;
}

/** `other`: it is connected in another way. Null when the cashier wants to do something else. */
async function findReader(
  terminal: ProcessorTerminal,
  type: ConnectionType,
  { choose }: ReaderQuestions,
): Promise<ReaderDevice | 'other' | null> {
  // Each round searches afresh, so a reader that was switched on meanwhile turns up.
  for (;;) {
    const near = (await manager().getDevices()).filter(one => isOfConnection(one, type));
    const own = findOwn(near, type, terminal);
    if (own) return own;
    const place = await choose(near.length ? texts.magtek_readers_choose : texts.magtek_readers_none, [
      ...near.map(({ name, address }) => ({ title: name || address })),
      { title: texts.magtek_readers_again },
      { title: texts.magtek_readers_other },
    ]);
    if (place === null) return null;
    // The readers come first in the list, then "again", then "other". With two readers, 0 and 1
    // are readers, 2 searches again, and 3 lies past the end of near and so becomes 'other'.
    if (place !== near.length) return near[place] ?? 'other';
  }
}

async function connect(terminal: ProcessorTerminal, questions: ReaderQuestions): Promise<boolean> {
  // Checked before anything is connected; otherwise the sale would fail only once the reader is
  // ready.
  if (!isMagtekCurrencySupported(questions.currency)) throw new ReaderProblem(texts.magtek_unsupported_currency);
  let usual: ConnectionType | null = await MagtekConnectionUtil.getPreferredConnectionType(terminal.id);
  for (;;) {
    const type = await chooseConnection(terminal, questions, usual);
    if (!type) return false;
    if (type === 'bluetooth') await requireBluetooth();
    // Comes before the search, so that a reader still connected from the last sale costs neither
    // time nor a question.
    if (await manager().canReuseSession(terminal.id, type)) return true;
    const found = await findReader(terminal, type, questions);
    if (!found) return false;
    if (found !== 'other') return attach(terminal, type, found);
    // Without this the usual way would be taken again in the next round and the cashier would
    // never be asked for another.
    usual = null;
  }
}

/**
 * Connecting has two steps: the module says that it has begun, then the state has to become
 * Connected within 20 seconds.
 */
async function attach(terminal: ProcessorTerminal, type: ConnectionType, found: ReaderDevice) {
  const { started } = await manager().connect(found);
  if (!started || !(await manager().waitForConnected(CONNECTED_MS)))
    throw new ReaderProblem(texts.magtek_connect_failed);
  // Kept only once the connection stands, so a failed try is never remembered as the one that
  // worked.
  manager().setPersistedSession(terminal.id, type, found);
  await MagtekConnectionUtil.keepPreferredConnectionType(terminal.id, type);
  return true;
}

// The card -------------------------------------------------------------------------------------------------------------

interface Reading {
  arqc?: string;
  failure?: string;
}

/** What the card has answered. The reader may say it twice. */
function readCard(terminal: ProcessorTerminal, { amount, currency }: CardSaleRequest): Promise<Reading> {
  return new Promise(resolve => {
    // The one way out for event, timer and failed start. It removes the listener, and a second
    // call changes nothing, as a promise settles once.
    const finish = (reading: Reading) => {
      clearTimeout(timer);
      listener.remove();
      resolve(reading);
    };
    // Listens before the sale is started below, so that no early event is missed.
    const listener = manager().addMagtekListener(({ eventType, data = {} }) => {
      if (eventType === 'arqc') finish({ arqc: String(data.tlvHex) });
      else if (eventType === 'failed') finish({ failure: String(data.reason ?? CANCELLED) });
    });
    // Ends the wait when the reader reports nothing at all.
    const timer = setTimeout(() => {
      // The reader is stopped as well, or it might still read a card for a sale that the till has
      // given up.
      void manager().cancelTransaction();
      finish({ failure: CANCELLED });
    }, CARD_MS);
    // A sale that has started leaves the promise open for the events. Only one that did not start,
    // or a call that fails, ends it here.
    manager()
      .sale({
        amount: (Math.round(amount * 100) / 100).toFixed(2),
        currency,
        timeout: READER_S,
        ...MagtekConnectionUtil.getPaymentMethods(terminal.type),
      })
      .then(({ started, reason }) => started || finish({ failure: reason || texts.magtek_connect_failed }))
      .catch(failure => finish({ failure: String(failure?.message ?? failure) }));
  });
}

/** The reader only reads: without its cryptogram no card is charged. */
async function chargeCard(terminal: ProcessorTerminal, request: CardSaleRequest): Promise<TerminalAnswer | null> {
  const { arqc, failure } = await readCard(terminal, request);
  // Nothing has been sent to be charged yet, so this is a definite answer and not null, which
  // stands for an unknown outcome. A plain cancellation carries no message; other reasons are
  // passed on.
  if (!arqc) return { resultCode: CANCELLED, resultMessage: failure === CANCELLED ? undefined : failure };
  log('magtekReader/chargeCard', { terminalId: terminal.id, amount: request.amount });
  // Null, when nobody knows whether the card was charged, is handed on as it is; a refusal is
  // thrown.
  const answer = await MagensaManager.getInstance().sale(arqc, request.amount, terminal.id);
  // Only after an approved sale, and not waited for: the sale is over whatever becomes of the
  // message.
  if (answer?.resultCode === '00') void manager().sendTerminalCastMessage(terminal.castMessage);
  return answer;
}

/** A MagTek reader on a cable or near by. */
export const reader = (terminal: ProcessorTerminal): CardCharger => ({
  // Says only that the module is there; whether a reader can be reached shows in getReady.
  isHere: async () => manager().isModuleAvailable(),
  getReady: questions => connect(terminal, questions),
  charge: (request, context) =>
    PaymentManager.getInstance().sale(request, { ...context, providerType: terminal.type }, asked =>
      chargeCard(terminal, asked),
    ),
  isStoppedHere: () => true,
  // Asks the reader to stop; the reading itself ends through the event that follows or through its
  // timer.
  stop: () => manager().cancelTransaction(),
});
