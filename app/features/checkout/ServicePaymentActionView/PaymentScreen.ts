import type { SharedLink } from '@/features/documents/ShareLinkQRComponent';
import type CVVEntryComponent from '@/features/savedCards/CVVEntryComponent';
import type { Order } from '@/models/orders/Order';
import type { Navigation } from '@/shell/navigation/navigate';
import type ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import type { ResultOptions } from '@/ui/dialogs/ActionResultComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import type { Adjustment } from '../adjustments/OrderManagementSelectorComponent';
import type { PaymentRouteParams } from '../charge/paymentRoute';
import type { TenderSheet } from '../charge/tenderSheet';
import type EbtAmountSelectorComponent from '../EbtAmountSelectorComponent';
import type LoyaltyEarnedSelectorComponent from '../LoyaltyEarnedSelectorComponent/LoyaltyEarnedSelectorComponent';
import type { PaymentBenefits } from './PaymentBenefits';
import type { PaymentCards } from './PaymentCards';
import type { PaymentCompletion, ReceiptOffer } from './PaymentCompletion';
import type { PaymentCustomer } from './PaymentCustomer';
import type { PaymentRecovery } from './PaymentRecovery';
import type { PaymentSubmission } from './PaymentSubmission';
import type { PaymentTenders } from './PaymentTenders';
import type { PaymentTips } from './PaymentTips';
import type { PaymentTotals } from './PaymentTotals';

/** What the payment screen is for the classes that look after one concern of it each. */
export interface PaymentScreen {
  readonly params: PaymentRouteParams;
  readonly navigation: Navigation;

  /** What is due. */
  readonly totals: PaymentTotals;
  readonly tips: PaymentTips;
  /** How it can be paid, and what was handed over. */
  readonly tenders: PaymentTenders;
  readonly benefits: PaymentBenefits;
  /** The customer's own cards, which the shop keeps. */
  readonly cards: PaymentCards;
  /** Telling the server, once. */
  readonly submission: PaymentSubmission;
  /** Card charges that the server does not know yet. */
  readonly recovery: PaymentRecovery;
  /** Who pays. */
  readonly customer: PaymentCustomer;
  /** What follows a payment, up to the next sale. */
  readonly completion: PaymentCompletion;

  redraw(): void;
  /** Reads the order again, and offers another try if that fails: then it answers false. */
  loadData(): Promise<boolean>;
  /** The order costs something else from now on. */
  handleOnAdjusted(adjustment: Adjustment): Promise<void>;
  /** Runs a command under the overlay, once at a time; a failure is shown. */
  act<T>(tag: string, run: () => Promise<T>, done?: (answer: T) => void): Promise<void>;
  ask(options: DialogOptions): void;
  /** Says what has become of the order meanwhile, once it was read again. */
  tellChanged(): void;
  /** Somebody has canceled the order, or was paid for it: what was taken here goes back. */
  tellOver(): void;
  tenderSheet(): TenderSheet | null;
  /** A terminal takes what was due when it began: nothing may get cheaper now. */
  isCharging(): boolean;
  /** Asks how much public benefits pay. */
  ebtAmount(): InstanceType<typeof EbtAmountSelectorComponent> | null;
  result(): InstanceType<typeof ActionResultComponent> | null;
  /** Asks for what the bank misses of a stored card. */
  cardEntry(): InstanceType<typeof CVVEntryComponent> | null;
  /** Tells what the customer has earned. */
  earned(): InstanceType<typeof LoyaltyEarnedSelectorComponent> | null;
  /** Says that the money is here, with the ways to a receipt beside it. */
  tellPaid(text: string, options: ResultOptions, receipt: ReceiptOffer | null): void;
  /** Hands out a link. */
  share(link: SharedLink): void;
  /** Shows the customer what is being paid. */
  showToCustomer(): void;

  // What a device that stands before the customer does its own way:
  isCashTenderAllowed(): boolean;
  /** A table, an appointment and tickets go on after they are paid: nobody begins another sale from there. */
  goesOn(order: Order): boolean;
  /** Where the person goes once everything is paid and printed. */
  leave(order: Order, startsNewSale: boolean): void;
}
