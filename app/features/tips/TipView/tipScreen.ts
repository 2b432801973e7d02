import type { UserSerialized } from '@/models/accounts/User';
import type { Currency } from '@/models/places/Currency';

/** With what the question for a tip is opened. It answers with the event `TIP_CHANGED`. */
export interface TipParams {
  currency: Currency | null;
  /** What the suggestions are a part of. */
  subtotal: number;
  /** What the tip comes on top of. */
  total: number;
  userSerialized: UserSerialized;
  /** A business has a team to choose from. */
  multiple: boolean;
  /** Who has served the customer. */
  preSelectedUsersSerialized: UserSerialized[];
  /** The team can get a tip together. */
  allowGeneralTip: boolean;
  businessName?: string;
  /** A guest who has ordered by herself knows nobody of the team: whoever served her gets it, else all of them. */
  isByGuest?: boolean;
  /** A kiosk waits for an answer before it takes the payment. */
  kioskPreCheckoutTip?: boolean;
}

/** With what an amount is asked for. Without anybody it is for the team. */
export interface TipCustomParams extends Pick<TipParams, 'currency' | 'subtotal' | 'total' | 'businessName'> {
  usersSerialized: UserSerialized[];
  allowGeneralTip: boolean;
  /** The amount is one of several, and goes to the question from which it was opened. */
  returnToTipView?: boolean;
}

export interface Suggestion {
  label: string;
  value: number;
}
