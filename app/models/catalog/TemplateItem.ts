import { getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { UserLanguage } from '../accounts/UserDetail';
import { toAmount } from '../amounts';
import { Model, twinOf } from '../Model';
import { Currency } from '../places/Currency';
import type { ItemType } from './Item';

/** Templates are written in two languages; whoever does not read English gets the Spanish text. */
export const inLanguage = (language: UserLanguage | null, english: string | null, spanish: string | null) =>
  (language === UserLanguage.ENGLISH ? english : spanish) ?? '';

/** Prices of templates come in steps: a cut costs 17 euros or 850 pesos. */
const stepOf = (currency: Currency | null) => (currency === Currency.DOP ? 50 : 0.5);

/** Something that most businesses of a kind sell, ready to be taken into a catalog. */
export class TemplateItem extends Model {
  static override nested = { modifierGroups: () => TemplateItemModifierGroup };
  id: number | null = null;
  type: ItemType | null = null;
  nameEn: string | null = null;
  nameEs: string | null = null;
  referenceEn: string | null = null;
  referenceEs: string | null = null;
  descriptionEn: string | null = null;
  descriptionEs: string | null = null;
  templateItemCategoryId: number | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null;
  /** Whether it washes a car: the day’s washes are counted by it. */
  isWash: boolean | null = null;
  /** In minutes. */
  duration: number | null = null;
  priority: number | null = null;
  /** What it costs compared with the usual price: 1.2 is 120 %. */
  factor: number | null = null;
  price: number | null = null;
  createdAt: string | null = null;
  modifierGroups: TemplateItemModifierGroup[] | null = null;

  getName(language: UserLanguage | null) {
    return inLanguage(language, this.nameEn, this.nameEs);
  }

  getReference(language: UserLanguage | null) {
    return inLanguage(language, this.referenceEn, this.referenceEs);
  }

  getDescription(language: UserLanguage | null) {
    return inLanguage(language, this.descriptionEn, this.descriptionEs);
  }

  hasDescription(language: UserLanguage | null) {
    return this.getDescription(language).trim() !== '';
  }

  getImage() {
    return this.resourceUrl || null;
  }

  getFactor() {
    return formatPercent(toAmount(this.factor) * 100);
  }

  getDuration() {
    return getPrettyDuration(this.duration);
  }

  getQuantityOf15Minutes() {
    return Math.ceil(toAmount(this.duration) / 15);
  }

  /** Its price where the usual one is `basePrice`. */
  getPrice(currency: Currency | null, basePrice: number) {
    const step = stepOf(currency);
    const steps = Number(((basePrice * toAmount(this.factor)) / step).toPrecision(12));
    return Math.ceil(steps) * step;
  }

  getAmount(currency: Currency | null, basePrice: number) {
    return formatAmount(currency, this.getPrice(currency, basePrice));
  }

  getSerialized() {
    return new TemplateItemSerialized(JSON.stringify(this));
  }
}
export class TemplateItemSerialized extends twinOf(() => TemplateItem) {}

export class TemplateItemModifierGroup extends Model {
  id: number | null = null;
  nameEn: string | null = null;
  nameEs: string | null = null;
  popUpAutomatically: boolean | null = null;
  priority: number | null = null;
  createdAt: string | null = null;

  getSerialized() {
    return new TemplateItemModifierGroupSerialized(JSON.stringify(this));
  }
}
export class TemplateItemModifierGroupSerialized extends twinOf(() => TemplateItemModifierGroup) {}
