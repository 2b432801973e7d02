import { Model } from '../Model';

/** A document that the server makes; it has no address until it is ready. */
export class Report extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  type: string | null = null;
  resourceUrl: string | null = null;
  createdAt: Date | null = null;
}
