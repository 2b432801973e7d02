/*
 * Edits one tax or fee and creates, updates or deletes it through the taxes API. The draft starts
 * in begin, from the saved record in the route or from a bare category, is changed by the bound
 * fields, and is tidied once more in save before it is sent. After a change the shared tax cache
 * is renewed and the event goes out, and leave picks the next screen. In lite focus the form
 * narrows to taxes on items, and begin, save, announce, leave and fields each check for that.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { tax } from '@/foundation/texts/tax';
import { TaxSetting, TaxSettingCategory, type TaxSettingSerialized, TaxSettingType } from '@/models/prices/TaxSetting';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { automatic } from './describeTax';

const texts = textsOf(tax);

interface Params {
  /** A saved tax or fee. */
  taxSettingSerialized?: TaxSettingSerialized;
  /** Of a new one. */
  category?: TaxSettingCategory;
}

/** A tax or fee, new or saved. The reduced point of sale knows taxes on items only. */
class TaxDetailView extends RecordForm<TaxSetting, ScreenProps<Params>> {
  about() {
    // Whether this is a fee comes from the record, so a new one gets its title from the category
    // that begin put into it.
    const fee = TaxSetting.isFee(this.record);
    const edit = fee ? texts.tax_edit_fee : texts.tax_edit;
    return {
      name: 'TaxSettingDetailView',
      title: this.isNew ? (fee ? texts.tax_add_fee : texts.tax_add) : edit,
      testID: 'tax-detail',
      event: 'TAX_CHANGED',
      key: 'tax',
    } as const;
  }

  begin() {
    const { taxSettingSerialized, category } = this.props.route.params ?? {};
    // A saved tax wins over the category, which counts only when the route brings no record. With
    // neither, resolveCategory is handed undefined and settles the category.
    const record =
      taxSettingSerialized?.deserialize() ??
      new TaxSetting().copyWith({ category: TaxSetting.resolveCategory({ category }) });
    // Outside lite focus this is false, and spreading false below adds no keys.
    const lite = isLiteFocus() && { category: TaxSettingCategory.TAX, type: TaxSettingType.ITEM };
    // The lite values are spread last, so they override the category and type of a saved record
    // too: a fee on orders would come out as a tax on items.
    return record.copyWith({ type: record.type ?? TaxSettingType.ITEM, ...lite });
  }

  save({ userId, businessId }: Owner, draft: TaxSetting) {
    const api = ConnectionManager.getInstance(TaxesApi);
    // Lite focus fixes the type to item and hides these switches, so flags left from an earlier
    // edit are cleared on saving.
    const never = { autoQuickOrder: false, autoDineIn: false, autoTakeOut: false, autoDelivery: false };
    // A charge may be a fixed amount alone: with rate null and fixed 0.5, the record is sent with
    // rate 0 and fixed 0.5. Only a fee can generate tips, so the flag becomes false for a tax
    // whatever the draft held.
    const record = draft.copyWith({
      rate: draft.rate ?? 0,
      generateTips: TaxSetting.isFee(draft) && draft.generateTips === true,
      ...(isLiteFocus() && never),
    });
    return this.isNew ? api.createTax(userId, businessId, record) : api.updateTax(userId, businessId, record);
  }

  protected override remove({ userId, businessId }: Owner, { id }: TaxSetting) {
    return ConnectionManager.getInstance(TaxesApi).deleteTax(userId, businessId, id);
  }

  /** Those who keep a list of taxes hear of a new one as of a changed one. */
  protected override announce(record: TaxSetting, action: EventAction) {
    // Renewed before the event goes out, so that listeners react after the cache has been told.
    TaxSettingManager.getInstance().renew();
    // Outside lite focus a CREATE is passed on as an UPDATE, while a DELETE keeps its own action.
    // Lite focus passes every action unchanged.
    super.announce(record, isLiteFocus() || action === EventAction.DELETE ? action : EventAction.UPDATE);
  }

  /**
   * A deleted tax has no summary to show, so that case goes to the list. Otherwise the summary
   * receives the action as it came, and compares it with CREATE to decide whether to offer the tax
   * for everything.
   */
  protected override leave(record: TaxSetting, action: EventAction) {
    const { navigation } = this.props;
    if (isLiteFocus()) navigation.goBack();
    else if (action === EventAction.DELETE) navigate(navigation, Screens.TAX_MANAGEMENT, {});
    else leaveFor(navigation, Screens.TAX_SUMMARY, { taxSettingSerialized: record.getSerialized(), action });
  }

  renderCharge() {
    const { rate, fixed } = this.state.draft;
    // One of the two amounts is enough, so both fields carry the message only while both are null.
    // A typed 0 is not null and counts as filled in.
    const required = rate === null && fixed === null && texts.tax_charge_missing;
    return (
      <Pair>
        <AmountField {...this.bindValue('rate')} kind="rate" placeholder={texts.tax_rate} required={required} />
        <AmountField {...this.bindValue('fixed')} placeholder={texts.tax_fixed} required={required} />
      </Pair>
    );
  }

  renderType() {
    return (
      <SwitchTabComponent
        {...this.bindChoice('type')}
        leftOption={{ label: texts.tax_type_item, icon: 'tag-outline', value: TaxSettingType.ITEM }}
        rightOption={{ label: texts.tax_type_order, icon: 'receipt-text-outline', value: TaxSettingType.ORDER }}
        flush
      />
    );
  }

  fields() {
    const { draft } = this.state;
    // Lite focus leaves out the type, and with it the switches for kinds of order, which appear
    // only while the draft is of type ORDER. The tips switch follows the category instead,
    // matching what save keeps.
    const lite = isLiteFocus();
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.tax_name} required />
          {this.renderCharge()}
          {!lite && this.renderType()}
        </Section>
        {!lite && draft.type === TaxSettingType.ORDER && (
          <Section title={texts.tax_auto}>
            {automatic().map(([flag, title]) => (
              <SwitchRowComponent key={flag} {...this.bindSwitch(flag)} title={title} />
            ))}
          </Section>
        )}
        {TaxSetting.isFee(draft) && (
          <Section title={texts.tax_fee}>
            <SwitchRowComponent
              {...this.bindSwitch('generateTips')}
              title={texts.tax_tips}
              subtitle={texts.tax_tips_text}
            />
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(TaxDetailView);
