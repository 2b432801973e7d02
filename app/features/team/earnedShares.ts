import { toAmount } from '@/models/amounts';
import { TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';

/** A line for each commission, also where a payment gave several at once, and one for the tips of a payment. */
export const earnedShares = (transfers: readonly TransactionTransfer[]) =>
  TransactionTransfer.groupTipTransfers(
    transfers.flatMap(transfer => {
      const { type, commissionDetails } = transfer;
      if (type !== TransferType.COMMISSION || !commissionDetails || commissionDetails.length < 2) return [transfer];
      return commissionDetails.map(detail =>
        new TransactionTransfer().deserialize({
          ...transfer,
          amount: toAmount(detail.amount),
          commissionDetails: [detail],
        }),
      );
    }),
  );
