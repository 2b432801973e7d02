/*
 * Calls the server for card merchants, terminals, their batches and printers, and charges a card
 * reader's cryptogram at a separate payments service. Nearly every method fills a `url` template,
 * hands the address to an inherited `get`, `post`, `put` or `delete`, and passes along the reader
 * that turns the answer into models. The batch calls share two readers that accept more than one
 * shape of answer. The printer calls share one key: reading the list passes it as `keep`, and
 * creating, updating or deleting a printer passes the same key as `changes`. Only the direct sale
 * goes around this path, with axios and its own bearer token.
 */
import axios from 'axios';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { buildQueryString } from '@/foundation/requests';
import { session } from '@/foundation/session';
import { Printer } from '@/models/devices/Printer';
import type { Json } from '@/models/Model';
import { BatchTransaction, BatchTransactionStatus } from '@/models/payments/BatchTransaction';
import { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { Transaction } from '@/models/payments/Transaction';
import { ApiCore, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, one, simple } from './core/answers';
import { buildException, noneAt404 } from './core/failures';
import { pick } from './core/wire';
import { url } from './urls/terminals';

interface BatchFilter {
  status?: BatchTransactionStatus;
  terminalId?: number | null;
  id?: number | null;
  startClosedAt?: string;
  endClosedAt?: string;
  orderField?: 'openedAt' | 'closedAt';
  orderDirection?: 'asc' | 'desc';
  from?: number;
  limit?: number;
}

/** A list under one of its names, or the answer itself; anything else holds none. */
const batches = (answer: any): BatchTransaction[] => {
  // The first name that is neither null nor undefined wins. `{ batches: [] }` therefore stays an
  // empty list, while `{ batches: null, batchTransactions: [x] }` gives one batch. An object with
  // neither name is no array and ends as an empty list.
  const found = answer?.batches ?? answer?.batchTransactions ?? answer;
  return Array.isArray(found) ? found.map(one(BatchTransaction)) : [];
};
/**
 * Takes `{ batch: {...} }` as well as a bare batch. It has no result for "none", so the call that
 * may find no batch has its own reader.
 */
const batch = (answer: any) => one(BatchTransaction)(answer?.batch ?? answer);

/**
 * A sort key as a number, so that two batches can be subtracted. A batch with neither time counts
 * as 0 and comes last when the newest are first. Here `one` is the batch and hides the imported
 * reader of that name.
 */
const openedAt = (one: BatchTransaction) => Number(one.openedAt ?? one.createdAt ?? 0);

/** A till that starts without a network still finds the kitchen. */
const printersOf = (businessId: Id) => `printers ${businessId ?? ''}`;

/**
 * Only these fields are sent. The id travels in the address, and the device binding has its own
 * call, `updateTerminalReference`.
 */
const terminalBody = (terminal: ProcessorTerminal) => pick(terminal, 'name', 'type', 'serialNumber', 'merchantId');
const printerBody = ({ name, type, reference, size }: Printer) => ({ name, type, reference, size });

/** Card processing: merchants, terminals and their batches; and the printers that the server knows. */
export class TerminalsApi extends ApiCore {
  retrieveMerchants(userId: Id, businessId: Id) {
    const address = atOwner(url.MERCHANTS_USERS_RETRIEVE, { userId, businessId });
    // `||` gives a null, undefined or 0 business the key `merchants own`; business 7 gets
    // `merchants 7`.
    return this.get(address, list(ProcessorMerchant, 'merchants'), { keep: `merchants ${businessId || 'own'}` });
  }

  retrieveMerchant(userId: Id, businessId: Id, merchantId: Id) {
    return this.get(atOwner(url.MERCHANTS_USERS_GET, { userId, businessId, merchantId }), one(ProcessorMerchant));
  }

  /** Where the processor takes the application, and what its page needs besides. */
  startGoDaddySignup(userId: Id, businessId: Id) {
    // The defaults replace only what is undefined: an answer of `{}` reads as `{ url: null,
    // context: {} }`. The field is renamed because `url` is already the address table here.
    const read = ({ url: address = null, context = {} }: any): { url: string | null; context: object } => ({
      url: address,
      context,
    });
    return this.post(atOwner(url.MERCHANTS_USERS_GODADDY, { userId, businessId }), {}, read);
  }

  retrieveTerminals(userId: Id, businessId: Id) {
    const address = atOwner(url.TERMINALS_USERS_RETRIEVE, { userId, businessId });
    return this.get(address, list(ProcessorTerminal, 'terminals'));
  }

  retrieveTerminal(userId: Id, businessId: Id, terminalId: Id) {
    return this.get(atOwner(url.TERMINALS_USERS_GET, { userId, businessId, terminalId }), one(ProcessorTerminal));
  }

  /** A reader beside a device. All other terminals come from the card processor. */
  createTerminal(userId: Id, businessId: Id, terminal: ProcessorTerminal) {
    const address = atOwner(url.TERMINALS_USERS_CREATE, { userId, businessId });
    return this.post(address, terminalBody(terminal), one(ProcessorTerminal));
  }

  updateTerminal(userId: Id, businessId: Id, terminal: ProcessorTerminal) {
    // The id comes from the model itself, so the terminal must already have one from the server.
    const address = atOwner(url.TERMINALS_USERS_UPDATE, { userId, businessId, terminalId: terminal.id });
    return this.put(address, terminalBody(terminal), one(ProcessorTerminal));
  }

  deleteTerminal(userId: Id, businessId: Id, terminalId: Id) {
    return this.delete(atOwner(url.TERMINALS_USERS_DELETE, { userId, businessId, terminalId }), simple);
  }

  /** Binds a terminal to the phone or tablet with this unique id. */
  updateTerminalReference(userId: Id, businessId: Id, terminalId: Id, reference: string | null) {
    const address = atOwner(url.TERMINALS_USERS_UPDATE_REFERENCE, { userId, businessId, terminalId });
    // A null reference is sent as null and not left out of the body.
    return this.put(address, { reference }, one(ProcessorTerminal));
  }

  retrieveTerminalMastercardToken(userId: Id, businessId: Id, terminalId: Id): Promise<string> {
    const address = atOwner(url.TERMINALS_USERS_MASTERCARD_TOKEN, { userId, businessId, terminalId });
    return this.get(address, ({ token }) => token);
  }

  /** Which of these processor references the server has payments for. */
  retrieveTransactionsFromProvider(userId: Id, businessId: Id, terminalId: Id, providerReferences: readonly string[]) {
    const address = atOwner(url.TERMINALS_USERS_TRANSACTIONS, { userId, businessId, terminalId });
    // A post although it only asks, because the list of references travels in the body.
    return this.post(address, { providerReferences }, list(Transaction, 'transactions'));
  }

  // Batches ------------------------------------------------------------------------------------------------------------

  retrieveEntityBatches(userId: Id, businessId: Id, filter: BatchFilter = {}) {
    const query = buildQueryString(filter);
    // A given user decides, even when a business is given too: user 3 with business 7 takes the
    // user address. Without a user, the business address is used, and the signed-in user's id goes
    // with it.
    const address =
      userId != null
        ? at(url.TERMINALS_USERS_BATCHES_ALL, { userId, query })
        : at(url.TERMINALS_BUSINESS_BATCHES_ALL, { businessId, userId: session().getUser()?.id, query });
    return this.get(address, batches);
  }

  /** Newest first. */
  async retrieveOpenBatchesForEntity(userId: Id, businessId: Id, filter: BatchFilter = {}) {
    // The filter is spread last, so a caller's value replaces the default: `{ limit: 50 }` asks
    // for 50 open batches. A `status` in the filter replaces OPEN as well.
    const found = await this.retrieveEntityBatches(userId, businessId, {
      status: BatchTransactionStatus.OPEN,
      orderField: 'openedAt',
      orderDirection: 'desc',
      from: 0,
      limit: 1000,
      ...filter,
    });
    // Sorted again here, so the result is newest first even if the filter asked for another order.
    // That order still decides which batches fall within `limit`. Sorting in place changes only
    // the array that the reader has just built.
    return found.sort((a, b) => openedAt(b) - openedAt(a));
  }

  retrieveTerminalBatches(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, filter: BatchFilter = {}) {
    const address = atOwner(url.TERMINALS_USERS_BATCHES, {
      userId,
      businessId,
      merchantId,
      terminalId,
      query: buildQueryString(filter),
    });
    return this.get(address, batches);
  }

  retrieveTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, batchId: Id) {
    const address = atOwner(url.TERMINALS_USERS_BATCH_GET, { userId, businessId, merchantId, terminalId, batchId });
    return this.get(address, batch);
  }

  /** Null when the terminal has none open. */
  retrieveCurrentOpenTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id) {
    const read = (answer: any) => {
      // Asking for the key and not for its value tells `{ batch: null }`, which means none is
      // open, from a bare batch. With `??` the wrapper itself would be read as a batch.
      const found = answer && 'batch' in answer ? answer.batch : answer;
      return found ? one(BatchTransaction)(found) : null;
    };
    const address = atOwner(url.TERMINALS_USERS_BATCH_CURRENT, { userId, businessId, merchantId, terminalId });
    return this.get(address, read).catch(noneAt404);
  }

  closeTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, batchId: Id) {
    const address = atOwner(url.TERMINALS_USERS_BATCH_CLOSE, { userId, businessId, merchantId, terminalId, batchId });
    // The address already names the batch, so the body is empty.
    return this.post(address, {}, batch);
  }

  // Printers -----------------------------------------------------------------------------------------------------------

  retrievePrinters(userId: Id, businessId: Id) {
    const address = atOwner(url.PRINTERS_USERS_RETRIEVE, { userId, businessId });
    return this.get(address, list(Printer, 'printers'), { keep: printersOf(businessId) });
  }

  retrievePrinter(userId: Id, businessId: Id, printerId: Id) {
    return this.get(atOwner(url.PRINTERS_USERS_GET, { userId, businessId, printerId }), one(Printer));
  }

  createPrinter(userId: Id, businessId: Id, printer: Printer) {
    const address = atOwner(url.PRINTERS_USERS_CREATE, { userId, businessId });
    // The key must equal the one under which `retrievePrinters` keeps the list, `printers 7` for
    // business 7. Both come from `printersOf`, so change the format only there.
    return this.post(address, printerBody(printer), one(Printer), { changes: printersOf(businessId) });
  }

  updatePrinter(userId: Id, businessId: Id, printer: Printer) {
    const address = atOwner(url.PRINTERS_USERS_UPDATE, { userId, businessId, printerId: printer.id });
    return this.put(address, printerBody(printer), one(Printer), { changes: printersOf(businessId) });
  }

  deletePrinter(userId: Id, businessId: Id, printerId: Id) {
    const address = atOwner(url.PRINTERS_USERS_DELETE, { userId, businessId, printerId });
    return this.delete(address, simple, { changes: printersOf(businessId) });
  }

  requestPrinterPrint(userId: Id, businessId: Id, printerId: Id, payload: string) {
    return this.post(atOwner(url.PRINTERS_USERS_REQUEST, { userId, businessId, printerId }), { payload }, simple);
  }

  // Card readers -------------------------------------------------------------------------------------------------------

  /** Charges the cryptogram of a card reader at the payments service, which knows nothing of the session. */
  async magensaDirectSale(
    bearerToken: string,
    arqc: string,
    amount: number,
    userId: Id,
    businessId: Id,
    terminalId: Id,
  ): Promise<Json> {
    // An empty `PAYMENTS_API_URL` falls back to the host as well, because of `||`.
    const { PAYMENTS_API_URL, HOST_DOMAIN } = DeveloperConstants;
    const service = `${PAYMENTS_API_URL || HOST_DOMAIN}/v1/payments/magensa/direct-sale`;
    // Names a single source. User 3 with business 7 sends `sourceUserId: null` and
    // `sourceBusinessId: 7`; without a business, `sourceUserId` is 3.
    const body = { arqc, amount, sourceUserId: businessId ? null : userId, sourceBusinessId: businessId, terminalId };
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${bearerToken}` };
    try {
      // The `await` has to stay inside the `try`: returning the bare promise would let a failed
      // request pass by the `catch`.
      return (await axios.post(service, body, { headers })).data;
    } catch (failure) {
      // This call does not run through `ApiCore`, so it converts its failure itself.
      throw buildException(failure);
    }
  }
}
