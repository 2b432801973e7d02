/*
 * Sorts what is known about an item into cards of facts, ready to be listed. One helper per
 * subject turns fields into rows and leaves out what does not apply; itemCards puts the results in
 * order, skips cards that make no sense for a raffle and finally drops those without rows. Nothing
 * is stored or fetched here: the currency comes from the session or the item, and the caller says
 * whether raffle counts are fresh.
 */
import { describeCharge } from '@/features/taxes/describeTax';
import { getPrettyAllergenesAttributes } from '@/foundation/captions/catalogAttributes';
import { getPrettyMeasure, getPrettyUnit } from '@/foundation/captions/units';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { raffleRecords } from '@/foundation/texts/raffles/raffleRecords';
import { chargedTaxesOf, type Item, ItemStatus, ItemType } from '@/models/catalog/Item';
import { parseRaffleConfig, raffleRemaining } from '@/models/catalog/raffleRules';
import type { FactRowProps } from '@/ui/lists/FactRow';
import AllergenChipComponent from './AllergenChipComponent';
import { costFacts } from './costFacts';

const texts = textsOf(itemRecords, raffleRecords);

/** Facts about an item that belong together. */
export interface ItemCard {
  /**
   * Tells the cards apart whatever their position, which shifts when others are dropped. The order
   * of this union is not the order in which they appear.
   */
  id:
    | 'general'
    | 'flags'
    | 'stock'
    | 'recipe'
    | 'cost'
    | 'taxes'
    | 'groups'
    | 'tags'
    | 'allergens'
    | 'raffle'
    | 'coupon';
  /**
   * The general card alone goes without a title.
   */
  title?: string;
  /**
   * Has at least one row in whatever itemCards returns.
   */
  facts: FactRowProps[];
}

/**
 * Null is written as 0, so a caller that wants an unknown figure left out has to test for null
 * first, as stock does.
 */
const written = (value: number | null) => formatNumber(String(value ?? 0), session().getCurrency());

/** Only what somebody has filled in. */
const filled = (facts: [label: string, value: string | null | undefined | false][]): FactRowProps[] =>
  facts.flatMap(([label, value]) => (value ? [{ label, value }] : []));

/**
 * A flag that is on becomes a row with a check and an empty value; one that is off leaves no row.
 * Any truthy value counts as on, so callers compare with true or false where null must mean
 * something definite.
 */
const marks = (flags: [label: string, isOn: unknown][]): FactRowProps[] =>
  flags.flatMap(([label, isOn]) => (isOn ? [{ icon: 'check', label, value: '' }] : []));

/**
 * Conditions that fail yield false or null, which filled drops along with empty strings. A product
 * therefore shows no duration or notice, and only a gift card shows its amount. The id is turned
 * into text first, so that an id of 0 would still be listed.
 */
function general(item: Item) {
  const isService = item.type === ItemType.SERVICE;
  return filled([
    [texts.item_takes, isService && item.getDuration()],
    [texts.item_notice, isService && item.lastMinuteBuffer ? item.getLastMinuteBuffer() : null],
    [texts.item_amount, item.type === ItemType.GIFT_CARD && formatAmount(item.currency, item.amount)],
    [texts.item_product_sku, item.sku],
    [texts.item_product_barcode, item.barcode],
    [texts.item_reference, item.reference],
    [texts.item_id, item.id === null ? null : String(item.id)],
  ]);
}

function flags(item: Item) {
  const isService = item.type === ItemType.SERVICE;
  // Channels are open unless somebody closed them. What has run out is offered in none.
  const isOffered = item.status !== ItemStatus.INACTIVE;
  // For the three channels null counts as open: an item with allowedOnline null is listed as sold
  // online, one with false is not, and an inactive one is listed for no channel. The flags
  // compared with true work the other way round, where null counts as off.
  return marks([
    [texts.item_allowed_pos, isOffered && item.allowedPos !== false],
    [texts.item_allowed_online, isOffered && item.allowedOnline !== false],
    [texts.item_allowed_kiosk, isOffered && item.allowedKiosk !== false],
    [texts.item_service_allowed_local, isService && item.allowedServiceTypeLocal === true],
    [texts.item_service_allowed_onsite, isService && item.allowedServiceTypeOnSite === true],
    [texts.item_service_allowed_update, isService && item.allowedCustomization === true],
    [texts.item_product_is_wash, item.isWash],
    [texts.item_custom_pricing, item.customPricing === true],
    [texts.item_requires_preparation, !isService && item.requiresPreparation === true],
    [texts.item_support_unreferenced_refund, item.supportUnreferencedRefund === true],
    [texts.item_snap_eligible, item.snapEligible === true],
  ]);
}

/**
 * Services and items that are not counted get no rows, and so no card.
 */
function stock(item: Item) {
  if (!item.allowedStock || item.type === ItemType.SERVICE) return [];
  // Measure and unit fall back to a dash, so these two rows stay for any counted item. The figures
  // below are left out when null, while a minimum of 0 is kept, because the test is for null and
  // not for zero.
  return filled([
    [texts.item_product_stock_measure, getPrettyMeasure(item.measure) || '—'],
    [texts.item_product_stock_unit, getPrettyUnit(item.units) || '—'],
    [texts.item_product_base_equivalent, item.baseEquivalent !== null && written(item.baseEquivalent)],
    [texts.item_product_unit_size, item.unitSize !== null && written(item.unitSize)],
    [texts.item_product_min_stock, item.minStock !== null && written(item.minStock)],
  ]);
}

/** Counts of entries change with every sale, so an old one is not shown. */
function raffle(item: Item, hasFreshCounts: boolean) {
  const config = parseRaffleConfig(item.raffleConfig);
  // No count yet means that none were generated, so what remains can still be worked out.
  const generated = item.raffleEntriesGenerated ?? 0;
  const left = raffleRemaining(config, generated);
  // All three rows pass through here, so without fresh counts even the initial quantity is a dash.
  // So is a value that is null, undefined or not finite.
  const shown = (value: number | null | undefined) =>
    hasFreshCounts && value != null && Number.isFinite(value) ? written(value) : '—';
  // The rows are there even if each shows a dash, which keeps the card of a raffle from being
  // dropped as empty.
  return [
    { label: texts.raffle_initial, value: shown(config.initialQuantity) },
    { label: texts.raffle_remaining, value: shown(left) },
    { label: texts.raffle_generated, value: shown(generated) },
  ];
}

/**
 * Reads the linked record by way of the given function, since modifier groups and tags hang on
 * differently named fields. A link whose record is absent or has no name is skipped, and null
 * links count as none.
 */
function names<Link>(links: Link[] | null, read: (link: Link) => { name: string | null } | null) {
  return (links ?? []).flatMap(link => {
    const name = read(link)?.name;
    return name ? [{ label: name, value: '' }] : [];
  });
}

/** All that is known about an item, without what it lacks. The first four tell what it is, the others what goes with it. */
export function itemCards(item: Item, { hasFreshCounts = true } = {}): ItemCard[] {
  // A raffle has no cards for allergens, cost, stock, modifier groups or tags; its own card takes
  // the second place instead.
  const isRaffle = item.type === ItemType.RAFFLE;
  // The order here is the order of the result. Before empty cards go, an ordinary item begins with
  // general, flags, allergens and taxes, and a raffle with general, raffle, flags and taxes.
  const cards: (ItemCard | false)[] = [
    { id: 'general', facts: general(item) },
    isRaffle && { id: 'raffle', title: texts.item_editor_section_raffle, facts: raffle(item, hasFreshCounts) },
    { id: 'flags', title: texts.item_visibility_options, facts: flags(item) },
    !isRaffle && {
      id: 'allergens',
      title: texts.item_allergen_title,
      facts: item.getAllergens().map(one => ({
        label: getPrettyAllergenesAttributes(one).text,
        value: '',
        mark: <AllergenChipComponent allergen={one} style={{ marginRight: -10 }} />,
      })),
    },
    {
      id: 'taxes',
      title: texts.item_editor_section_taxes,
      facts: chargedTaxesOf(item).flatMap(({ taxSetting }) =>
        taxSetting ? [{ label: taxSetting.name ?? '', value: describeCharge(taxSetting) }] : [],
      ),
    },
    !isRaffle && {
      id: 'cost',
      title: texts.item_cost_breakdown,
      facts: item.type === ItemType.PRODUCT || item.type === ItemType.SERVICE ? costFacts(item) : [],
    },
    !isRaffle && { id: 'stock', title: texts.item_editor_section_inventory, facts: stock(item) },
    {
      id: 'recipe',
      title: texts.item_inventory_recipe_section,
      facts: (item.allowedStock && item.stockRecipe ? (item.itemBundles ?? []) : []).map(line => ({
        label: line.referenceItem?.name ?? '',
        value: `${written(line.quantity)} ${getPrettyUnit(line.unit)}`,
      })),
    },
    !isRaffle && {
      id: 'groups',
      title: texts.item_modifiers,
      facts: names(item.itemModifierAssignations, link => link.itemModifierGroup),
    },
    !isRaffle && { id: 'tags', title: texts.item_tag_title, facts: names(item.itemTagAssignations, link => link.tag) },
    {
      id: 'coupon',
      title: texts.item_service_coupon_related,
      facts: item.coupon ? [{ label: item.coupon.name ?? '', value: item.coupon.code ?? '' }] : [],
    },
  ];
  // The false entries have to go first: the second filter reads the length of facts, which false
  // does not have, and would throw.
  return cards.filter(card => card !== false).filter(({ facts }) => facts.length > 0);
}
