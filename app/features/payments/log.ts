import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { TerminalAnswer } from '@/platform/terminal/contract';

export const log = (event: string, data?: unknown) => opsLog(LogAction.PAYMENT, event, data);

/** Terminals add the card's number and its holder's name to what they answer: only this much reaches the log. */
export const loggable = (answer: Partial<TerminalAnswer> | null | undefined) =>
  answer && {
    resultCode: answer.resultCode,
    resultMessage: answer.resultMessage,
    transactionId: answer.transactionId,
    approvedAmount: answer.approvedAmount,
    approvedTip: answer.approvedTip,
  };
