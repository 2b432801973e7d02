import { formatHourBucketText } from '@/foundation/format/shopDays';
import { toAmount } from '@/models/amounts';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import { type HourPoint, sortChartHourPoints, spreadLabels } from '@/ui/charts/hourSeries';

const [LEAST, USUAL, MOST] = [2, 8, 28];

/** Sales, refunds and voids of a batch by the hour. Where the hours are not known, lines that rise to the totals. */
export function buildBatchChartData(batch: BatchTransaction): HourPoint[] {
  const { grossSalesAmount, refundAmount, voidAmount, salesCount, refundCount, voidCount } = batch;
  const hours = sortChartHourPoints(batch.transactionsChartData ?? []);
  if (hours.length)
    return spreadLabels(
      hours,
      ({ date, hourFrom }) => formatHourBucketText(date, hourFrom),
      hour => [
        Math.max(0, toAmount(hour.salesAmount)),
        Math.abs(toAmount(hour.refundAmount)),
        Math.abs(toAmount(hour.voidAmount)),
      ],
    );
  const count = toAmount(salesCount) + toAmount(refundCount) + toAmount(voidCount) || USUAL;
  const steps = Array.from({ length: Math.min(MOST, Math.max(LEAST, count)) }, (_, place) => place + 1);
  const totals = [
    Math.max(0, toAmount(grossSalesAmount)),
    Math.abs(toAmount(refundAmount)),
    Math.abs(toAmount(voidAmount)),
  ];
  return spreadLabels(steps, String, step => totals.map(total => (total * step) / steps.length));
}
