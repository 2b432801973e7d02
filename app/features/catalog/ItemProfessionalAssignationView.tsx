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
import { asPerformedBy } from './assignations';
import CatalogItemRow from './CatalogItemRow';
import { mayEditCatalog } from './catalogAccess';
import { announceCatalog } from './catalogChanges';
import { ItemAssignations } from './ItemAssignations';

const texts = textsOf(itemRecords);
const businessId = () => session().getOwner()?.businessId ?? null;

/** The services that one member of the team performs. */
class ItemProfessionalAssignationView extends ItemAssignations<{ businessUserSerialized: BusinessUserSerialized }> {
  private member = this.props.route.params!.businessUserSerialized.deserialize();

  about() {
    const isEditing = this.state.isEditing;
    return {
      name: 'ItemProfessionalAssignationView',
      title: this.member.user?.getFullName() ?? '',
      testID: 'item-professional-assignation',
      icon: 'account-multiple-check',
      empty: {
        title: isEditing ? texts.item_services_none : texts.item_performs_none,
        subtitle: !isEditing && mayEditCatalog() ? texts.item_performs_none_text : undefined,
      },
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('ITEM_ASSIGNATION_CHANGED', () => this.state.isEditing || this.loadData(false));
  }

  protected async read() {
    return {
      categories: await ConnectionManager.getInstance(CatalogApi).retrieveItemsCategories(null, businessId(), true),
    };
  }

  protected isAssigned(item: Item) {
    return !!item.getItemAssignation(this.member.userId);
  }

  protected override canEdit() {
    return mayEditCatalog();
  }

  protected save(items: number[]) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    return client.createItemsUserAssignationBatch(businessId(), this.member.userId, items);
  }

  protected announce() {
    announceCatalog();
    ApplicationManager.getInstance().invalidateProfessionalUsersCache();
  }

  protected override open(item: Item) {
    navigate(this.props.navigation, Screens.ITEM_SERVICE_ASSIGNATION_SUMMARY, {
      itemSerialized: item.getSerialized(),
      assignationUserId: this.member.userId,
    });
  }

  protected row(item: Item, category: ItemCategory, selected?: boolean) {
    const itemCategory = category.copyWith({ items: null });
    return new CatalogItemRow({
      item: asPerformedBy(item, this.member.userId).copyWith({ itemCategory }),
      selected,
      onPress: () => this.press(item),
      style: { backgroundColor: this.colors.secondaryContent },
      testID: `item-professional-assignation-${item.name}`,
    });
  }
}

export default withAppearance(ItemProfessionalAssignationView);
