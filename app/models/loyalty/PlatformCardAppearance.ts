import { Model } from '../Model';

/** How a seller's cards look in the phone's wallet. Colours are "#" and six hexadecimal digits. */
export class PlatformCardAppearance extends Model {
  static override dates = ['sync', 'createdAt', 'updatedAt'];
  id: number | null = null;
  businessId: number | null = null;
  resourceId: number | null = null;
  logoUrl: string | null = null;
  stripResourceId: number | null = null;
  stripUrl: string | null = null;
  backgroundColor: string | null = null;
  titleColor: string | null = null;
  contentColor: string | null = null;
  /** When the look last reached the issued cards. */
  sync: Date | null = null;
  createdAt: Date | null = null;
  updatedAt: Date | null = null;
}
