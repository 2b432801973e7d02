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
import { list, one, simple } from './core/answers';

export interface BatchFilter {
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
  const found = answer?.batches ?? answer?.batchTransactions ?? answer;
  return Array.isArray(found) ? found.map(one(BatchTransaction)) : [];
};
const batch = (answer: any) => one(BatchTransaction)(answer?.batch ?? answer);

const openedAt = (one: BatchTransaction) => Number(one.openedAt ?? one.createdAt ?? 0);

const printerBody = ({ name, type, reference, size }: Printer) => ({ name, type, reference, size });

/** Card processing: merchants, terminals and their batches; and the printers that the server knows. */
export class TerminalsApi extends ApiCore {
  retrieveMerchants(userId: Id, businessId: Id) {
    const key = userId ? 'MERCHANTS_USERS_RETRIEVE' : 'MERCHANTS_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(ProcessorMerchant, 'merchants'));
  }

  retrieveMerchant(userId: Id, businessId: Id, merchantId: Id) {
    const key = userId ? 'MERCHANTS_USERS_GET' : 'MERCHANTS_BUSINESS_GET';
    return this.call(key, { userId, businessId, merchantId }, {}, one(ProcessorMerchant));
  }

  retrieveTerminals(userId: Id, businessId: Id) {
    const key = userId ? 'TERMINALS_USERS_RETRIEVE' : 'TERMINALS_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(ProcessorTerminal, 'terminals'));
  }

  retrieveTerminal(userId: Id, businessId: Id, terminalId: Id) {
    const key = userId ? 'TERMINALS_USERS_GET' : 'TERMINALS_BUSINESS_GET';
    return this.call(key, { userId, businessId, terminalId }, {}, one(ProcessorTerminal));
  }

  /** Binds a terminal to the phone or tablet with this unique id. */
  updateTerminalReference(userId: Id, businessId: Id, terminalId: Id, reference: string | null) {
    return this.call(
      userId ? 'TERMINALS_USERS_UPDATE_REFERENCE' : 'TERMINALS_BUSINESS_UPDATE_REFERENCE',
      { userId, businessId, terminalId },
      { method: 'PUT', body: { reference } },
      one(ProcessorTerminal),
    );
  }

  retrieveTerminalMastercardToken(userId: Id, businessId: Id, terminalId: Id): Promise<string> {
    const key = userId ? 'TERMINALS_USERS_MASTERCARD_TOKEN' : 'TERMINALS_BUSINESS_MASTERCARD_TOKEN';
    return this.call(key, { userId, businessId, terminalId }, {}, ({ token }) => token);
  }

  /** Which of these processor references the server has payments for. */
  retrieveTransactionsFromProvider(userId: Id, businessId: Id, terminalId: Id, providerReferences: readonly string[]) {
    return this.call(
      userId ? 'TERMINALS_USERS_TRANSACTIONS' : 'TERMINALS_BUSINESS_TRANSACTIONS',
      { userId, businessId, terminalId },
      { method: 'POST', body: { providerReferences } },
      list(Transaction, 'transactions'),
    );
  }

  // Batches ------------------------------------------------------------------------------------------------------------

  retrieveEntityBatches(userId: Id, businessId: Id, filter: BatchFilter = {}) {
    const query = buildQueryString(filter);
    return userId != null
      ? this.call('TERMINALS_USERS_BATCHES_ALL', { userId, query }, {}, batches)
      : this.call(
          'TERMINALS_BUSINESS_BATCHES_ALL',
          { businessId, userId: session().getUser()?.id, query },
          {},
          batches,
        );
  }

  /** Newest first. */
  async retrieveOpenBatchesForEntity(userId: Id, businessId: Id, filter: BatchFilter = {}) {
    const found = await this.retrieveEntityBatches(userId, businessId, {
      status: BatchTransactionStatus.OPEN,
      orderField: 'openedAt',
      orderDirection: 'desc',
      from: 0,
      limit: 1000,
      ...filter,
    });
    return found.sort((a, b) => openedAt(b) - openedAt(a));
  }

  retrieveTerminalBatches(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, filter: BatchFilter = {}) {
    const values = { userId, businessId, merchantId, terminalId, query: buildQueryString(filter) };
    return this.call(userId ? 'TERMINALS_USERS_BATCHES' : 'TERMINALS_BUSINESS_BATCHES', values, {}, batches);
  }

  retrieveTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, batchId: Id) {
    const key = userId ? 'TERMINALS_USERS_BATCH_GET' : 'TERMINALS_BUSINESS_BATCH_GET';
    return this.call(key, { userId, businessId, merchantId, terminalId, batchId }, {}, batch);
  }

  /** Null when the terminal has none open. */
  async retrieveCurrentOpenTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id) {
    const key = userId ? 'TERMINALS_USERS_BATCH_CURRENT' : 'TERMINALS_BUSINESS_BATCH_CURRENT';
    const values = { userId, businessId, merchantId, terminalId };
    const read = (answer: any) => {
      const found = answer && 'batch' in answer ? answer.batch : answer;
      return found ? one(BatchTransaction)(found) : null;
    };
    try {
      return await this.call(key, values, {}, read);
    } catch (failure) {
      if ((failure as { status?: number }).status === 404) return null;
      throw failure;
    }
  }

  closeTerminalBatch(userId: Id, businessId: Id, merchantId: Id, terminalId: Id, batchId: Id) {
    const key = userId ? 'TERMINALS_USERS_BATCH_CLOSE' : 'TERMINALS_BUSINESS_BATCH_CLOSE';
    const values = { userId, businessId, merchantId, terminalId, batchId };
    return this.call(key, values, { method: 'POST', body: {} }, batch);
  }

  // Printers -----------------------------------------------------------------------------------------------------------

  retrievePrinters(userId: Id, businessId: Id) {
    const key = userId ? 'PRINTERS_USERS_RETRIEVE' : 'PRINTERS_BUSINESS_RETRIEVE';
    return this.call(key, { userId, businessId }, {}, list(Printer, 'printers'));
  }

  retrievePrinter(userId: Id, businessId: Id, printerId: Id) {
    const key = userId ? 'PRINTERS_USERS_GET' : 'PRINTERS_BUSINESS_GET';
    return this.call(key, { userId, businessId, printerId }, {}, one(Printer));
  }

  createPrinter(userId: Id, businessId: Id, printer: Printer) {
    const key = userId ? 'PRINTERS_USERS_CREATE' : 'PRINTERS_BUSINESS_CREATE';
    return this.call(key, { userId, businessId }, { method: 'POST', body: printerBody(printer) }, one(Printer));
  }

  updatePrinter(userId: Id, businessId: Id, printer: Printer) {
    const key = userId ? 'PRINTERS_USERS_UPDATE' : 'PRINTERS_BUSINESS_UPDATE';
    const values = { userId, businessId, printerId: printer.id };
    return this.call(key, values, { method: 'PUT', body: printerBody(printer) }, one(Printer));
  }

  deletePrinter(userId: Id, businessId: Id, printerId: Id) {
    const key = userId ? 'PRINTERS_USERS_DELETE' : 'PRINTERS_BUSINESS_DELETE';
    return this.call(key, { userId, businessId, printerId }, { method: 'DELETE' }, simple);
  }

  requestPrinterPrint(userId: Id, businessId: Id, printerId: Id, payload: string) {
    const key = userId ? 'PRINTERS_USERS_REQUEST' : 'PRINTERS_BUSINESS_REQUEST';
    return this.call(key, { userId, businessId, printerId }, { method: 'POST', body: { payload } }, simple);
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
    const url = `${DeveloperConstants.PAYMENTS_API_URL}/v1/payments/magensa/direct-sale`;
    const body = { arqc, amount, sourceUserId: businessId ? null : userId, sourceBusinessId: businessId, terminalId };
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${bearerToken}` };
    try {
      return (await axios.post(url, body, { headers })).data;
    } catch (failure) {
      throw this.buildException(failure);
    }
  }
}
