/*
 * Builds the form for adding or editing a discount, on top of the saving, removing and leaving
 * that OfferForm does. begin turns the discount from the route into a draft, the fields change
 * that draft, problem checks it and written turns it back into what is stored. The items and
 * categories it is limited to live in the draft's details: two pickers add to them, and a third
 * sheet edits the terms of one. Those changes end in this.change with a new list, so the details
 * are replaced and not altered in place.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import LinkedRecords from '@/features/catalog/LinkedRecords';
import CatalogItemSelectorComponent from '@/features/catalog/pickers/CatalogItemSelectorComponent';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { validity } from '@/foundation/texts/validity';
import {
  Discount,
  DiscountDetail,
  DiscountDetailType,
  type DiscountSerialized,
  DiscountType,
} from '@/models/prices/Discount';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import ValidityFields, { endsBeforeItStarts, openHours, storedValidity } from '@/ui/controls/ValidityFields';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import HintText from '@/ui/parts/HintText';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import DiscountDetailDetailView from './DiscountDetailDetailView';
import { describeLimit, hasTerms, isSameLimit } from './limits';
import { OfferForm } from './OfferForm';

const texts = textsOf(discountTexts, discounts, validity);

/** A discount, new or saved. */
class DiscountDetailView extends OfferForm<Discount, ScreenProps<{ discountSerialized?: DiscountSerialized }>> {
  /**
   * The three sheets behind these refs are rendered at the end of fields. A ref is null until its
   * sheet is mounted, hence the optional calls on current.
   */
  private items = React.createRef<InstanceType<typeof CatalogItemSelectorComponent>>();
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  private limitSheet = React.createRef<InstanceType<typeof DiscountDetailDetailView>>();

  about() {
    return {
      name: 'DiscountDetailView',
      title: this.isNew ? texts.discounts_add : texts.discount_edit,
      testID: 'discount-detail',
      event: 'DISCOUNT_CHANGED',
      key: 'discount',
    } as const;
  }

  /**
   * The methods are bound because OfferForm.save takes create and update out of this object and
   * calls them on their own, which would lose the api as their this. The param has to be the name
   * under which DiscountSummaryView reads its discount.
   */
  protected place() {
    const api = ConnectionManager.getInstance(DiscountsApi);
    return {
      create: api.createDiscount.bind(api),
      update: api.updateDiscount.bind(api),
      remove: api.deleteDiscount.bind(api),
      list: Screens.DISCOUNT_MANAGER,
      summary: Screens.DISCOUNT_SUMMARY,
      param: 'discountSerialized',
      refusals: { 'request/still_needed': texts.discount_needed },
    };
  }

  /**
   * Opens on a copy of the routed discount, or of an empty one when the route has none. Zeros
   * become null, the form's mark for "nothing typed": a stored rate of 0.1 with value 0 starts as
   * 0.1 and null. written does the reverse.
   */
  begin() {
    const discount = this.props.route.params?.discountSerialized?.deserialize() ?? new Discount();
    return discount.copyWith({
      type: discount.type ?? DiscountType.MANUAL,
      value: discount.value || null,
      rate: discount.rate || null,
      // Without items or categories a stored one counts for the whole sale.
      general: discount.general === true || !discount.details?.length,
      ...openHours(discount),
    });
  }

  /**
   * Gives the text of the first problem found, or null when there is none. The period is compared
   * only while the draft is scheduled, so dates left over from a schedule that was switched off
   * don't raise this problem.
   */
  protected override problem(draft: Discount) {
    if (!draft.general && !draft.details?.length) return texts.discount_details_missing;
    return draft.scheduled && endsBeforeItStarts(draft) ? texts.validity_period_wrong : null;
  }

  /**
   * Undoes what begin did for the form: a null rate or value is stored as 0 again, and
   * storedValidity comes last so that its fields win over those of the draft.
   */
  protected written(draft: Discount) {
    return draft.copyWith({
      name: draft.name?.trim(),
      value: draft.value ?? 0,
      rate: draft.rate ?? 0,
      ...storedValidity(draft),
    });
  }

  // Items and categories ---------------------------------------------------------------------------------------------------

  private get limits() {
    // Missing details read as an empty list, so the methods below can filter and map without a
    // check.
    return this.state.draft.details ?? [];
  }

  /**
   * Leaves out what the draft already has, so picking an item a second time keeps the terms it was
   * given before.
   */
  private add(limits: DiscountDetail[]) {
    const added = limits.filter(limit => !this.limits.some(other => isSameLimit(limit, other)));
    // A free coffee is one coffee, until somebody says otherwise.
    const applyAll = this.state.draft.rate !== 1;
    // A rate of 1 is the whole price, so new limits then get applyAll false and count by quantity.
    // With a rate of 0.5, or none, they get true. Limits already in the list keep their own
    // setting, and a later change of the rate doesn't revisit them here.
    this.change({ details: [...this.limits, ...added.map(limit => limit.copyWith({ applyAll }))] });
  }

  /**
   * The picker gets an empty list and not the current limits. What comes back is joined to them in
   * add, which drops the ones already there.
   */
  handleOnPressAddItem = () =>
    this.items.current?.present([], items => this.add(items.map(item => new DiscountDetail().loadFromItem(item))));

  handleOnPressAddCategory = () =>
    this.categories.current?.present([], categories =>
      this.add(categories.map(category => new DiscountDetail().loadFromCategory(category))),
    );

  /**
   * Puts the changed limits in the place of the given one and keeps the order of the rest. With
   * limits A, B and C, replacing B by [B2] gives A, B2, C, and replacing it by an empty list gives
   * A, C, which is how a row is removed.
   */
  private replace(limit: DiscountDetail, changed: DiscountDetail[]) {
    this.change({ details: this.limits.flatMap(other => (isSameLimit(limit, other) ? changed : [other])) });
  }

  /**
   * Splits the limits by whether they have an itemCategoryId, so each one lands in exactly one of
   * the two lists. A limit with category 7 is a category row, and one with null there is an item
   * row. The usual text stands for a limit that has no terms of its own and applies to all;
   * otherwise describeLimit words it, with the draft at hand.
   */
  private rowsOf(type: DiscountDetailType) {
    return this.limits
      .filter(({ itemCategoryId }) => !!itemCategoryId === (type === DiscountDetailType.CATEGORY))
      .map(limit => ({
        key: `${limit.itemId}-${limit.itemCategoryId}`,
        name: limit.getName(),
        value: hasTerms(limit) || !limit.applyAll ? describeLimit(limit, this.state.draft) : texts.discount_usual,
        // The row keeps hold of its limit, and replace finds it again through isSameLimit, not by
        // its position in the list.
        onPress: () => this.limitSheet.current?.present(limit, changed => this.replace(limit, [changed])),
        onRemove: () => this.replace(limit, []),
      }));
  }

  // What is seen -----------------------------------------------------------------------------------------------------------

  renderTerms() {
    const { rate, value, general } = this.state.draft;
    // True while the discount would take nothing off: no rate, no value, and no limit with terms
    // of its own. Limits count only when the discount isn't general. With both fields empty, one
    // item that has its own rate is enough to make this false.
    const isFree = rate === null && value === null && (general || !this.limits.some(hasTerms));
    // Either false or the text to show. Both fields get the same one, so filling in either clears
    // the demand on both.
    const required = isFree && texts.discount_terms_missing;
    return (
      <Pair>
        <AmountField {...this.bindValue('rate')} kind="rate" placeholder={texts.discount_rate} required={required} />
        <AmountField {...this.bindValue('value')} placeholder={texts.discount_value} required={required} />
      </Pair>
    );
  }

  renderLimits() {
    // Only items that go by quantity are counted, not categories. The hint concerns how several of
    // them relate, so it appears from the second one on.
    const counted = this.limits.filter(({ itemId, applyAll }) => itemId && !applyAll);
    return (
      <>
        <LinkedRecords
          title={texts.discount_items}
          records={this.rowsOf(DiscountDetailType.ITEM)}
          onPress={this.handleOnPressAddItem}
          empty={texts.discount_items_text}
          icon="tag-outline"
          testID="discount-detail-item"
        />
        {counted.length > 1 && (
          <View style={[this.theme.mh24, { marginTop: 12 }]}>
            <HintText text={texts.discount_each_apart} />
          </View>
        )}
        <LinkedRecords
          title={texts.discount_categories}
          records={this.rowsOf(DiscountDetailType.CATEGORY)}
          onPress={this.handleOnPressAddCategory}
          empty={texts.discount_categories_text}
          icon="shape-outline"
          testID="discount-detail-category"
        />
      </>
    );
  }

  /**
   * The limits are merely left out of view while the draft is general; this method doesn't empty
   * them. The two pickers and the limit sheet stand outside every condition, so their refs are set
   * whichever sections are showing.
   */
  fields() {
    const { draft } = this.state;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.discount_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          {this.renderTerms()}
        </Section>
        <Section title={texts.discount_given} fields>
          <SwitchTabComponent
            {...this.bindChoice('type')}
            leftOption={{ label: texts.discount_manually, icon: 'gesture-tap', value: DiscountType.MANUAL }}
            rightOption={{ label: texts.discount_automatic, icon: 'auto-fix', value: DiscountType.ASSIGN }}
            flush
          />
        </Section>
        <Section title={texts.discount_on} fields>
          <SwitchTabComponent
            {...this.bindChoice('general')}
            leftOption={{ label: texts.discount_general, icon: 'receipt-text-outline', value: true }}
            rightOption={{ label: texts.discount_custom, icon: 'tag-outline', value: false }}
            flush
          />
        </Section>
        {!draft.general && this.renderLimits()}
        <Section title={texts.discount_when}>
          <SwitchRowComponent
            {...this.bindSwitch('scheduled')}
            title={texts.validity_scheduled}
            subtitle={texts.discount_scheduled_text}
          />
        </Section>
        {draft.scheduled && (
          <ValidityFields
            validity={draft}
            hours={this.bindValue('dayStartHour')}
            start={this.bindValue('startedAt')}
            end={this.bindValue('endedAt')}
            onChange={changes => this.change(changes)}
            testID="discount-detail"
          />
        )}
        <CatalogItemSelectorComponent ref={this.items} title={texts.discount_items} />
        <ItemCategorySelectorComponent ref={this.categories} title={texts.discount_categories} />
        <DiscountDetailDetailView ref={this.limitSheet} />
      </>
    );
  }
}

export default withAppearance(DiscountDetailView);
