import { LayoutAnimation } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { BusinessUserSerialized } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { EditOrSaveButton } from '@/ui/controls/EditOrSaveButton';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { asPerformedBy } from './assignations';
import CatalogItemRow from './CatalogItemRow';
import CategoryAccordionComponent, { categorySelectionSummary } from './CategoryAccordionComponent';
import { mayEditCatalog } from './catalogAccess';
import { announceCatalog } from './catalogChanges';
import { toggled, toggledCategory } from './selection';

const texts = textsOf(itemRecords);

interface State {
  /** All services of the business; none before the first answer. */
  categories: ItemCategory[] | null;
  /** Ids of what she performs, or will once it is saved. */
  performed: ReadonlySet<number>;
  closed: ReadonlySet<number | null>;
  isEditing: boolean;
  refreshing: boolean;
}

/** The services that one member of the team performs. While they are edited all are listed, and the ticked ones are hers. */
class ItemProfessionalAssignationView extends ScreenComponent<
  ScreenProps<{ businessUserSerialized: BusinessUserSerialized }>,
  State
> {
  override state: State = {
    categories: null,
    performed: new Set(),
    closed: new Set(),
    isEditing: false,
    refreshing: false,
  };
  private member = this.props.route.params!.businessUserSerialized.deserialize();

  override componentDidMount() {
    this.loadData(false);
    this.listen('ITEM_ASSIGNATION_CHANGED', () => this.state.isEditing || this.loadData(false));
  }

  /** Whoever edits begins with what the server holds now: a list that is not whole would take services from her. */
  async loadData(isEditing: boolean) {
    const { userId } = this.member;
    await this.load(
      'ItemProfessionalAssignationView/loadData',
      () =>
        ConnectionManager.getInstance(CatalogApi).retrieveItemsCategories(
          null,
          session().getOwner()?.businessId ?? null,
          true,
        ),
      categories => {
        const services = categories.flatMap(({ items }) => items ?? []);
        const performed = services.filter(item => item.getItemAssignation(userId));
        this.setState({ categories, isEditing, performed: new Set(performed.map(({ id }) => id!)) });
      },
      { quiet: this.state.refreshing },
    );
    this.setState({ refreshing: false });
  }

  handleOnRefresh = () => this.setState({ refreshing: true }, () => this.loadData(false));

  // What people do -------------------------------------------------------------------------------------------------------

  /** A failure keeps the ticks, to be saved again. */
  handleOnPressEdit = (isEditing: boolean) => {
    if (isEditing) return this.loadData(true);
    const businessId = session().getOwner()?.businessId;
    this.act(
      'ItemProfessionalAssignationView/handleOnPressEdit',
      () =>
        ConnectionManager.getInstance(CatalogTemplatesApi).createItemsUserAssignationBatch(
          businessId,
          this.member.userId,
          [...this.state.performed],
        ),
      () => {
        announceCatalog();
        ApplicationManager.getInstance().invalidateProfessionalUsersCache();
        this.loadData(false);
      },
    );
  };

  handleToggleCategory = (id: number | null) => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    this.setState(({ closed }) => ({ closed: toggled(closed, id) }));
  };

  handleCategoryBulkPress = (category: ItemCategory) =>
    this.setState(({ performed }) => ({ performed: toggledCategory(performed, category) }));

  handleOnPressItem = (item: Item) => {
    const { id } = item;
    if (this.state.isEditing && id) this.setState(({ performed }) => ({ performed: toggled(performed, id) }));
    else
      navigate(this.props.navigation, Screens.ITEM_SERVICE_ASSIGNATION_SUMMARY, {
        itemSerialized: item.getSerialized(),
        assignationUserId: this.member.userId,
      });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private composeListData(categories: ItemCategory[]): Row[] {
    const { isEditing, performed, closed } = this.state;
    const isPerformed = ({ id }: Item) => performed.has(id ?? 0);
    return categories.flatMap(category => {
      const shown = (category.items ?? []).filter(item => isEditing || isPerformed(item));
      if (!shown.length) return [];
      const accordionExpanded = !closed.has(category.id);
      const head = new CategoryAccordionComponent({
        itemCategory: category.copyWith({ items: shown }),
        accordionExpanded,
        selectionSummary: categorySelectionSummary(category.items, isPerformed),
        onAccordionPress: () => this.handleToggleCategory(category.id),
        onCategoryPress: isEditing ? () => this.handleCategoryBulkPress(category) : undefined,
      });
      if (!accordionExpanded) return [head];
      const itemCategory = category.copyWith({ items: null });
      const rows = shown.map(
        item =>
          new CatalogItemRow({
            item: asPerformedBy(item, this.member.userId).copyWith({ itemCategory }),
            selected: isEditing ? isPerformed(item) : undefined,
            onPress: () => this.handleOnPressItem(item),
            style: { backgroundColor: this.colors.secondaryContent },
            testID: `item-professional-assignation-${item.name}`,
          }),
      );
      return [head, ...rows];
    });
  }

  renderEditButton = () => (
    <EditOrSaveButton
      isEditing={this.state.isEditing}
      onPress={this.handleOnPressEdit}
      disabled={!this.state.categories}
      testID="item-professional-assignation-edit"
    />
  );

  override render() {
    const { categories, isEditing, refreshing } = this.state;
    const rows = categories && this.composeListData(categories);
    return this.frame(
      {
        title: this.member.user?.getFullName() ?? '',
        back: true,
        rightButton: mayEditCatalog() ? this.renderEditButton : undefined,
        backTestID: 'item-professional-assignation-back',
      },
      rows &&
        (rows.length ? (
          <RowList
            rows={rows}
            onRefresh={isEditing ? undefined : this.handleOnRefresh}
            refreshing={refreshing}
            style={this.theme.flex_1}
            bodyStyle={this.theme.tablet_center}
          />
        ) : (
          <InfoCardComponent
            icon="account-multiple-check"
            title={isEditing ? texts.item_services_none : texts.item_performs_none}
            subtitle={!isEditing && mayEditCatalog() ? texts.item_performs_none_text : undefined}
          />
        )),
    );
  }
}

export default withAppearance(ItemProfessionalAssignationView);
