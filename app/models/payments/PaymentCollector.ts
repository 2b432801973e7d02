/*
 * Models one way of taking money, with the processor account and the terminal nested in it as
 * models of their own. Whether it may be used follows from its status, type and merchant id; the
 * review state and the nested records play no part in that.
 */
import { Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';
import { ProcessorMerchant } from './ProcessorMerchant';
import { ProcessorTerminal } from './ProcessorTerminal';

export const PaymentCollectorType = { CASH: 'cash', CARD: 'card', BANK: 'bank' } as const;
export type PaymentCollectorType = OneOf<typeof PaymentCollectorType>;

export const PaymentCollectorMode = { PRESENT: 'present', ONLINE: 'online' } as const;
export type PaymentCollectorMode = OneOf<typeof PaymentCollectorMode>;

export const PaymentCollectorStatus = { ACTIVE: 'active', INACTIVE: 'inactive' } as const;
export type PaymentCollectorStatus = OneOf<typeof PaymentCollectorStatus>;

/** How the processor's review of the application stands. */
export const PaymentCollectorState = {
  NONE: 'none',
  IN_REVIEW: 'in-review',
  APPROVED: 'approved',
  DECLINED: 'declined',
} as const;
export type PaymentCollectorState = OneOf<typeof PaymentCollectorState>;

/** One way in which a professional or business takes money. */
export class PaymentCollector extends Model {
  static override nested = { processorMerchant: () => ProcessorMerchant, processorTerminal: () => ProcessorTerminal };
  id: number | null = null;
  type: PaymentCollectorType | null = null;
  mode: PaymentCollectorMode | null = null;
  currency: Currency | null = null;
  priority: number | null = null;
  merchantId: number | null = null;
  terminalId: number | null = null;
  financialAccountId: number | string | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  status: PaymentCollectorStatus | null = null;
  state: PaymentCollectorState | null = null;
  createdAt: string | null = null;
  processorMerchant: ProcessorMerchant | null = null;
  processorTerminal: ProcessorTerminal | null = null;

  getSerialized() {
    return new PaymentCollectorSerialized(JSON.stringify(this));
  }

  /**
   * Being active is required of every type; a card collector needs a merchant id as well. The test
   * is against null, not truthiness: an active card collector with merchantId 0 is allowed, with
   * null it is refused, and an active cash collector passes with null. A status that is still null
   * refuses too.
   */
  isAllowed() {
    return (
      this.status === PaymentCollectorStatus.ACTIVE &&
      (this.type !== PaymentCollectorType.CARD || this.merchantId !== null)
    );
  }
}
export class PaymentCollectorSerialized extends twinOf(() => PaymentCollector) {}
