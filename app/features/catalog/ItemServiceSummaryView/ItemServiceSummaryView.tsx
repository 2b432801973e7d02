/*
 * Shows one item as a set of cards and offers the quick edits that do not need the full form:
 * price, category, picture, raffle quantity and whether it is offered. begin supplies the item
 * that came with the route, and fetch asks the server for it. Edits go through run, which needs an
 * owner and an item, passes the request to act and announces the item that comes back. change
 * builds on run for edits that storeItem saves. Handlers open the sheets through refs, and
 * renderData mounts those sheets beside the cards.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import type { Upload } from '@/api/core/forms';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { EventAction } from '@/foundation/EventManager';
import { getInitialsFromName } from '@/foundation/format/names';
import { type Owner, session } from '@/foundation/session';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { raffleRecords } from '@/foundation/texts/raffles/raffleRecords';
import { type Item, type ItemSerialized, ItemStatus, ItemType } from '@/models/catalog/Item';
import type { ItemAssignation } from '@/models/catalog/ItemAssignation';
import { ItemCategory, type ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { parseRaffleConfig } from '@/models/catalog/raffleRules';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { hasProfessionalLauncherPermission } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { withAssignation } from '../assignations';
import { managesCatalog, mayEditCatalog } from '../catalogAccess';
import { announceItem } from '../catalogChanges';
import ItemHead from '../ItemHead';
import { type ItemCard, itemCards } from '../itemCards';
import ItemCategorySelectorComponent from '../pickers/ItemCategorySelectorComponent';
import { storeItem } from '../storeItem';
import NumberSheet from './NumberSheet';

const texts = textsOf(inventoryRecords, itemRecords, raffleRecords);

interface Params {
  itemSerialized: ItemSerialized;
  itemCategorySerialized?: ItemCategorySerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction | null;
}

/** On wide screens the left column tells what the item is. */
const SIDE: ItemCard['id'][] = ['general', 'raffle', 'flags', 'allergens'];

/** All about one item, and what can be done with it. */
class ItemServiceSummaryView extends RecordSummary<Item, ScreenProps<Params>, { hasFreshCounts: boolean }> {
  /**
   * These three refs are null until renderData has mounted the sheets, which is why the handlers
   * call present with an optional chain.
   */
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  private picturePicker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private numberSheet = React.createRef<InstanceType<typeof NumberSheet>>();

  about() {
    return {
      name: 'ItemServiceSummaryView',
      title: getItemTypeAttributes(this.state?.data?.type).text,
      testID: 'item-service-summary',
      event: 'ITEM_CHANGED',
      key: 'item',
    } as const;
  }

  /**
   * Restores the item from its serialized copy in the route, or gives null when the route brought
   * none. fetch calls it as well, to learn which id to ask for.
   */
  protected override begin() {
    return this.props.route.params?.itemSerialized?.deserialize() ?? null;
  }
  /**
   * Stays false until the first fetch has succeeded. sections hands the whole state to itemCards,
   * so the cards can tell counts that came with the route from those just fetched.
   */
  protected override extra() {
    return { hasFreshCounts: false };
  }

  async fetch({ userId, businessId }: Owner) {
    const item = await ConnectionManager.getInstance(CatalogApi).retrieveItem(
      userId,
      businessId,
      this.begin()?.id ?? null,
    );
    // Comes after the await, so a request that fails does not mark the counts as fresh.
    this.setState({ hasFreshCounts: true });
    return item;
  }

  /**
   * A plain field and not state: setting it draws nothing by itself, and actions reads it whenever
   * it runs. Until the answer is there, the action that generates an image is left out.
   */
  private drawsPictures = false;

  override componentDidMount() {
    super.componentDidMount();
    ConnectionManager.getInstance(CatalogApi)
      .drawsPictures()
      .then(draws => {
        this.drawsPictures = draws;
      });
    this.listen('ITEM_ASSIGNATION_CHANGED', ({ itemAssignation }) => {
      const { data } = this.state;
      // An assignation that was changed elsewhere is worked into the item held here. Before there
      // is an item there is nothing to work it into, and the event is ignored.
      if (data) this.keep({ data: withAssignation(data, itemAssignation) });
    });
  }

  /**
   * The edit button, the picture and price in the head and the raffle card all ask this. The rows
   * of professionals follow a rule of their own in renderProfessionals.
   */
  protected override canAct() {
    return mayEditCatalog();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private get category() {
    const { data } = this.state;
    const given = this.props.route.params?.itemCategorySerialized?.deserialize();
    // The category embedded in the item counts only while its id agrees with itemCategoryId;
    // otherwise it may describe another category than the one the item is in. Next comes the one
    // from the route, and last a bare category that carries just the id, so callers can serialize
    // the result without a null check.
    const own = data?.itemCategory?.id === data?.itemCategoryId ? data?.itemCategory : null;
    return own ?? given ?? new ItemCategory().copyWith({ id: data?.itemCategoryId ?? null });
  }

  /**
   * Editing and duplicating both end here. The form gets serialized copies, not the objects that
   * this screen holds.
   */
  private edit(item: Item) {
    navigate(this.props.navigation, Screens.ITEM_SERVICE_DETAIL, {
      itemSerialized: item.getSerialized(),
      itemCategorySerialized: this.category.getSerialized(),
    });
  }
  handleOnPressEditService = () => this.edit(this.state.data!);

  /** Codes name one item only, and the terms of professionals belong to theirs. */
  private handleOnPressCopy = () => {
    const { data } = this.state;
    if (!data) return;
    const name = texts.formatString(texts.item_copy_name, data.name ?? '');
    // Besides the codes, this clears what belongs to the original's own past: its inventory lots,
    // the number of raffle entries generated and the date of creation.
    const own = { sku: null, barcode: null, inventoryLots: [], raffleEntriesGenerated: null, createdAt: null };
    // The null id goes in last together with the new name, so the form receives a record that no
    // longer points to the original. Nothing is sent to the server from here.
    this.edit(data.copyWith({ ...own, id: null, name }));
  };

  /**
   * Each request on this screen that changes the item passes through here. Without an owner or an
   * item it does nothing. Both are read once at the call, so the request works on the item as it
   * was then, even if the state changes while it runs. What ask resolves to is announced as the
   * updated item, so it must be a whole item and not a fragment.
   */
  private run(name: string, ask: (owner: Owner, item: Item) => Promise<Item>) {
    const owner = session().getOwner();
    const { data } = this.state;
    if (owner && data)
      this.act(
        `ItemServiceSummaryView/${name}`,
        () => ask(owner, data),
        item => announceItem(item, EventAction.UPDATE),
      );
  }

  /**
   * The sheet answers with a list, of which the first category is taken; its callback therefore
   * needs at least one entry.
   */
  private handleOnPressMoveCategory = () =>
    this.categories.current?.present(undefined, ([{ id }]) =>
      this.run('handleOnCategoryChanged', ({ userId, businessId }, item) =>
        ConnectionManager.getInstance(CatalogApi).updateItemCategory(userId, businessId, item.id, id),
      ),
    );

  private handleOnPickPicture = (file: Upload) =>
    this.run('handleOnPickPicture', ({ userId, businessId }, item) =>
      ConnectionManager.getInstance(CatalogApi).updateItemExtended(userId, businessId, item.id, file),
    );

  private handleOnPressGenerateImage = () =>
    this.run('handleOnPressGenerateImage', async ({ userId, businessId }, item) => {
      const client = ConnectionManager.getInstance(CatalogApi);
      const picture = await client.generateItemImage(userId, businessId, item.id);
      // The server answers with a picture here and not with an item, so the item is completed by
      // hand: run needs a whole one to announce.
      return item.copyWith({ resourceUrl: picture.getSecureUrl() });
    });

  private handleOnPressEditRaffleQuantity = () => {
    const { data } = this.state;
    const { initialQuantity = null } = parseRaffleConfig(data?.raffleConfig);
    // Entries that were already generated set the lower bound: with 40 of them the sheet receives
    // 40 as least, along with a message that names that number. Where the count is absent the
    // bound is 0.
    const least = data?.raffleEntriesGenerated ?? 0;
    const tooLow = texts.formatString(texts.raffle_quantity_low, least);
    // The config is parsed again from the item when the sheet answers, so its other keys come from
    // the item being saved and not from the moment the sheet was opened. An empty answer is stored
    // as 0.
    this.numberSheet.current?.present(
      { title: texts.raffle_initial, kind: 'count', value: initialQuantity, maxLength: 12, least, tooLow },
      quantity =>
        this.change('handleSaveRaffleQuantity', item => ({
          raffleConfig: { ...parseRaffleConfig(item.raffleConfig), initialQuantity: quantity ?? 0 },
        })),
    );
  };

  /**
   * Takes a function and not a ready set of values, so that a change can build on the item as it
   * is when the request is made. storeItem receives the changed item and the one before it.
   */
  private change(name: string, changes: (item: Item) => Partial<Item>) {
    this.run(name, (owner, item) => storeItem(owner, item.copyWith(changes(item)), item));
  }

  /** What changes most often takes two taps. */
  private handleOnPressPrice = () =>
    this.numberSheet.current?.present(
      { title: texts.item_product_price, value: this.state.data?.price ?? null, maxLength: 20 },
      price => this.change('handleOnChangePrice', () => ({ price })),
    );

  /** Everywhere at once, as when it has run out. Where it is sold otherwise stays as it is. */
  private handleOnPressOffer = (status: ItemStatus) => this.change('handleOnPressOffer', () => ({ status }));

  /**
   * Only the id of the person is passed along, next to the item itself. The assertion on data
   * holds because the rows that call this are drawn from a loaded item.
   */
  private handleOnPressEditAssignation = ({ userId }: ItemAssignation) =>
    navigate(this.props.navigation, Screens.ITEM_SERVICE_ASSIGNATION_DETAIL, {
      itemCategorySerialized: this.category.getSerialized(),
      itemSerialized: this.state.data!.getSerialized(),
      assignationUserId: userId,
      returnOnSave: true,
    });

  protected override actions({ status }: Item) {
    // INACTIVE alone counts as hidden, so an item with another status, or with none, gets the
    // action that hides it. Title, icon and the status to set all hang on this one value and must
    // flip together.
    const isHidden = status === ItemStatus.INACTIVE;
    return [
      {
        title: isHidden ? texts.item_offer : texts.item_hide,
        icon: isHidden ? 'eye-outline' : 'eye-off-outline',
        onPress: () => this.handleOnPressOffer(isHidden ? ItemStatus.ACTIVE : ItemStatus.INACTIVE),
      },
      { title: texts.item_duplicate, icon: 'content-copy', onPress: this.handleOnPressCopy },
      { title: texts.item_category_move, icon: 'folder-move-outline', onPress: this.handleOnPressMoveCategory },
      ...(this.drawsPictures
        ? [{ title: texts.item_generate_image, icon: 'image-plus', onPress: this.handleOnPressGenerateImage }]
        : []),
    ];
  }

  protected override buttons() {
    return (
      this.canAct() && (
        <IconButton
          icon="pencil-outline"
          label={texts.word_edit}
          accent
          onPress={this.handleOnPressEditService}
          testID="item-service-summary-edit-service"
        />
      )
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderCard({ id, title, facts }: ItemCard) {
    // The raffle card is the one that can be pressed as a whole, and only by those who may edit.
    // Otherwise this is false, which is turned into undefined below because onPress takes a
    // handler or nothing.
    const edits = id === 'raffle' && this.canAct() && this.handleOnPressEditRaffleQuantity;
    return (
      <Section title={title} onPress={edits || undefined} icon="pencil" testID={`item-service-summary-${id}`}>
        {id === 'coupon' ? this.renderCoupon() : facts.map(fact => <FactRow key={fact.label} {...fact} />)}
        {id === 'stock' && this.renderStockLinks()}
      </Section>
    );
  }

  /**
   * Meant for the card with the id coupon and relies on the item holding one. Without the catalog
   * permission the row still names the coupon but does not open it.
   */
  renderCoupon() {
    const coupon = this.state.data!.coupon!;
    const couponSerialized = coupon.getSerialized();
    const open = () => navigate(this.props.navigation, Screens.COUPON_SUMMARY, { couponSerialized });
    return (
      <OptionRowComponent
        icon="ticket-percent-outline"
        title={coupon.name ?? ''}
        subtitle={coupon.code ?? undefined}
        onPress={hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_CATALOG) ? open : undefined}
        testID="item-service-summary-coupon-open"
      />
    );
  }

  /** What has a recipe lies nowhere itself. */
  renderStockLinks() {
    const { id: itemId, name, stockRecipe } = this.state.data!;
    // The links open inventory screens, so they ask for the inventory permission and not for the
    // right to edit the catalog.
    if (stockRecipe || !hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_INVENTORY)) return null;
    const { navigation } = this.props;
    // Returned as an array, which is why both rows carry a key.
    return [
      <OptionRowComponent
        key="history"
        title={texts.inventory_history_link}
        onPress={() => navigate(navigation, Screens.ITEM_INVENTORY_MOVEMENTS, { itemId, name })}
        testID="item-service-summary-stock-history"
      />,
      <OptionRowComponent
        key="lots"
        title={texts.inventory_lot}
        onPress={() => navigate(navigation, Screens.INVENTORY_LOT_MANAGER, { itemId: itemId! })}
        testID="item-service-summary-lots"
      />,
    ];
  }

  renderProfessionals({ itemAssignations, allowedCustomization }: Item) {
    // A row takes its name and picture from the user, so assignations that came without one are
    // skipped. The empty notice goes by this filtered list: it also shows when there are
    // assignations but none has its user.
    const known = (itemAssignations ?? []).filter(({ user }) => user);
    // Needs both the right to manage the catalog and an item that allows customization; a null or
    // undefined flag counts as no. A row must also have an assignation with an id before it can be
    // pressed.
    const canEdit = managesCatalog() && allowedCustomization === true;
    return (
      <Section title={texts.item_service_assigned}>
        {known.map(assignation => {
          const name = assignation.user!.getFullName();
          return (
            <PersonRow
              key={assignation.userId}
              name={name}
              text={`${assignation.getAmount()} · ${assignation.getDuration()}`}
              picture={assignation.user!.getImage()}
              initials={getInitialsFromName(name)}
              onPress={canEdit && assignation.id ? () => this.handleOnPressEditAssignation(assignation) : undefined}
              testID={`item-service-summary-professional-${name}`}
            />
          );
        })}
        {!known.length && <EmptySectionComponent icon="account-outline" title={texts.item_service_assigned_empty} />}
      </Section>
    );
  }

  /**
   * The head comes first, then the cards in the order that itemCards gives them, then the
   * professionals if the item is a service. Entries with side set go to the left column on wide
   * screens; the professionals do not set it.
   */
  sections(item: Item) {
    return [
      {
        side: true,
        body: (
          <Section>
            <ItemHead
              item={item}
              onPressPicture={this.canAct() ? () => this.picturePicker.current?.present() : undefined}
              onPressPrice={this.canAct() ? this.handleOnPressPrice : undefined}
            />
          </Section>
        ),
      },
      ...itemCards(item, this.state).map(card => ({ side: SIDE.includes(card.id), body: this.renderCard(card) })),
      ...(item.type === ItemType.SERVICE ? [{ body: this.renderProfessionals(item) }] : []),
    ];
  }

  protected override equalColumns() {
    return true;
  }

  /**
   * The sheets sit beside the sections and not inside a card, so their refs work whichever cards
   * the item has.
   */
  override renderData(item: Item) {
    return (
      <>
        {super.renderData(item)}
        <ItemCategorySelectorComponent ref={this.categories} navigation={this.props.navigation} />
        <PickerSelectorComponent
          ref={this.picturePicker}
          title={texts.item_image}
          cropWidth={800}
          cropHeight={800}
          onPickerResolved={this.handleOnPickPicture}
          testID="item-service-summary-picture-picker"
        />
        <NumberSheet ref={this.numberSheet} />
      </>
    );
  }
}

export default withAppearance(ItemServiceSummaryView);
