/*
 * Adds, edits or deletes one reward of a loyalty programme. The route brings the reward in
 * serialized form, the fields change a draft of it, and save sends a tidied version to the server.
 * After that, announce dispatches the event on which the loyalty manager screen loads its data
 * again. A reward saved here is of the discount type and takes its discount from the selector
 * sheet.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import SearchDiscountSelectorComponent from '@/features/discounts/SearchDiscountSelectorComponent';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { type EventAction, EventManager } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { type LoyaltyReward, type LoyaltyRewardSerialized, LoyaltyRewardType } from '@/models/loyalty/LoyaltyReward';
import type { Currency } from '@/models/places/Currency';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(loyalty);

/** Something that points buy. */
class LoyaltyRewardDetailView extends RecordForm<
  LoyaltyReward,
  ScreenProps<{ loyaltyRewardSerialized: LoyaltyRewardSerialized }>
> {
  /**
   * Gives the press field a handle on the selector sheet, which is drawn beside the section and
   * opened by calling present. It is null until the sheet is mounted.
   */
  private discounts = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();

  about() {
    return {
      name: 'LoyaltyRewardDetailView',
      title: this.isNew ? texts.loyalty_rewards_add : texts.loyalty_rewards_edit,
      testID: 'loyalty-reward-detail',
    };
  }

  /**
   * The params are required: opening this screen without them throws. A new reward arrives the
   * same way as a saved one, with its loyaltyId already filled in by the manager screen.
   */
  begin() {
    return this.props.route.params!.loyaltyRewardSerialized.deserialize();
  }

  /**
   * The manager screen lets anybody open a reward by its row, so the permission has to be asked
   * for again here.
   */
  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Returns the text of what is wrong, or null when nothing is. The discount is chosen in a sheet
   * and not typed, so it is checked here, while name and points are marked as required on their
   * own fields.
   */
  protected override problem({ discount }: LoyaltyReward) {
    return discount ? null : texts.loyalty_rewards_discount_required;
  }

  save({ userId, businessId }: Owner, draft: LoyaltyReward) {
    const api = ConnectionManager.getInstance(LoyaltyApi);
    // Both ids come from the draft, as the form has no field for either.
    const { loyaltyId, id } = draft;
    // A description of blanks alone is trimmed to an empty string and then stored as null, while a
    // name of blanks becomes an empty string. The discountId is derived from the chosen discount,
    // so the two can't disagree.
    const reward = draft.copyWith({
      name: draft.name?.trim(),
      description: draft.description?.trim() || null,
      type: LoyaltyRewardType.DISCOUNT,
      discountId: draft.discount?.id ?? null,
    });
    // A new reward has no id to address yet, so creating passes the id of the programme alone.
    return this.isNew
      ? api.createLoyaltyReward(userId, businessId, loyaltyId, reward)
      : api.updateLoyaltyReward(userId, businessId, loyaltyId, id, reward);
  }

  protected override remove({ userId, businessId }: Owner, { loyaltyId, id }: LoyaltyReward) {
    return ConnectionManager.getInstance(LoyaltyApi).deleteLoyaltyReward(userId, businessId, loyaltyId, id);
  }

  /**
   * The programme's id is taken from the record the form was opened with, not from the reward
   * passed in. The cast to never switches off type checking for the payload, so a change to the
   * event's shape won't be caught by the compiler here.
   */
  protected override announce(reward: LoyaltyReward, action: EventAction) {
    EventManager.getInstance().dispatchEvent('LOYALTY_REWARD_CHANGED', {
      action,
      loyaltyId: this.record.loyaltyId!,
      loyaltyReward: reward as never,
    });
  }

  fields() {
    // Read from the draft, so the field shows a newly chosen discount before it is saved.
    const { discount } = this.state.draft;
    const currency = session().getCurrency();
    // The selector answers with a list, of which the first entry is taken. An empty answer sets
    // the discount to undefined, and problem then asks for one.
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.loyalty_rewards_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <TextInputComponent
            {...this.bind('description')}
            placeholder={texts.loyalty_rewards_description}
            maxLength={300}
          />
          <AmountField
            {...this.bindValue('pointsRequired')}
            kind="count"
            placeholder={texts.loyalty_rewards_points}
            required
          />
          <PressField
            text={discount ? describeDiscount(discount, currency) : ''}
            placeholder={texts.word_discount}
            onPress={() => this.discounts.current?.present([], ([chosen]) => this.change({ discount: chosen }))}
            testID="loyalty-reward-detail-discount"
          />
        </Section>
        <SearchDiscountSelectorComponent
          ref={this.discounts}
          currency={currency as Currency | null}
          navigation={this.props.navigation}
        />
      </>
    );
  }
}

export default withAppearance(LoyaltyRewardDetailView);
