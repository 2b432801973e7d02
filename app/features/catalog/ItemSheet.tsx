/*
 * Shows an item in a full-height sheet, first as the caller handed it over and then as the server
 * knows it. Opening clears the previous answer and starts a request; when that succeeds, `fresh`
 * takes the place of the given item and the content is drawn again. If it fails, the given item
 * simply stays. The cards come from `itemCards`, followed by the people assigned to the item.
 */
import { ScrollView } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { withAppearance } from '@/ui/base/BaseComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { mayEditCatalog } from './catalogAccess';
import ItemHead from './ItemHead';
import { itemCards } from './itemCards';

const texts = textsOf(itemRecords);

/** Answers a customer's question about an item without leaving the sale: what is in it, and who performs it. */
class ItemSheet extends SheetComponent<object, Item, { fresh: Item | null }> {
  override state = { fresh: null as Item | null };

  protected override opened(item: Item) {
    // Must come first: `content` prefers `fresh` to the given item, so a leftover answer would
    // show the previous item under the new one.
    this.setState({ fresh: null });
    this.loadData(item);
  }

  /** A till's catalog is brief. Without an answer it has to do. */
  private async loadData({ id, price }: Item) {
    const owner = session().getOwner();
    // An item without an id cannot be looked up, so the sheet stays with what it was given.
    if (!owner || !id) return;
    // Answers may arrive in another order than they were asked for. If a second item is opened
    // while the first is still loading, the late answer to the first must not replace it, hence
    // the check before the state is set.
    const isNewest = this.turn('item');
    try {
      const item = await ConnectionManager.getInstance(CatalogApi).retrieveItem(owner.userId, owner.businessId, id);
      // What it costs here may come from a menu.
      if (isNewest()) this.setState({ fresh: item.copyWith({ price }) });
    } catch (failure) {
      // The failure goes to the log and not to the screen: `fresh` stays null, and `content` keeps
      // showing the given item.
      error('ItemSheet/loadData', failure);
    }
  }

  protected override look(item: Item) {
    return { snapPoints: ['100%' as const], label: item.getName() ?? undefined, testID: 'item-sheet' };
  }

  protected override content(given: Item) {
    const item = this.state.fresh ?? given;
    // Customers look over the counter: what it costs to make is for those who set its price.
    const cards = itemCards(item, { hasFreshCounts: !!this.state.fresh }).filter(
      ({ id }) => id !== 'cost' || mayEditCatalog(),
    );
    // Assignments without a user are dropped here, which is what allows `one.user!` further down.
    // The heading depends on the filtered list, so it does not stand over nothing when no
    // assignment has a user.
    const performers = (item.itemAssignations ?? []).filter(({ user }) => user);
    return (
      <>
        <HeaderComponent
          title={getItemTypeAttributes(item.type).text}
          close
          onPressClose={this.dismiss}
          backTestID="item-sheet-close"
        />
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          <Section>
            <ItemHead item={item} />
          </Section>
          {cards.map(({ id, title, facts }) => (
            <Section key={id} title={title}>
              {facts.map(fact => (
                <FactRow key={fact.label} {...fact} />
              ))}
            </Section>
          ))}
          {performers.length > 0 && (
            <Section title={texts.item_service_assigned}>
              {performers.map(one => (
                <FactRow
                  key={one.userId}
                  label={one.user!.getFullName()}
                  value={`${one.getAmount()} · ${one.getDuration()}`}
                />
              ))}
            </Section>
          )}
        </ScrollView>
      </>
    );
  }
}

export default withAppearance(ItemSheet);
