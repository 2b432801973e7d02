import { getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { toFiniteNumber } from '../amounts';
import { InventoryLot } from '../inventory/InventoryLot';
import { upsertById } from '../lists';
import { type Json, Model, type OneOf, twinOf } from '../Model';
import type { Currency } from '../places/Currency';
import { type CashDiscountSetting, getCardPrice } from '../prices/CashDiscountSetting';
import { Coupon } from '../prices/Coupon';
import { TaxSetting } from '../prices/TaxSetting';
import { type Allergen, sanitizeAllergens } from './Allergen';
import { ItemAssignation } from './ItemAssignation';
import { ItemCategory } from './ItemCategory';
import { ItemModifierAssignation } from './ItemModifierGroup';
import type { ItemMeasure, ItemUnits } from './ItemUnits';
import { Tag } from './Tag';

export const ItemType = {
  SERVICE: 'service',
  PRODUCT: 'product',
  COUPON: 'coupon',
  GIFT_CARD: 'gift-card',
  RAFFLE: 'raffle',
  BUNDLE: 'bundle',
  RENEWAL: 'renewal',
} as const;
export type ItemType = OneOf<typeof ItemType>;

export const ItemStatus = {
  ACTIVE: 'active', // assumed
  INACTIVE: 'inactive', // assumed
} as const;
export type ItemStatus = OneOf<typeof ItemStatus>;

/** Where the cost of an item itself comes from, before anything is added to it. */
export const CostMethod = {
  MANUAL: 'manual', // assumed
  /** Of what was bought. */
  AVERAGE: 'average', // assumed
  LAST: 'last', // assumed
} as const;
export type CostMethod = OneOf<typeof CostMethod>;

/** The server's last computation of what an item costs. */
export type CostCalculation = {
  baseCost: number;
  elementsCost: number;
  recipesCost: number;
  totalCost: number;
  priceBasisCost?: number | null;
  ignoreRecipes: boolean;
  expectedProfitRate: number;
};

/** Sent as JSON text by some answers. */
const readCostCalculation = (value: CostCalculation | string | null): CostCalculation | null => {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return null;
  }
};

/** Everything that can be sold or booked. */
export class Item extends Model {
  static override nested = {
    itemAssignations: () => ItemAssignation,
    coupon: () => Coupon,
    itemCategory: () => ItemCategory,
    itemModifierAssignations: () => ItemModifierAssignation,
    itemTaxes: () => ItemTax,
    itemTagAssignations: () => ItemTagAssignation,
    itemBundles: () => ItemBundle,
    inventoryLots: () => InventoryLot,
  };
  id: number | null = null;
  type: ItemType | null = null;
  reference: string | null = null;
  name: string | null = null;
  description: string | null = null;
  itemCategoryId: number | null = null;
  couponId: number | null = null;
  sku: string | null = null;
  barcode: string | null = null;
  price: number | null = null;
  cost: number | null = null;
  costCalculation: CostCalculation | null = null;
  itemCostElements: Json[] | null = [];
  costBaseMethod: CostMethod | null = null; // assumed
  costManual: number | null = null; // assumed
  ignoreRecipeCost: boolean | null = null; // assumed
  /** The margin that the price was last computed for. */
  expectedProfitRate: number | null = null; // assumed
  /** What a gift card is worth. */
  amount: number | null = null;
  /** In minutes. */
  duration: number | null = null;
  /** Minutes of notice that a booking needs. */
  lastMinuteBuffer: number | null = null;
  currency: Currency | null = null;
  status: ItemStatus | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  priority: number | null = null;
  resourceId: number | null = null;
  resourceUrl: string | null = null;
  allowedServiceTypeLocal: boolean | null = null;
  allowedServiceTypeOnSite: boolean | null = null;
  /** Professionals may have their own price, duration and buffer. */
  allowedCustomization: boolean | null = null;
  allowedTaxes: boolean | null = null;
  allowedStock: boolean | null = null;
  /** Stock is taken from the recipe's ingredients instead of the item itself. */
  stockRecipe: boolean | null = null;
  minStock: number | null = null;
  unitSize: number | null = null;
  /** How much of the measure's base unit one "each" holds. */
  baseEquivalent: number | null = null;
  measure: ItemMeasure | null = null;
  units: ItemUnits | null = null;
  itemAssignations: ItemAssignation[] | null = [];
  coupon: Coupon | null = null;
  createdAt: string | null = null;
  itemCategory: ItemCategory | null = null;
  itemModifierAssignations: ItemModifierAssignation[] | null = [];
  itemTaxes: ItemTax[] | null = [];
  isWash: boolean | null = null;
  /** The three channels are open unless exactly false. */
  allowedOnline: boolean | null = null;
  allowedKiosk: boolean | null = null;
  allowedPos: boolean | null = null;
  /** The price may be changed when selling. */
  customPricing: boolean | null = null;
  requiresPreparation: boolean | null = null;
  allergens: Allergen[] = [];
  snapEligible = false;
  supportUnreferencedRefund = false;
  raffleConfig: ({ initialQuantity?: number | null } & Json) | null = null;
  raffleEntriesGenerated: number | null = null;
  itemTagAssignations: ItemTagAssignation[] | null = null;
  itemBundles: ItemBundle[] | null = [];
  inventoryLots: InventoryLot[] | null = [];

  getSerialized() {
    return new ItemSerialized(JSON.stringify(this));
  }

  protected override normalize() {
    this.baseEquivalent = toFiniteNumber(this.baseEquivalent);
    this.cost = toFiniteNumber(this.cost);
    this.costCalculation = readCostCalculation(this.costCalculation);
    this.allergens = sanitizeAllergens(this.allergens);
    this.snapEligible = Boolean(this.snapEligible);
    this.supportUnreferencedRefund = Boolean(this.supportUnreferencedRefund);
  }

  getItemAssignation(userId: number | null) {
    return this.itemAssignations?.find(assignation => assignation.userId === userId) ?? null;
  }

  /** Takes over the professional's own terms, when there are any. */
  loadAssignation(userId: number | null) {
    const assignation = this.getItemAssignation(userId);
    if (!assignation) return this;
    this.price = assignation.price;
    this.duration = assignation.duration;
    this.lastMinuteBuffer = assignation.lastMinuteBuffer ?? this.lastMinuteBuffer;
    this.allowedServiceTypeLocal = assignation.allowedServiceTypeLocal;
    this.allowedServiceTypeOnSite = assignation.allowedServiceTypeOnSite;
    return this;
  }

  addorUpdateItemAssignation(assignation: ItemAssignation) {
    this.itemAssignations = upsertById(this.itemAssignations, assignation);
  }

  getEffectiveLastMinuteBuffer(userId: number | null) {
    const own = this.allowedCustomization === true && userId ? this.getItemAssignation(userId)?.lastMinuteBuffer : null;
    return Math.max(own ?? this.lastMinuteBuffer ?? 0, 0);
  }

  /** For copies only: a second call would add the difference again. */
  adjustPriceForCashDiscount(setting: CashDiscountSetting | null, creditCardPriceIncluded: boolean) {
    this.price = getCardPrice(this.price, setting, creditCardPriceIncluded);
  }

  getName() {
    return this.name;
  }

  getAmount() {
    return formatAmount(this.currency, this.price);
  }

  getDuration() {
    return getPrettyDuration(this.duration);
  }

  getLastMinuteBuffer() {
    return getPrettyDuration(this.lastMinuteBuffer);
  }

  getImage() {
    return this.resourceUrl;
  }

  hasDescription() {
    return Boolean(this.description?.trim());
  }

  hasAllergens() {
    return this.allergens.length > 0;
  }

  getAllergens() {
    return this.allergens;
  }
}
export class ItemSerialized extends twinOf(() => Item) {}

/** Whether the warehouses hold it. What is made by a recipe takes its ingredients instead. */
export const isCounted = (item?: Partial<Item> | null) => item?.allowedStock === true && item.stockRecipe !== true;

/** Whether somebody could have its stock counted, if that is not done yet. */
export const isCountable = ({ type, stockRecipe }: Item) => type === ItemType.PRODUCT && stockRecipe !== true;

/** What it is taxed with now. An exempt item keeps its taxes for the day on which it is none any more. */
export const chargedTaxesOf = (item?: Partial<Item> | null) =>
  item?.allowedTaxes === false ? [] : (item?.itemTaxes ?? []);

/** One ingredient in the recipe of an item or a modifier. */
export class ItemBundle extends Model {
  static override nested = { referenceItem: () => Item };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemId: number | null = null;
  referenceItemId: number | null = null;
  quantity: number | null = null;
  unit: ItemUnits | null = null;
  measure: ItemMeasure | null = null;
  createdAt: Date | null = null;
  referenceItem: Item | null = null;
}

export class ItemTax extends Model {
  static override nested = { taxSetting: () => TaxSetting };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemId: number | null = null;
  taxId: number | null = null;
  createdAt: Date | null = null;
  taxSetting: TaxSetting | null = null;
}

export class ItemTagAssignation extends Model {
  static override nested = { tag: () => Tag };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemId: number | null = null;
  tagId: number | null = null;
  createdAt: Date | null = null;
  tag: Tag | null = null;
}
