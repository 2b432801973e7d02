import { PrinterManager } from '@/features/printing/PrinterManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import type ActionResultComponent from '@/ui/dialogs/ActionResultComponent';

const texts = textsOf(refundTexts);

type Result = InstanceType<typeof ActionResultComponent>;

/**
 * Says that the money has gone back, with the receipt as this till prints it: by itself, when asked, or not at all.
 * What is to be handed over in cash stands there until somebody has read it.
 */
export async function finishRefund(result: Result | null, refund: OrderRefund, cash?: number) {
  const printer = PrinterManager.getInstance();
  const report = (failure: unknown) => error('finishRefund', failure);
  const print = () => void printer.printOrderRefund(refund).catch(report);
  let asks = false;
  try {
    asks = await printer.needPrintDialog();
    if (!asks && (await printer.canPrintAutomatic())) print();
  } catch (failure) {
    // A printer that cannot be asked is no reason to hold up a customer.
    report(failure);
  }
  result?.present(texts.refund_done, {
    figure: cash ? formatAmount(refund.currency, cash) : undefined,
    aside: asks ? { title: texts.refund_print, onPress: print } : undefined,
  });
}
