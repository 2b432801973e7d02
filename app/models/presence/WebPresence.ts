import { shopSite } from '@/foundation/shopSite';
import { upsertById } from '../lists';
import { Model, type OneOf, twinOf } from '../Model';

export const CatalogTheme = {
  DARK: 'dark',
  LIGHT: 'light',
} as const;
export type CatalogTheme = OneOf<typeof CatalogTheme>;

/** A link on the public page. */
export class WebPresenceButton extends Model {
  static override dates = ['createdAt'];
  id: number | null = null;
  webPresenceId: number | null = null;
  label: string | null = null;
  url: string | null = null;
  createdAt: Date | null = null;

  getSerialized() {
    return new WebPresenceButtonSerialized(JSON.stringify(this));
  }
}
export class WebPresenceButtonSerialized extends twinOf(() => WebPresenceButton) {}

/** The public page of a professional or business: its accounts elsewhere, its links and its online shop. */
export class WebPresence extends Model {
  static override nested = { buttons: () => WebPresenceButton };
  static override dates = ['createdAt'];
  /** Null until the page has a name. */
  id: number | null = null;
  userId: number | null = null;
  businessId: number | null = null;
  /** The part of the address that its owner chose. */
  webName: string | null = null;
  facebook: string | null = null;
  instagram: string | null = null;
  twitter: string | null = null;
  tiktok: string | null = null;
  whatsapp: string | null = null;
  youtube: string | null = null;
  catalogEnabled: boolean | null = null;
  catalogTheme: CatalogTheme | null = null;
  /** Customers can pay in the online shop. */
  allowPaymentStore: boolean | null = null;
  allowServiceDelivery: boolean | null = null;
  allowProductDelivery: boolean | null = null;
  allowCancellationProtection: boolean | null = null;
  protectionFixedFee: number | null = null;
  /** 0.05 is 5 %. */
  protectionPercentageFee: number | null = null;
  buttons: WebPresenceButton[] | null = null;
  createdAt: Date | null = null;

  setWebPresenceButton(button: WebPresenceButton) {
    this.buttons = upsertById(this.buttons, button);
  }

  /** Where everybody finds it. */
  getLink() {
    return this.webName ? `${shopSite()}/shops/${this.webName}` : null;
  }

  removeWebPresenceButton(button: WebPresenceButton) {
    this.buttons = this.buttons?.filter(({ id }) => id !== button.id) ?? null;
  }

  getSerialized() {
    return new WebPresenceSerialized(JSON.stringify(this));
  }
}
export class WebPresenceSerialized extends twinOf(() => WebPresence) {}
