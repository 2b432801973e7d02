/*
 * Shows shops and people around the customer and leads from them into an order. fetch finds the
 * place first and keeps it in the answer, so sections can sort near shops from farther ones by the
 * same place the cloud was asked with. A press on a shop, on a person or on a search result goes
 * through open, which asks leaveOthers before openShop. Allowing the location later loads the page
 * again.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { openShop } from '@/features/ordering/openShop';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { CustomerTab } from './CustomerTab';
import { findHere, type Here } from './here';
import { PeopleStrip } from './PeopleStrip';
import SearchExplorerComponent from './SearchExplorerComponent';
import { ShopStrip } from './ShopStrip';
import { findShopOf, isNear, leaveOthers } from './shop';

const texts = textsOf(finding);

/**
 * The answer follows the return type of the call, with the place added that it was asked for.
 */
type Found = Awaited<ReturnType<CustomerListsApi['retrieveExplore']>> & { here: Here | null };

/** Shops and people around, to order from them at once. */
class ExploreView extends CustomerTab<Found> {
  private search = React.createRef<InstanceType<typeof SearchExplorerComponent>>();
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();

  about() {
    return { name: 'ExploreView', title: texts.explore_title, testID: 'explore' };
  }

  async fetch() {
    // Has to be awaited before the question, which takes the coordinates. Without a place both go
    // out as undefined and the page still loads.
    const here = await findHere();
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    const api = ConnectionManager.getInstance(CustomerListsApi);
    return { ...(await api.retrieveExplore(me, here?.latitude, here?.longitude)), here };
  }

  /** Whoever says no sees the same shops in another order. */
  handleOnPermissionLoaded = async () => {
    // Loads again only if the permission was still lacking and has now been given. If it was there
    // before, fetch could use the place already, and a refusal changes nothing.
    const { current } = this.permission;
    if (current?.needPermission() && (await current.request())) this.loadData(true);
  };

  /**
   * A shop alone comes with null for the professional. A person first needs her shop, so her press
   * looks that up with findShopOf and arrives here with both.
   */
  private open = (business: Business | null, professional: User | null) =>
    leaveOthers(this, business, professional, () => openShop(this.props.navigation, business, professional));
  handleOnPressBusiness = (business: Business) => this.open(business, null);

  /** Somebody of a team is booked at her shop. */
  handleOnPressProfessional = (professional: User) =>
    this.act(
      'ExploreView/handleOnPressProfessionalWithBusiness',
      () => findShopOf(professional),
      business => this.open(business, professional),
    );

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override buttons() {
    // The button of the base class stays in front. It takes the number 1 in its testID, so this
    // one goes on with 2.
    return (
      <>
        {super.buttons()}
        <IconButton
          icon="magnify"
          label={texts.word_search}
          onPress={() => this.search.current?.present({})}
          testID="explore-control-2"
        />
      </>
    );
  }

  private shops(title: string, businesses: Business[], here: Here | null) {
    // An empty list gives no strip, so its title does not stand alone either.
    if (!businesses.length) return null;
    return (
      <ShopStrip {...{ title, businesses, here }} onPress={this.handleOnPressBusiness} testIDPrefix="explore-shop" />
    );
  }

  private people(users: User[]) {
    return (
      <PeopleStrip
        title={texts.explore_popular}
        users={users}
        onPress={this.handleOnPressProfessional}
        testIDPrefix="explore-person"
      />
    );
  }

  sections({ recentBusinesses, highlightedBusinesses, nearBusinesses, popularProfessionals, here }: Found) {
    // Near and recent shops decide whether the page counts as empty. If both are missing,
    // highlighted shops and popular people are not shown either.
    if (!nearBusinesses.length && !recentBusinesses.length)
      return [{ body: <InfoCardComponent icon="storefront-outline" title={texts.explore_empty} /> }];
    const near = nearBusinesses.filter(one => isNear(one, here));
    // Compares the objects themselves, which works because near was filtered from this same array.
    // Each shop of nearBusinesses so lands in exactly one of the two lists.
    const others = nearBusinesses.filter(one => !near.includes(one));
    // Built once and placed once: first if nothing is near, last otherwise. With shops A, B and C
    // of which only A is near, A opens the page and B and C close it; with none near, all three
    // open it and the end stays free.
    const farther = { body: this.shops(texts.explore_all, others, here) };
    return [
      near.length ? { body: this.shops(texts.explore_near, near, here) } : farther,
      { body: this.shops(texts.explore_recent, recentBusinesses, here) },
      { body: this.shops(texts.explore_highlighted, highlightedBusinesses, here) },
      { body: popularProfessionals.length > 0 && this.people(popularProfessionals) },
      ...(near.length ? [farther] : []),
    ];
  }

  /**
   * The permission and the search stand beside the page and not in its sections, so they stay
   * mounted while the sections change with the data.
   */
  override render() {
    return (
      <>
        {super.render()}
        <PermissionRequestComponent
          ref={this.permission}
          permission={Permissions.LOCATION}
          onPermissionLoaded={this.handleOnPermissionLoaded}
        />
        <SearchExplorerComponent
          ref={this.search}
          onPressBusiness={this.handleOnPressBusiness}
          onPressProfessional={this.handleOnPressProfessional}
        />
      </>
    );
  }
}

export default withAppearance(ExploreView);
