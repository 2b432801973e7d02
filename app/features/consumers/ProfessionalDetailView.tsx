/*
 * Shows the profile of one professional with the services that can be booked, lets one or more be
 * chosen, and hands them to OrderManager before the screen for the time opens. Person, shop and
 * place are taken from OrderManager when the screen is made, so they must be set there beforehand.
 * An answer from loadData goes into the state, and buildRows turns the state into rows and works
 * out where each category starts. Those positions go to the CategoryScroll, which the list, the
 * chips and the scroll handler share.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import UserProfileComponent from '@/features/accounts/UserProfileComponent';
import { OrderManager } from '@/features/draft/OrderManager';
import { CategoryScroll, type CategoryStart } from '@/features/picker/CategoryScroll';
import ItemCategoryHeaderComponent from '@/features/picker/cells/ItemCategoryHeaderComponent';
import ItemCategoryHorizontalComponent from '@/features/picker/cells/ItemCategoryHorizontalComponent';
import ItemProfessionalComponent from '@/features/picker/cells/ItemProfessionalComponent';
import SubscriptionQRComponent from '@/features/subscriptions/SubscriptionQRComponent';
import { EventType } from '@/foundation/EventManager';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import { heightOfRow, type Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import { bookableServices } from './bookableServices';
import { type Memberships, membershipRows, readMemberships } from './memberships';
import ProfileBar from './ProfileBar';
import SharedMembershipSheet from './SharedMembershipSheet';

const texts = textsOf(finding);
const manager = () => OrderManager.getInstance();

interface State extends Memberships {
  /** None before the first answer. */
  itemCategories: ItemCategory[] | null;
  selectedItems: Item[];
  refreshing: boolean;
  showInHeader: boolean;
  showCategories: boolean;
}
/**
 * The part of the state that a load replaces. Chosen items and scroll flags are left out, so they
 * survive a reload.
 */
type Answer = Pick<State, 'itemCategories' | 'held' | 'plans'>;

/**
 * From this scroll offset on, the bar shows the name.
 */
const HEAD_GONE = 70;
/**
 * Used twice: as the height of the header in the list and as the start of the sum in buildRows. If
 * the two differed, the category positions would be off by the difference.
 */
const TOP_SPACE = 12;

/** Somebody to be booked: what she does, of which one or more are chosen before the hour. */
class ProfessionalDetailView extends ScreenComponent<ScreenProps, State> {
  override state: State = {
    itemCategories: null,
    selectedItems: [],
    held: [],
    plans: [],
    refreshing: false,
    showInHeader: false,
    showCategories: false,
  };
  /**
   * These three are read once, as the instance is made; a later change in OrderManager does not
   * reach an open screen.
   */
  private professionalUser = manager().getProfessionalUser();
  private business = manager().business;
  private place = manager().getServiceType();
  private scroll = new CategoryScroll();
  private code = React.createRef<InstanceType<typeof SubscriptionQRComponent>>();
  private shared = React.createRef<InstanceType<typeof SharedMembershipSheet>>();

  override componentDidMount() {
    // Without a person the screen goes back and neither listens nor loads. Until it is gone,
    // render can cope: itemCategories is still null, so buildRows returns before it touches the
    // user.
    if (!this.professionalUser) return this.props.navigation.goBack();
    this.listen(EventType.SUBSCRIPTION_SUBSCRIBER_CHANGED, () => this.loadData(true));
    this.loadData();
  }

  /**
   * Two questions pick one of four calls. In professional mode people and shops are named by id,
   * otherwise the public calls name them by code; with a shop the variant with ownership is used.
   * A client looking at somebody without a shop thus ends at retrieveItemsCategoriesPublic(code,
   * null, true).
   */
  private readCatalog() {
    const api = ConnectionManager.getInstance(CatalogApi);
    const { id, code } = this.professionalUser!;
    const { business } = this;
    if (ApplicationManager.getInstance().isApplicationModeProfessional())
      return business
        ? api.retrieveItemsCategoriesWithOwnership(id, business.id, true)
        : api.retrieveItemsCategories(id, null, true);
    return business
      ? api.retrieveItemsCategoriesWithOwnershipPublic(code, business.code, true)
      : api.retrieveItemsCategoriesPublic(code, null, true);
  }

  private async fetch(): Promise<Answer> {
    // Started before the catalog is awaited, so that the two requests run side by side. When a
    // shop is set, memberships are not asked for and both lists stay empty.
    const alone = this.business ? { held: [], plans: [] } : readMemberships(null, this.professionalUser);
    const categories = await this.readCatalog();
    return { itemCategories: bookableServices(categories, this.place), ...(await alone) };
  }

  /**
   * A quiet load is used for reloads of a page that already stands. The refreshing flag is cleared
   * after any load, which changes nothing if no pull had set it.
   */
  private async loadData(quiet = false) {
    const apply = (answer: Answer) => this.setState(answer);
    await this.load('ProfessionalDetailView/loadData', () => this.fetch(), apply, { quiet });
    this.setState({ refreshing: false });
  }

  handleOnRefresh = () => {
    this.setState({ refreshing: true });
    this.loadData(true);
  };

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressItem = (item: Item) =>
    this.setState(({ selectedItems }) => {
      // A press toggles. With A and B chosen, pressing B leaves one other, fewer than two, so the
      // result is A; pressing C leaves both, so C is added at the end. The updater form lets quick
      // presses build on each other.
      const others = selectedItems.filter(({ id }) => id !== item.id);
      return { selectedItems: others.length < selectedItems.length ? others : [...selectedItems, item] };
    });

  handleOnPressContinue = () => {
    const { selectedItems } = this.state;
    // With nothing chosen a dialog says so, and the draft and the screen stay as they are.
    if (!selectedItems.length) return this.dialogComponent.current?.present({ title: texts.item_service_required });
    // Has to come before navigating, so that the draft holds the services when the next screen
    // opens.
    manager().setItems(selectedItems);
    return navigate(this.props.navigation, Screens.SERVICE_WHEN);
  };

  handleOnScroll = (offset: number) => {
    const showInHeader = offset >= HEAD_GONE;
    const { starts } = this.scroll;
    // A single category needs no chips to jump between. The length is checked first, which also
    // keeps starts[0] from being read on an empty list.
    const showCategories = starts.length > 1 && offset >= starts[0].top;
    // Scrolling reports many offsets, so the state is set only when one of the flags flips;
    // otherwise the rows would be built again for each report.
    if (showInHeader !== this.state.showInHeader || showCategories !== this.state.showCategories)
      this.setState({ showInHeader, showCategories });
    // Told of each offset, whether or not a flag changed.
    this.scroll.follow(offset);
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private buildRows(): Row[] {
    // Runs with each render and does two jobs: it returns the rows and, as a side effect, renews
    // the category positions.
    const { itemCategories, selectedItems, held, plans } = this.state;
    // Null means no answer yet and gives an empty page; an empty array means that nothing can be
    // booked and gets its own message below.
    if (!itemCategories) return [];
    const style = this.theme.mh24;
    const rows: Row[] = [
      new UserProfileComponent({ user: this.professionalUser!, serviceType: this.place ?? undefined, style }),
      ...membershipRows(
        { held, plans },
        {
          // The sheets are looked up through their refs at the moment of the press, since they are
          // mounted further down in the same render.
          use: one => this.code.current?.present(one),
          enter: () => this.shared.current?.present(undefined, () => this.loadData(true)),
          navigation: this.props.navigation,
        },
        style,
      ),
    ];
    if (!itemCategories.length)
      rows.push(new EmptySectionComponent({ icon: 'calendar-blank-outline', title: texts.item_service_none, style }));
    // Sums what stands above the first category. If the rows so far measure 300, it starts at 12 +
    // 300 = 312; if its cells then take 200, the next one starts at 512. Any row put above the
    // categories must be pushed before this line to be counted.
    let top = TOP_SPACE + rows.reduce((sum, row) => sum + heightOfRow(row), 0);
    const starts: CategoryStart[] = [];
    for (const itemCategory of itemCategories) {
      // Noted before the height of its own cells is added, so that it marks the header of the
      // category and not its end.
      starts.push({ id: itemCategory.id, top });
      const cells = [
        new ItemCategoryHeaderComponent({ itemCategory, style }),
        ...(itemCategory.items ?? []).map(
          item =>
            new ItemProfessionalComponent({
              item,
              selected: selectedItems.some(({ id }) => id === item.id),
              onPress: this.handleOnPressItem,
              style,
              testIDPrefix: `professional-profile-item-${item.id}`,
            }),
        ),
      ];
      rows.push(...cells);
      top += cells.reduce((sum, row) => sum + heightOfRow(row), 0);
    }
    // Kept outside the state, so that storing the positions during a render does not cause another
    // one.
    this.scroll.starts = starts;
    return rows;
  }

  private renderCategories() {
    const { itemCategories, showCategories } = this.state;
    // The chips mount only once scrolling has reached the first category.
    if (!showCategories || !itemCategories) return null;
    return (
      <ItemCategoryHorizontalComponent
        ref={this.scroll.chips}
        itemCategories={itemCategories}
        onPressItemCategory={this.scroll.goTo}
        testID="professional-profile-categories"
      />
    );
  }

  override render() {
    const { selectedItems, refreshing, showInHeader } = this.state;
    const user = this.professionalUser;
    // Shown in the button: two chosen services add (2) to its title, none leaves the bare word.
    const { length } = selectedItems;
    return this.frame(
      null,
      <>
        <ProfileBar
          name={user?.getDisplayName() ?? ''}
          picture={user?.getDisplayImage() ?? null}
          initials={user?.getInitials() ?? ''}
          named={showInHeader}
          navigation={this.props.navigation}
          testID="professional-profile"
        />
        {this.renderCategories()}
        <RowList
          ref={this.scroll.list}
          rows={this.buildRows()}
          header={<View style={{ height: TOP_SPACE }} />}
          onScroll={this.handleOnScroll}
          onRefresh={this.handleOnRefresh}
          refreshing={refreshing}
          style={this.theme.flex_1}
          contentStyle={[this.theme.tablet_center, this.theme.pb24]}
        />
        <ActionBar
          main={{
            title: length ? `${texts.word_continue} (${length})` : texts.word_continue,
            onPress: this.handleOnPressContinue,
            testID: 'professional-profile-continue',
          }}
        />
        <SubscriptionQRComponent ref={this.code} navigation={this.props.navigation} />
        <SharedMembershipSheet ref={this.shared} />
      </>,
    );
  }
}

export default withAppearance(ProfessionalDetailView);
