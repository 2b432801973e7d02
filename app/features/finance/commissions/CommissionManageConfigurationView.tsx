/*
 * Lists the commission rules of one member and leads to the form for changing or adding one.
 * Adding first asks for the kind of rule, then, where needed, for the item or category, and opens
 * the form with an unsaved rule that carries the choice. The member lives in the route params,
 * which are renewed when that member changes elsewhere. A notice stands above the rules while the
 * member's commission is off.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import CatalogItemSelectorComponent from '@/features/catalog/pickers/CatalogItemSelectorComponent';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { commission } from '@/foundation/texts/commission';
import { textsOf } from '@/foundation/texts/Localization';
import type { BusinessUserSerialized } from '@/models/team/BusinessUser';
import { Commission } from '@/models/team/Commission';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountRow from '@/ui/lists/AmountRow';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { describeShare, describeTarget } from './describeRule';

const texts = textsOf(commission);

/** By which rules one member earns: for everything, for a category or for an item. */
class CommissionManageConfigurationView extends RecordList<
  Commission,
  ScreenProps<{ businessUserSerialized: BusinessUserSerialized }>
> {
  /**
   * The three refs point to sheets that renderBoard mounts. Before that, the optional calls on
   * them do nothing.
   */
  private kinds = React.createRef<InstanceType<typeof ActionSheet>>();
  private items = React.createRef<InstanceType<typeof CatalogItemSelectorComponent>>();
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();

  about() {
    return {
      name: 'CommissionManageConfigurationView',
      title: texts.commission_configuration,
      testID: 'commission-configuration',
      empty: texts.commission_empty_title,
      emptyText: texts.commission_empty_text,
      icon: 'transfer',
      add: texts.commission_add,
      event: 'BUSINESS_COMMISSION_CHANGED',
    } as const;
  }

  /**
   * Read from the route each time, so the params are the one place that holds the member. Changing
   * the object returned here does not update the screen; setParams does.
   */
  private get member() {
    return this.props.route.params!.businessUserSerialized.deserialize();
  }

  override componentDidMount() {
    super.componentDidMount();
    // After the switch has been turned on in the member screen, the new params bring the changed
    // member here and the header drops its notice. Changes to other members are passed over.
    this.listen(EventType.BUSINESS_USER_CHANGED, changed => {
      if (changed?.id === this.member.id)
        this.props.navigation.setParams({ businessUserSerialized: changed!.getSerialized() });
    });
  }

  fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(TeamApi).retrieveBusinessCommissions(businessId, this.member.id);
  }
  protected override changed() {
    this.pages.load('refresh');
  }

  row(rule: Commission) {
    return new AmountRow({
      id: rule.id,
      icon: rule.isApplicableToAll() ? 'all-inclusive' : rule.isApplicableToItem() ? 'tag-outline' : 'shape-outline',
      name: describeTarget(rule),
      text: describeShare(rule),
      onPress: () => this.press(rule),
      testID: 'commission-configuration-rule',
    });
  }

  open(rule: Commission | null) {
    // An existing rule goes straight to the form. Null stands for a new one, whose kind has to be
    // chosen first.
    if (rule) return this.openRule(rule);
    this.kinds.current?.present({
      actions: [
        { title: texts.commission_general, icon: 'all-inclusive', onPress: this.addGeneral },
        { title: texts.commission_category, icon: 'shape-outline', onPress: this.addCategory },
        { title: texts.commission_item, icon: 'tag-outline', onPress: this.addItem },
      ],
    });
  }

  /** There is the switch without which no rule counts. */
  private openMember = () =>
    void navigate(this.props.navigation, Screens.BUSINESS_MEMBER_DETAIL, {
      businessUserSerialized: this.member.getSerialized(),
    });

  /**
   * Serves saved and new rules alike. The member has to have an id, since the form saves the rule
   * under it.
   */
  private openRule(rule: Commission) {
    navigate(this.props.navigation, Screens.COMMISSION_MANAGE_CONFIGURATION_DETAIL, {
      businessUserId: this.member.id!,
      commissionSerialized: rule.getSerialized(),
    });
  }

  /**
   * With neither item nor category set, the rule applies to everything.
   */
  private addGeneral = () => this.openRule(new Commission());
  private addItem = () =>
    this.items.current?.present([], ([item]) => {
      // Closing the picker without a choice opens nothing. Both the id and the item go along, as
      // the form describes the target before the rule has been saved.
      if (item) this.openRule(new Commission().copyWith({ itemId: item.id, item }));
    });
  /**
   * Works like addItem, with the category and its id in place of the item.
   */
  private addCategory = () =>
    this.categories.current?.present([], ([itemCategory]) => {
      if (itemCategory) this.openRule(new Commission().copyWith({ itemCategoryId: itemCategory.id, itemCategory }));
    });

  protected override header() {
    // A commission that is missing or null counts as off, just as in the list of members. The
    // rules stay listed and can still be edited below the notice.
    if (this.member.commission === true) return null;
    return (
      <NoticeStrip
        icon="information-outline"
        text={texts.commission_off_text}
        onPress={this.openMember}
        testID="commission-configuration-off"
      />
    );
  }

  /**
   * The sheets are drawn beside the list and not within it, so they are there to be presented even
   * when no rule exists yet.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.kinds} testID="commission-configuration-kind" />
        <CatalogItemSelectorComponent ref={this.items} title={texts.commission_item} single />
        <ItemCategorySelectorComponent ref={this.categories} title={texts.commission_category} />
      </>
    );
  }
}

export default withAppearance(CommissionManageConfigurationView);
