import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { deletion } from '@/foundation/texts/delete';
import { item as itemTexts } from '@/foundation/texts/items/item';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item, ItemSerialized } from '@/models/catalog/Item';
import type { ItemAssignation } from '@/models/catalog/ItemAssignation';
import type { ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { asPerformedBy, withAssignation } from './assignations';
import { mayEditCatalog } from './catalogAccess';
import { announceItem } from './catalogChanges';
import ItemHead from './ItemHead';
import UserAssignationSelectorComponent from './pickers/UserAssignationSelectorComponent';

const texts = textsOf(itemTexts, itemRecords, deletion);

interface Params {
  itemSerialized: ItemSerialized;
  itemCategorySerialized?: ItemCategorySerialized;
  /** At whose price it is shown; the signed-in person's own without it. */
  assignationUserId?: number | null;
}

const ownId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** Who performs one service, on which terms. */
class ItemServiceAssignationSummaryView extends RecordSummary<Item, ScreenProps<Params>> {
  private people = React.createRef<InstanceType<typeof UserAssignationSelectorComponent>>();

  about() {
    return {
      name: 'ItemServiceAssignationSummaryView',
      title: texts.item_service,
      testID: 'item-service-assignation-summary',
      event: 'ITEM_CHANGED',
      key: 'item',
    } as const;
  }

  protected override begin() {
    return this.props.route.params?.itemSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CatalogApi).retrieveItem(userId, businessId, this.begin()?.id ?? null);
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('ITEM_ASSIGNATION_CHANGED', ({ itemAssignation }) => {
      const { data } = this.state;
      if (data) this.keep({ data: withAssignation(data, itemAssignation) });
    });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private editTerms = ({ userId }: ItemAssignation) =>
    navigate(this.props.navigation, Screens.ITEM_SERVICE_ASSIGNATION_DETAIL, {
      itemSerialized: this.state.data!.getSerialized(),
      assignationUserId: userId,
    });

  private run(name: string, ask: (client: CatalogTemplatesApi, owner: Owner, item: Item) => Promise<Item>) {
    const owner = session().getOwner();
    const { data } = this.state;
    if (!owner || !data) return;
    this.act(
      `ItemServiceAssignationSummaryView/${name}`,
      () => ask(ConnectionManager.getInstance(CatalogTemplatesApi), owner, data),
      item => {
        ApplicationManager.getInstance().invalidateProfessionalUsersCache();
        announceItem(item, EventAction.UPDATE);
      },
    );
  }

  private handleOnPressAdd = () =>
    this.people.current?.present([], users => {
      if (!users.length) return;
      this.run('handleOnBatchAssignationComplete', async (client, { businessId }, item) => {
        const userIds = users.flatMap(({ id }) => id ?? []);
        const itemAssignations = await client.createItemsAssignationBatch(businessId, item.id, userIds);
        return item.copyWith({ itemAssignations });
      });
    });

  private handleOnPressDelete = (assignation: ItemAssignation) =>
    this.dialogComponent.current?.present({
      title: texts.delete_question,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.run('handleOnPressDelete', async (client, owner, item) => {
          await client.deleteItemAssignation(owner.businessId, assignation.id);
          return item.copyWith({
            itemAssignations: (item.itemAssignations ?? []).filter(({ id }) => id !== assignation.id),
          });
        }),
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPerson(assignation: ItemAssignation, allowedCustomization: boolean | null) {
    const name = assignation.user!.getFullName();
    const mayEdit = mayEditCatalog() || (assignation.userId === ownId() && allowedCustomization === true);
    return (
      <PersonRow
        key={assignation.userId}
        name={name}
        text={`${assignation.getAmount()} · ${assignation.getDuration()}`}
        picture={assignation.user!.getImage()}
        initials={assignation.user!.getInitials()}
        onPress={mayEdit ? () => this.editTerms(assignation) : undefined}
        testID={`item-service-assignation-summary-${name}`}
      >
        {mayEditCatalog() && (
          <IconButton
            icon="trash-can-outline"
            label={`${texts.word_remove}: ${name}`}
            onPress={() => this.handleOnPressDelete(assignation)}
            testID={`item-service-assignation-summary-remove-${name}`}
          />
        )}
      </PersonRow>
    );
  }

  sections(item: Item) {
    const known = (item.itemAssignations ?? []).filter(({ user }) => user);
    return [
      {
        side: true,
        body: (
          <Section>
            <ItemHead item={asPerformedBy(item, this.props.route.params?.assignationUserId ?? ownId())} />
          </Section>
        ),
      },
      {
        body: (
          <Section
            title={texts.item_service_assigned}
            onPress={mayEditCatalog() ? this.handleOnPressAdd : undefined}
            testID="item-service-assignation-summary-add"
          >
            {known.map(assignation => this.renderPerson(assignation, item.allowedCustomization))}
            {!known.length && (
              <EmptySectionComponent icon="account-outline" title={texts.item_service_assigned_empty} />
            )}
          </Section>
        ),
      },
    ];
  }

  override renderData(item: Item) {
    return (
      <>
        {super.renderData(item)}
        <UserAssignationSelectorComponent ref={this.people} />
      </>
    );
  }
}

export default withAppearance(ItemServiceAssignationSummaryView);
