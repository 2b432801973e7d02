/** How the simulated terminal answers the next operation. The texts are codes of approval, or what happens instead. */
type NextAnswer =
  '00' | '10' | '0' | '000' | 'declined' | 'partial' | 'nothing' | 'throws' | 'silent' | 'late' | 'by-hand';

export interface TerminalScript {
  answer: NextAnswer;
  /** Whether the card is charged where the answer leaves it open. */
  charges: boolean;
  cancel: 'obeyed' | 'too-late';
  history: 'honest' | 'hasty' | 'unfiltered' | 'anonymous' | 'settled' | 'nothing' | 'failing';
  service: 'ready' | 'late' | 'never';
}

export const HONEST: TerminalScript = {
  answer: '00',
  charges: true,
  cancel: 'obeyed',
  history: 'honest',
  service: 'ready',
};

/** What people can do at the terminal itself. */
export type Key = 'card' | 'decline' | 'cancel';

/** A line of the terminal's own ledger, with the card as real ones print it. */
export interface LedgerEntry {
  tranType: string;
  orderId: string | null;
  currency: string;
  approvedAmount: number;
  approvedTip: number;
  approvedSurcharge: number;
  transactionId: string;
  approvalCode: string;
  retrievalReferenceNum: string;
  cardType: string;
  cardName: string;
  maskedPan: string;
  respCode: string;
  respMsg: string;
  isSettlemented: boolean;
  at: string;
}

/** All that the card has paid. */
export const takenFrom = ({ approvedAmount, approvedSurcharge }: LedgerEntry) => approvedAmount + approvedSurcharge;

export interface TerminalState {
  /** What it is doing now. */
  running: { operation: string; amount: number; currency: string; reference: string | null } | null;
  /** Newest first. */
  ledger: LedgerEntry[];
  /** Operations that came while another one was running: the application must never let that happen. */
  overlaps: string[];
}

/** `answer` is missing when the application never hears of it. */
export interface TerminalReply {
  answer?: object | null;
}
