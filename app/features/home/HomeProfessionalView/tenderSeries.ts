import type { HourSales } from '@/api/dashboards';
import { getWayAttributes } from '@/foundation/captions/paymentAttributes';
import { formatHourBucketText } from '@/foundation/format/shopDays';
import { themeColors } from '@/foundation/palette';
import { batch } from '@/foundation/texts/batches/batch';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { EARNED_BEFORE } from '@/models/payments/earned';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { type HourPoint, sortChartHourPoints, spreadLabels } from '@/ui/charts/hourSeries';

const texts = textsOf(batch);

/** One line of the chart: what was taken in one way, or what was taken back. */
interface TenderSeries {
  key: string;
  label: string;
  color: string;
  amountAt(hour: HourSales): number;
}

type Sale = HourSales['sales'][number];
const keyOf = ({ tenderType, customTypeId, cardExternalTerminal }: Sale) =>
  [tenderType, tenderType === TransactionTenderType.CUSTOM && customTypeId, cardExternalTerminal && 'elsewhere']
    .filter(Boolean)
    .join(' ');

/** The ways to pay, those that brought most first; then refunds and voids. */
export function buildSeriesMeta(hours: readonly HourSales[]): TenderSeries[] {
  const known = new Map<string, Sale>();
  for (const sale of hours.flatMap(({ sales }) => sales)) if (!known.has(keyOf(sale))) known.set(keyOf(sale), sale);
  const ofCustom = [themeColors.aux08, themeColors.aux01, themeColors.aux10, themeColors.aux02, themeColors.aux04];
  const customs = [...known.values()].filter(({ customTypeId }) => customTypeId !== null);
  const series = [...known].map(([key, sale]): TenderSeries => {
    const { text, color } = getWayAttributes(sale);
    const place = customs.indexOf(sale);
    return {
      key,
      label: text,
      color: place < 0 ? color : ofCustom[place % ofCustom.length],
      amountAt: ({ sales }) =>
        sumOf(
          sales.filter(one => keyOf(one) === key),
          ({ tenderType, amount }) => (tenderType === EARNED_BEFORE ? amount : Math.max(0, amount)),
        ),
    };
  });
  const totals = new Map(series.map(one => [one, totalOf(one, hours)]));
  return [
    ...series.sort((one, other) => totals.get(other)! - totals.get(one)!),
    {
      key: '__refund__',
      label: texts.batch_chart_refunds,
      color: themeColors.destructive,
      amountAt: hour => Math.abs(hour.refundAmount),
    },
    {
      key: '__void__',
      label: texts.batch_chart_voids,
      color: themeColors.aux03,
      amountAt: hour => Math.abs(hour.voidAmount),
    },
  ];
}

export const totalOf = ({ amountAt }: Pick<TenderSeries, 'amountAt'>, hours: readonly HourSales[]) =>
  sumOf(hours, amountAt);

export const buildMultiSeriesChartData = (hours: readonly HourSales[], series: readonly TenderSeries[]): HourPoint[] =>
  spreadLabels(
    sortChartHourPoints(hours),
    ({ date, hourFrom }) => formatHourBucketText(date, hourFrom),
    hour => series.map(({ amountAt }) => Math.max(0, amountAt(hour))),
  );
