/*
 * Edits one plan in a draft that gathers everything before a single create or update call. The
 * plan from the route becomes the draft in begin(), the fields and the three pickers alter it
 * through change(), and save() turns it into a request with the tax and tag ids beside it. Items
 * and specials are edited on screens of their own, which hand the result back through callbacks
 * that know its position in the list. announce() and leave() then decide what the lists are told
 * and which screen follows.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import LinkedRecords from '@/features/catalog/LinkedRecords';
import ItemTagSelectorComponent from '@/features/catalog/pickers/ItemTagSelectorComponent';
import ItemTaxSelectorComponent from '@/features/catalog/pickers/ItemTaxSelectorComponent';
import { describeCharge } from '@/features/taxes/describeTax';
import { getPrettySubscriptionFrequency } from '@/foundation/captions/subscriptionAttributes';
import { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { plan as planTexts } from '@/foundation/texts/plan';
import { tax } from '@/foundation/texts/tax';
import type { Item } from '@/models/catalog/Item';
import {
  Subscription,
  SubscriptionFrequency,
  SubscriptionItem,
  type SubscriptionSerialized,
  type SubscriptionSpecial,
  SubscriptionTagAssignation,
  SubscriptionTax,
  SubscriptionType,
} from '@/models/subscriptions/Subscription';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import BenefitPicker from './BenefitPicker';
import { describeLimits, describeSpecial, describeTerms } from './benefits';

const texts = textsOf(itemRecords, planTexts, tax);

interface Params {
  /** One without an id is new. */
  subscriptionSerialized: SubscriptionSerialized;
}

/**
 * Swaps the entry at a position for the ones given, or drops it when none is given. With [a, b, c]
 * and position 1, passing x gives [a, x, c] and passing nothing gives [a, c]. A null list counts
 * as empty. toSpliced() returns a new array, so the list in the draft is never changed in place.
 */
const replaced = <T,>(list: readonly T[] | null, at: number, ...by: T[]): T[] => (list ?? []).toSpliced(at, 1, ...by);

/** A membership that is sold, new or saved. Nothing reaches the server before the whole of it is saved. */
class SubscriptionDetailView extends RecordForm<Subscription, ScreenProps<Params>> {
  /**
   * The pickers are mounted by render() and opened through these refs. The handlers use ?. on
   * them, so a press while a picker is not mounted does nothing.
   */
  private items = React.createRef<InstanceType<typeof BenefitPicker>>();
  private taxes = React.createRef<InstanceType<typeof ItemTaxSelectorComponent>>();
  private tags = React.createRef<InstanceType<typeof ItemTagSelectorComponent>>();

  /**
   * The event and the key are the same as in SubscriptionManageView, the list that shows these
   * plans, so the two have to be changed together.
   */
  about() {
    return {
      name: 'SubscriptionDetailView',
      title: this.isNew ? texts.plan_new : texts.plan_edit,
      testID: 'subscription-detail',
      event: 'SUBSCRIPTION_CHANGED',
      key: 'subscription',
    } as const;
  }

  /**
   * Fills in only what the plan leaves open. ?? replaces null and undefined but not false, so a
   * plan saved with vehicleRequired false keeps it, even in a business whose category requires
   * vehicles.
   */
  begin() {
    const plan = this.props.route.params?.subscriptionSerialized?.deserialize() ?? new Subscription();
    // Comparing with true makes a missing category count as false rather than undefined.
    const isForVehicles = ApplicationManager.getInstance().getBusinessCategory()?.vehicleRequired === true;
    return plan.copyWith({
      frequency: plan.frequency ?? SubscriptionFrequency.MONTHLY,
      vehicleRequired: plan.vehicleRequired ?? isForVehicles,
    });
  }

  /**
   * The same permission decides in SubscriptionManageView whether a plan can be added.
   */
  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }
  /**
   * Items, specials, taxes and tags are held in the draft alone until save() runs, so leaving
   * early would lose all of them at once.
   */
  protected override askBeforeLeaving() {
    return true;
  }

  save({ userId, businessId }: Owner, draft: Subscription) {
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    // Settles what the form may leave blank: the name loses its outer spaces, and empty trial days
    // and limits become 0, which PlanBenefits does not show as a limit. Comparing allowedTaxes
    // with true turns null into false. The reference and the type are set here whatever the draft
    // holds.
    const plan = draft.copyWith({
      name: draft.name?.trim(),
      reference: null,
      type: SubscriptionType.USER,
      trialDays: draft.trialDays ?? 0,
      maxUse: draft.maxUse ?? 0,
      maxDailyUse: draft.maxDailyUse ?? 0,
      allowedTaxes: draft.allowedTaxes === true,
    });
    // Links without an id drop out, because flatMap() flattens the empty array away: ids 4, null
    // and 7 are sent as 4 and 7. The tags below work the same way.
    const taxIds = (draft.subscriptionTaxes ?? []).flatMap(({ taxId }) => taxId ?? []);
    const tagIds = (draft.subscriptionTagAssignations ?? []).flatMap(({ tagId }) => tagId ?? []);
    // The ids travel as arguments of their own beside the plan. The id of an update comes from the
    // draft, as a new plan has none yet.
    return this.isNew
      ? api.createSubscription(userId, businessId, plan, taxIds, tagIds)
      : api.updateSubscription(userId, businessId, draft.id, plan, taxIds, tagIds);
  }

  protected override remove({ userId, businessId }: Owner, { id }: Subscription) {
    return ConnectionManager.getInstance(SubscriptionsApi).deleteSubscription(userId, businessId, id);
  }
  protected override removeQuestion() {
    return texts.plan_delete_question;
  }

  /** Lists take in a new one as a changed one. With the first one the business has members to look for. */
  protected override announce(plan: Subscription, action: EventAction) {
    const app = ApplicationManager.getInstance();
    // The reload runs on its own, and a failure is only logged, so it cannot hold up the
    // announcement or make a finished save look failed.
    if (!app.hasManagementMemberships())
      app.loadUser().catch(failure => error('SubscriptionDetailView/loadUser', failure));
    // A deletion keeps its action, and everything else goes out as an update.
    super.announce(plan, action === EventAction.DELETE ? action : EventAction.UPDATE);
  }

  protected override leave(plan: Subscription, action: EventAction) {
    const { navigation } = this.props;
    // After a deletion there is no plan left for a summary to show, so the way leads to the list
    // of plans. Otherwise the summary receives the plan passed in here, not the draft.
    if (action === EventAction.DELETE) navigate(navigation, Screens.SUBSCRIPTION_MANAGEMENT, {});
    else leaveFor(navigation, Screens.SUBSCRIPTION_SUMMARY, { subscriptionSerialized: plan.getSerialized(), action });
  }

  // What it gives --------------------------------------------------------------------------------------------------------

  handleOnItemSelected = (item: Item) =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_ITEM_DETAIL, {
      subscriptionItemSerialized: new SubscriptionItem().copyWith({ itemId: item.id, item, rate: 1 }).getSerialized(),
      // Reads the draft when the callback runs, not when the screen was opened, so the part is
      // added to the list as it is by then. The item starts with a rate of 1, which already meets
      // the demand of SubscriptionItemDetailView for a rate or an amount. No onDelete is passed,
      // and PartForm takes that for a new part.
      onComplete: added => this.change({ items: [...(this.state.draft.items ?? []), added] }),
    });

  /**
   * The position is fixed at the press and used when the part screen hands back its result, so the
   * order of the items must not change in between. Passing onDelete is what makes PartForm treat
   * the item as an existing one.
   */
  handleOnPressEditItem = (item: SubscriptionItem, at: number) =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_ITEM_DETAIL, {
      subscriptionItemSerialized: item.getSerialized(),
      onComplete: edited => this.change({ items: replaced(this.state.draft.items, at, edited) }),
      // PartForm calls either this or onComplete, not both, and goes back before it does, so the
      // change lands while this form is in front again.
      onDelete: () => this.removeItem(at),
    });
  /**
   * Passes no replacement to replaced(), which makes it a removal. The button in the row and the
   * part screen both end up here.
   */
  private removeItem = (at: number) => this.change({ items: replaced(this.state.draft.items, at) });

  /**
   * Opened without a special and without onDelete, since there is nothing to edit or remove yet.
   */
  handleOnPressAddSpecial = () =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_SPECIAL_DETAIL, {
      onComplete: added => this.change({ specials: [...(this.state.draft.specials ?? []), added] }),
    });

  /**
   * Works as for the items: the position is kept from the press, and the list is read from the
   * draft when the answer comes.
   */
  handleOnPressEditSpecial = (special: SubscriptionSpecial, at: number) =>
    navigate(this.props.navigation, Screens.SUBSCRIPTION_SPECIAL_DETAIL, {
      subscriptionSpecialSerialized: special.getSerialized(),
      onComplete: edited => this.change({ specials: replaced(this.state.draft.specials, at, edited) }),
      onDelete: () => this.removeSpecial(at),
    });
  private removeSpecial = (at: number) => this.change({ specials: replaced(this.state.draft.specials, at) });

  handleOnPressAddTax = () => {
    // The picker deals in tax settings, the draft in links to them. A link whose setting is not
    // loaded cannot be shown as chosen and is left out.
    const chosen = (this.state.draft.subscriptionTaxes ?? []).flatMap(({ taxSetting }) => taxSetting ?? []);
    // The answer replaces the whole list rather than adding to it, so a tax that was unticked
    // disappears. Each link carries the id for save() and the setting for the name and charge
    // shown in the row.
    this.taxes.current?.present(chosen, taxes =>
      this.change({
        subscriptionTaxes: taxes.map(taxSetting =>
          new SubscriptionTax().copyWith({ taxId: taxSetting.id, taxSetting }),
        ),
      }),
    );
  };

  handleOnPressAddTag = () => {
    // The same exchange as for taxes: links are unpacked to tags for the picker, and its answer is
    // wrapped into new links that replace the old ones.
    const chosen = (this.state.draft.subscriptionTagAssignations ?? []).flatMap(({ tag }) => tag ?? []);
    this.tags.current?.present(chosen, tags =>
      this.change({
        subscriptionTagAssignations: tags.map(tag => new SubscriptionTagAssignation().copyWith({ tagId: tag.id, tag })),
      }),
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderBenefits() {
    // Both lists use the position as key and pass it to the handlers, because an entry that is not
    // saved yet may have no id. The name takes a second line only when there is something to
    // describe: filter() drops an empty text, so no blank line remains.
    const { items, specials } = this.state.draft;
    const currency = this.currency;
    return (
      <>
        <LinkedRecords
          title={texts.plan_benefits}
          records={(items ?? []).map((item, at) => ({
            key: at,
            name: [item.item?.name, describeLimits(item, items ?? [])].filter(Boolean).join('\n'),
            value: describeTerms(item, currency),
            onPress: () => this.handleOnPressEditItem(item, at),
            onRemove: () => this.removeItem(at),
          }))}
          onPress={() => this.items.current?.present(undefined, ([item]) => this.handleOnItemSelected(item))}
          empty={texts.plan_benefits_empty}
          icon="gift-outline"
          testID="subscription-detail-item"
        />
        <LinkedRecords
          title={texts.plan_specials}
          records={(specials ?? []).map((special, at) => ({
            key: at,
            name: [special.name, describeSpecial(special)].filter(Boolean).join('\n'),
            value: describeTerms(special, currency),
            onPress: () => this.handleOnPressEditSpecial(special, at),
            onRemove: () => this.removeSpecial(at),
          }))}
          onPress={this.handleOnPressAddSpecial}
          empty={texts.plan_specials_empty}
          icon="sale-outline"
          testID="subscription-detail-special"
        />
      </>
    );
  }

  renderListSubscriptionTax() {
    const { allowedTaxes, subscriptionTaxes } = this.state.draft;
    const taxed = <SwitchRowComponent {...this.bindSwitch('allowedTaxes')} title={texts.plan_taxed} />;
    // With the switch off only the switch itself is shown. The links stay in the draft, so the
    // chosen taxes are there again when it is turned back on.
    if (!allowedTaxes) return <Section title={texts.tax_management_title}>{taxed}</Section>;
    return (
      <LinkedRecords
        title={texts.tax_management_title}
        records={(subscriptionTaxes ?? []).map((link, at) => ({
          key: link.taxId ?? at,
          name: link.taxSetting?.name ?? '',
          value: link.taxSetting ? describeCharge(link.taxSetting) : undefined,
          // Removes from the list that this render drew, which is the one the position belongs to.
          onRemove: () => this.change({ subscriptionTaxes: replaced(subscriptionTaxes, at) }),
        }))}
        onPress={this.handleOnPressAddTax}
        empty={texts.plan_taxes_empty}
        icon="percent-outline"
        testID="subscription-detail-tax"
      >
        {taxed}
      </LinkedRecords>
    );
  }

  renderListTags() {
    const { subscriptionTagAssignations: tags } = this.state.draft;
    return (
      <LinkedRecords
        title={texts.item_tag_title}
        records={(tags ?? []).map((link, at) => ({
          key: link.tagId ?? at,
          name: link.tag?.name ?? '',
          onRemove: () => this.change({ subscriptionTagAssignations: replaced(tags, at) }),
        }))}
        onPress={this.handleOnPressAddTag}
        empty={texts.item_tag_select}
        icon="tag-outline"
        testID="subscription-detail-tag"
      />
    );
  }

  /**
   * A plan keeps the currency it was saved in, and only one without a currency takes that of the
   * session. Prices, items and specials are all shown in it.
   */
  private get currency() {
    return this.record.currency ?? session().getCurrency();
  }

  fields() {
    // These two decide what appears: the field for groupPrice follows the vehicleRequired switch
    // as soon as it is flipped, and the row about payers is left out when their number is 0 or
    // missing.
    const { vehicleRequired, payers } = this.state.draft;
    const options = Object.values(SubscriptionFrequency).map(value => ({
      value,
      title: getPrettySubscriptionFrequency(value),
    }));
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.plan_name} required autoFocus={this.isNew} />
          <TextInputComponent {...this.bind('description')} placeholder={texts.plan_description} multiline />
          <Pair>
            <AmountField
              {...this.bindValue('price')}
              currency={this.currency}
              placeholder={texts.plan_price}
              required
            />
            <ChoiceField
              {...this.bindValue('frequency')}
              options={options}
              placeholder={texts.plan_frequency}
              required
            />
          </Pair>
          <AmountField {...this.bindValue('trialDays')} kind="count" placeholder={texts.plan_trial} />
        </Section>
        <Section>
          {!!payers && (
            <OptionRowComponent
              icon="account-multiple-outline"
              title={texts.formatString(texts.plan_payers, payers)}
              subtitle={texts.plan_payers_text}
              testID="subscription-detail-payers"
            />
          )}
          <SwitchRowComponent
            {...this.bindSwitch('vehicleRequired')}
            title={texts.plan_vehicle}
            subtitle={texts.plan_vehicle_text}
          />
        </Section>
        {vehicleRequired && (
          <Section fields>
            <AmountField
              {...this.bindValue('groupPrice')}
              currency={this.currency}
              placeholder={texts.plan_price_vehicle}
            />
          </Section>
        )}
        {this.renderBenefits()}
        <Section title={texts.plan_limits} fields>
          <Pair>
            <AmountField {...this.bindValue('maxUse')} kind="count" placeholder={texts.plan_max_use} />
            <AmountField {...this.bindValue('maxDailyUse')} kind="count" placeholder={texts.plan_max_daily_use} />
          </Pair>
        </Section>
        {this.renderListSubscriptionTax()}
        {this.renderListTags()}
      </>
    );
  }

  /**
   * The pickers stand beside the form, not inside its fields, so they stay mounted and their refs
   * stay filled however the fields change.
   */
  override render() {
    return (
      <>
        {super.render()}
        <BenefitPicker ref={this.items} />
        <ItemTaxSelectorComponent ref={this.taxes} />
        <ItemTagSelectorComponent ref={this.tags} />
      </>
    );
  }
}

export default withAppearance(SubscriptionDetailView);
