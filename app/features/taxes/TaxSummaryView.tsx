/*
 * Shows one tax or fee as facts, starting from the record in the route and asking the API for it
 * by id. For a charge on items it also has an action that applies it to everything sold. When the
 * screen opens right after a tax was created, that same action is offered unasked, provided that
 * some item is taxed already. Editing hands the serialized record to the form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import { TaxSetting, type TaxSettingSerialized, TaxSettingType } from '@/models/prices/TaxSetting';
import { isTaxed } from '@/models/prices/usualTaxes';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { automatic, describeCharge, describeType } from './describeTax';

const texts = textsOf(tax);

interface Params {
  taxSettingSerialized: TaxSettingSerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction;
}

/** One tax or fee, as it is charged. */
class TaxSummaryView extends RecordSummary<TaxSetting, ScreenProps<Params>> {
  about() {
    return {
      name: 'TaxSummaryView',
      title: TaxSetting.isFee(this.state.data) ? texts.tax_fee : texts.tax_tax,
      testID: 'tax-summary',
      event: 'TAX_CHANGED',
      key: 'tax',
    } as const;
  }

  /**
   * Null when the route brings no record. Besides giving the first content, this is read again by
   * offerForAll and fetch, which therefore rely on the route and not on what has been loaded
   * since.
   */
  protected override begin() {
    return this.props.route.params?.taxSettingSerialized?.deserialize() ?? null;
  }

  override componentDidMount() {
    super.componentDidMount();
    const owner = session().getOwner();
    // Only a CREATE in the route leads to the offer, so opening the tax from the list or after an
    // edit stays silent. Without an owner there is no account to look up items for.
    if (owner && this.props.route.params?.action === EventAction.CREATE) this.offerForAll(owner);
  }

  /** Nothing that is sold already has a new tax, and nobody would be charged it. */
  private offerForAll({ userId, businessId }: Owner) {
    const record = this.begin();
    // Takes the first action of the list, so applying to all must stay first in actions. A fee
    // gets no offer, and neither does a tax on orders, for which actions returns an empty list.
    const [applyToAll] = record && !TaxSetting.isFee(record) ? this.actions(record) : [];
    if (!applyToAll) return;
    // The items are read first, because the offer is made only if at least one of them is taxed.
    // With no items, some returns false and nothing is offered.
    this.load(
      'TaxSummaryView/offerForAll',
      () => ItemManager.getInstance().getItemsAndCategories(userId, businessId),
      ({ items }) => items.some(isTaxed) && this.begins(applyToAll),
      { quiet: true },
    );
  }

  fetch({ userId, businessId }: Owner) {
    // The id comes from the route; without a record there, null is passed.
    return ConnectionManager.getInstance(TaxesApi).retrieveTax(userId, businessId, this.begin()?.id ?? null);
  }

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override actions({ id, type }: TaxSetting) {
    // Applying to all concerns what is sold, so a charge of any type but ITEM has no action. A fee
    // on items does have it, though it is not offered unasked.
    if (type !== TaxSettingType.ITEM) return [];
    return [
      {
        title: texts.tax_apply_all,
        icon: 'tag-multiple-outline',
        ask: texts.tax_apply_all_question,
        // The cache is renewed only after the call has succeeded; if it throws, the renewal is
        // skipped.
        run: async ({ userId, businessId }: Owner) => {
          await ConnectionManager.getInstance(TaxesApi).applyTaxToAll(userId, businessId, id);
          TaxSettingManager.getInstance().renew();
        },
        done: texts.tax_apply_all_done,
      },
    ];
  }

  protected override openForm(record: TaxSetting) {
    navigate(this.props.navigation, Screens.TAX_DETAIL, { taxSettingSerialized: record.getSerialized() });
  }

  sections(record: TaxSetting) {
    // Keeps the titles of the flags that are set: with autoDineIn and autoDelivery on, the row
    // below shows those two, joined by a comma. With none set the joined text is empty, and the
    // wording for never takes its place.
    const orders = automatic()
      .filter(([flag]) => record[flag])
      .map(([, title]) => title);
    return [
      {
        body: (
          <Section>
            <FactRow label={texts.tax_name} value={record.name ?? ''} />
            <FactRow label={texts.tax_rate} value={describeCharge(record)} strong testID="tax-summary-charge" />
            <FactRow label={texts.tax_type} value={describeType(record)} />
            {record.type === TaxSettingType.ORDER && (
              <FactRow label={texts.tax_auto} value={orders.join(', ') || texts.tax_auto_never} />
            )}
            {record.generateTips && <FactRow label={texts.tax_tips} value="✓" />}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(TaxSummaryView);
