import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { CustomersApi } from '@/api/customers';
import { isRefused } from '@/foundation/attempts';
import { error } from '@/foundation/logs/errors';
import { isNotFound } from '@/foundation/logs/ServerError';
import type { Customer } from '@/models/customers/Customer';
import type { CustomerTable, Pending } from './CustomerTable';
import { log } from './customerLog';

export interface SendOptions {
  /** Only the first try carries it: pictures are not kept on the device. */
  picture?: Upload | null;
  /** It is meant, although the customer resembles another. */
  isForced?: boolean;
}

const api = () => ConnectionManager.getInstance(CustomersApi);

const COMPARED = ['fullName', 'email', 'taxId', 'notes', 'contact', 'referenceUserId', 'catalogMenuId'] as const;
const gist = (customer: Customer) =>
  JSON.stringify([...COMPARED.map(field => customer[field] || null), customer.phoneNumber?.getDigits() || null]);

/** Brings the changes of this device to the server, each customer's one at a time, whoever asks for it. */
export class CustomerSending {
  private underWay = new Map<string, Promise<void>>();

  constructor(private readonly table: CustomerTable) {}

  isSending = (localId: string) => this.underWay.has(localId);

  /** Fails when the server refuses, and when it does not answer; the change then goes on waiting. */
  send(localId: string, options: SendOptions = {}): Promise<void> {
    const before = this.underWay.get(localId)?.catch(() => {}) ?? Promise.resolve();
    const sending = before.then(() => this.sendChange(localId, options));
    this.underWay.set(localId, sending);
    const end = () => this.underWay.get(localId) === sending && this.underWay.delete(localId);
    sending.then(end, end);
    return sending;
  }

  private async sendChange(localId: string, { picture, isForced = true }: SendOptions) {
    const change = await this.table.findPending(localId);
    if (!change) return;
    const { customer, isDeleted } = change;
    const { id, ownerUserId, ownerBusinessId } = customer;
    if (isDeleted) {
      if (id) await this.sendDelete(customer);
      await this.table.settle(localId, change, null);
      log('sync_offline_deleted', { localId, id });
    } else if (id) {
      const answer = await api().updateCustomer(ownerUserId, ownerBusinessId, customer, picture, isForced);
      await this.table.settle(localId, change, answer);
      log('sync_offline_updated', { localId, id });
    } else await this.create(localId, change, { picture, isForced });
  }

  /** Under her own key: should the answer be lost, the next try gets it, and there is still one customer. */
  private async create(localId: string, change: Pending, { picture, isForced }: SendOptions) {
    const { customer } = change;
    const { ownerUserId, ownerBusinessId } = customer;
    const client = api().withKey(localId);
    const answer = await client.createCustomer(ownerUserId, ownerBusinessId, customer, picture, isForced);
    // The answer may be that to an earlier try, and she was edited since.
    const isCurrent = gist(answer) === gist(customer);
    await this.table.settle(localId, change, answer, isCurrent);
    log('sync_offline_created', { localId, id: answer.id });
    if (!isCurrent) await this.sendChange(localId, { isForced: true });
  }

  /** The server tells everybody of a new customer, perhaps before it answers here. True: she is one that this device has sent. */
  async recognise(key: string, customer: Customer): Promise<boolean> {
    const change = await this.table.findPending(key);
    if (!change) return false;
    await this.table.settle(key, change, customer, gist(customer) === gist(change.customer));
    return true;
  }

  private async sendDelete({ id, ownerUserId, ownerBusinessId }: Customer) {
    try {
      await api().deleteCustomer(ownerUserId, ownerBusinessId, id);
    } catch (failure) {
      if (!isNotFound(failure)) throw failure;
    }
  }

  /**
   * Sends everything that waits. It never fails, and answers false when something got no answer. What was refused is
   * tried again by the next start.
   */
  async sendAll(): Promise<boolean> {
    log('sync_offline_start');
    let isAnswered = true;
    try {
      const waiting = await this.table.pendingIds();
      log('sync_offline_pending_count', { count: waiting.length });
      for (const localId of waiting) {
        const failure = await this.send(localId).catch((reason: unknown) => reason ?? true);
        if (!failure) continue;
        log('sync_offline_item_error', { localId });
        error('CustomerManager/syncOffline', failure);
        // Somebody else has deleted her meanwhile. Of a new one it is her menu or seller that is gone, and she stays.
        const isKnown = !!(await this.table.findPending(localId))?.customer.id;
        if (isNotFound(failure) && isKnown) await this.table.remove(localId);
        else if (!isRefused(failure)) isAnswered = false;
      }
      log('sync_offline_done');
    } catch (failure) {
      error('CustomerManager/sync_offline_error', failure);
      isAnswered = false;
    }
    return isAnswered;
  }
}
