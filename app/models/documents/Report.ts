import { Model } from '../Model';

/** A document that the server makes; it has no address until it is ready. */
export class Report extends Model {
  static override dates = ['createdAt', 'dateFrom', 'dateTo'];
  id: number | null = null;
  type: string | null = null;
  resourceUrl: string | null = null;
  /** Of a report about some days. */
  dateFrom: Date | null = null; // assumed
  dateTo: Date | null = null; // assumed
  createdAt: Date | null = null;
}
