import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { CustomerListsApi } from '@/api/customerLists';
import { CustomersApi } from '@/api/customers';
import {
  type CustomerQuery,
  countCustomers,
  type Duplicate,
  findByPhone,
  findDuplicateCustomer,
  queryCustomers,
} from '@/features/draft/caches/customerQuery';
import { within } from '@/foundation/attempts';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { type Owner, session } from '@/foundation/session';
import { Customer, CustomerOwnerType } from '@/models/customers/Customer';
import type { Sync } from '@/models/customers/Sync';
import { EntityAction } from '@/models/customers/Sync';
import { device } from '@/platform/device';
import { CustomerSending, type SendOptions } from './CustomerSending';
import { CustomerTable } from './CustomerTable';
import { log } from './customerLog';

export type { CustomerQuery } from '@/features/draft/caches/customerQuery';

/** Somebody stands at the counter. After that the server may take its time, and the change waits here for its answer. */
const PATIENCE_MS = 8_000;

/** More would hold up a frame while they are read. */
const CUSTOMERS_AT_ONCE = 500;

/** How far a full load has come: in which of the account's lists, and after which customer. */
export interface Reached {
  list: number;
  after: number;
}

const NOBODY: Owner = { userId: null, businessId: null };
const owner = () => session().getOwner() ?? NOBODY;

/** The field and the customer are for the screen; what is written down of the failure names nobody. */
const throwCustomerDuplicated = ({ field, customer }: Duplicate): never => {
  const { CUSTOMER_DUPLICATED } = ErrorReferences;
  throw new ServerError(CUSTOMER_DUPLICATED, CUSTOMER_DUPLICATED, `Customer duplication on ${field}`, {
    customerDuplication: { field, existingCustomerName: customer.getFullName().trim(), existingCustomer: customer },
  });
};

/**
 * The customers of whoever acts, kept on this device, so that they are found while they are still saying their name, and
 * also without a network. What is changed here is sent at once, or as soon as there is a connection again.
 */
export class CustomerManager {
  private static instance: CustomerManager | null = null;
  static getInstance() {
    return (CustomerManager.instance ??= new CustomerManager());
  }

  private table = new CustomerTable();
  private sending = new CustomerSending(this.table);

  async setup() {
    await this.table.open();
  }

  release() {
    return this.table.release();
  }

  // Finding ------------------------------------------------------------------------------------------------------------

  private async first(condition: string, value: string | number): Promise<Customer | null> {
    const [customer] = await this.table.find(condition, [value], 'LIMIT 1');
    return customer ?? null;
  }

  getById = (id: number) => this.first('id = ?', id);
  getByLocalId = (localId: string) => this.first('localId = ?', localId);
  /** Everybody who belongs to this account of the system, as its cards name it. */
  getCustomersByReferenceUserId = (userId: number) => this.table.find('referenceUserId = ?', [userId]);
  retrieveCustomerByPhone = (digits: string) => findByPhone(this.table, owner(), digits);
  retrieveCustomers = (query: CustomerQuery = {}) => queryCustomers(this.table, owner(), query);

  /** How many are kept here, of whoever acts, and how many changes the server does not have yet. */
  async count() {
    const [customers, waiting] = await Promise.all([countCustomers(this.table, owner()), this.table.pendingIds()]);
    return { customers, waiting: waiting.length };
  }

  // Changing -----------------------------------------------------------------------------------------------------------

  /**
   * Adds a customer for whoever acts. Unless forced, fails with `CUSTOMER_DUPLICATED` when she resembles another. Without
   * a connection she has no id yet, and can be sold to all the same.
   */
  async createCustomer(customer: Customer, picture: Upload | null = null, isForced = false): Promise<Customer> {
    const added = customer.copyWith({
      ownerUserId: session().getUser()?.id ?? null,
      ownerBusinessId: owner().businessId,
      ownerType: CustomerOwnerType.PROFESSIONAL,
    });
    if (!isForced) await this.refuseDuplicate(added);
    const localId = await this.table.insert(added);
    await this.sendNow(localId, { picture, isForced }, () => this.table.remove(localId));
    return (await this.getByLocalId(localId)) ?? added.copyWith({ localId });
  }

  /** As `createCustomer`, for somebody who is known. */
  async updateCustomer(customer: Customer, picture: Upload | null = null, isForced = false): Promise<Customer> {
    const known = await this.findOrRead(customer);
    if (!known?.localId) throw new Error('This customer is not on this device');
    const { localId } = known;
    const changed = customer.copyWith({ id: known.id, localId });
    if (!isForced) await this.refuseDuplicate(changed);
    const wasInStep = await this.isInStep(localId);
    await this.table.update(localId, changed);
    await this.sendNow(localId, { picture, isForced }, () => this.table.update(localId, known, Number(wasInStep)));
    return (await this.getByLocalId(localId)) ?? changed;
  }

  async deleteCustomer(customer: Customer): Promise<void> {
    const known = await this.findOrRead(customer);
    if (!known?.localId) return;
    const { id, localId } = known;
    // Nobody else has ever heard of her.
    if (!id && !this.sending.isSending(localId)) return void (await this.table.remove(localId));
    const wasInStep = await this.isInStep(localId);
    await this.table.markDeleted(localId);
    await this.sendNow(localId, {}, () => this.table.restore(localId, Number(wasInStep)));
  }

  /** For customers that the server does not have any more, as after a merge. */
  forgetCustomer = (id: number) => this.table.forget(id);
  /** Leaves only what the server does not have yet. */
  forgetKnown = () => this.table.forgetKnown();
  /** Takes a customer as the server has her now. */
  receiveCustomer = (customer: Customer) => this.table.receive(customer);

  private async find({ id, localId }: Customer) {
    return (localId && (await this.getByLocalId(localId))) || (id ? this.getById(id) : null);
  }

  /** A device that is still reading may not have come to her. */
  private async findOrRead(customer: Customer) {
    const known = await this.find(customer);
    if (known || !customer.id) return known;
    const { userId, businessId } = owner();
    const client = ConnectionManager.getInstance(CustomersApi);
    await this.table.receive((await client.retrieveCustomerExtended(userId, businessId, customer.id)).customer);
    return this.getById(customer.id);
  }

  private isInStep = async (localId: string) => !(await this.table.findPending(localId));

  private async refuseDuplicate(customer: Customer) {
    const duplicate = await findDuplicateCustomer(this.table, owner(), customer);
    if (duplicate) throwCustomerDuplicated(duplicate);
  }

  /** A refusal undoes the change and reaches whoever made it. Without an answer the change waits. */
  private async sendNow(localId: string, options: SendOptions, undo: () => Promise<unknown>) {
    if (!device.profile().online) return;
    try {
      await within('CustomerManager/sendNow', PATIENCE_MS, () => this.sending.send(localId, options));
    } catch (failure) {
      if (!(failure instanceof ServerError) || hasNoAnswer(failure)) return error('CustomerManager/sendNow', failure);
      await undo();
      throw failure;
    }
  }

  // In step with the server --------------------------------------------------------------------------------------------

  /**
   * Reads all customers of the business, or of the person without one, some at a time. `keep` hears how far it has come,
   * and says whether to go on; whoever hands that back later begins there.
   */
  async syncAll(
    userId: number | null,
    businessId: number | null,
    reached: Reached = { list: 0, after: 0 },
    keep: (reached: Reached) => Promise<boolean> = async () => true,
  ): Promise<boolean> {
    log('sync_start', { ...reached });
    const api = ConnectionManager.getInstance(CustomerListsApi);
    const kinds = businessId ? [null] : [CustomerOwnerType.PROFESSIONAL, CustomerOwnerType.CUSTOMER];
    let { list, after } = reached;
    let count = 0;
    while (list < kinds.length) {
      const ownerType = kinds[list];
      const part = { after, limit: CUSTOMERS_AT_ONCE };
      const answer = ownerType
        ? await api.retrieveCustomers(userId, ownerType, part)
        : await api.retrieveBusinessCustomers(businessId, part);
      const fresh = answer.filter(({ id }) => id! > after).sort((one, other) => one.id! - other.id!);
      // A server may know no parts, and answer with everybody.
      const isLast = !fresh.length || answer.length !== CUSTOMERS_AT_ONCE;
      for (let at = 0; at === 0 || at < fresh.length; at += CUSTOMERS_AT_ONCE) {
        const page = fresh.slice(at, at + CUSTOMERS_AT_ONCE);
        const isEnd = isLast && at + CUSTOMERS_AT_ONCE >= fresh.length;
        const until = isEnd ? null : page.at(-1)!.id;
        await this.table.replace(page, { after, until, ownerType });
        count += page.length;
        list += Number(isEnd);
        after = until ?? 0;
        if (!(await keep({ list, after }))) return false;
      }
    }
    log('sync_customers', { count });
    return true;
  }

  /** A change that somebody made elsewhere, or this device itself. */
  async processSyncDocument({ action, entityId, payload, key }: Sync) {
    if (action === EntityAction.DELETED) return void (await this.table.forget(entityId ?? payload?.id));
    if (!payload) return;
    const customer = new Customer().deserialize(payload);
    if (!(key && (await this.sending.recognise(key, customer)))) await this.table.receive(customer);
  }

  /** Sends what waits. It never fails, and answers false while something waits for the server. */
  syncOffline = () => this.sending.sendAll();

  isUnsyncedLocalCustomer = (customer: Customer | null) => !!customer?.localId && !customer.id;

  /** Whom only this device knows is sent now, if possible. Answers her as she is known afterwards. */
  async trySyncUnsyncedCustomer(customer: Customer): Promise<Customer> {
    const { localId } = customer;
    if (!localId || !this.isUnsyncedLocalCustomer(customer)) return customer;
    try {
      await this.sending.send(localId);
      return (await this.getByLocalId(localId)) ?? customer;
    } catch (failure) {
      error('CustomerManager/sync_select_error', failure);
      return customer;
    }
  }

  /** Never fails, and nobody waits for it. */
  syncUnsyncedCustomerInBackground(customer: Customer) {
    this.trySyncUnsyncedCustomer(customer);
  }
}
