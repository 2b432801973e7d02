/*
 * Searches for shops and people in a sheet of full height, by words, category and kind of place.
 * Opening it resets the question and loads categories and recents. A change of words or filter
 * first goes into the state and then to requestSearch, which takes a turn so that late answers can
 * be dropped. Whether found is null decides what the list shows: recents or results. Choosing
 * somebody goes through visit, which remembers the visit, closes the sheet and then calls the
 * handler of the owner.
 */
import { View } from 'react-native';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import BusinessSearchComponent from '@/features/onboarding/join/BusinessSearchComponent';
import { error } from '@/foundation/logs/errors';
import { finding } from '@/foundation/texts/consumers/finding';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { SearchRecent } from '@/models/accounts/SearchRecent';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { ServiceType } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import ListTools from '@/ui/lists/ListTools';
import PersonRow from '@/ui/lists/PersonRow';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { findHere, type Here } from './here';
import LastVisits from './LastVisits';
import LinkHeaderComponent from './LinkHeaderComponent';
import SearchRecentComponent from './SearchRecentComponent';

const texts = textsOf(finding);
/**
 * Joins both APIs in one object, so searching and the recents are reached through the same call.
 */
const api = () => ConnectionManager.getInstance(BusinessApi, CustomerListsApi);
const application = () => ApplicationManager.getInstance();
const me = () => application().getUser()?.id ?? null;

interface SearchProps {
  onPressProfessional: (professional: User) => void;
  onPressBusiness: (business: Business) => void;
}

/** What the search begins with. */
interface SearchStart {
  category?: BusinessCategory | null;
  serviceType?: ServiceType | null;
}

interface State {
  term: string;
  category: BusinessCategory | null;
  serviceType: ServiceType | null;
  categories: BusinessCategory[];
  recents: SearchRecent[];
  /** None while nothing is searched for: then the recents show. */
  found: { users: User[]; businesses: Business[] } | null;
  searching: boolean;
}

/**
 * What is reset at each opening. Categories and recents are left out, so those of the last time
 * stay on show until new ones arrive.
 */
const start = { term: '', category: null, serviceType: null, found: null, searching: false };

/** Finds shops and people by name, trade and place, and remembers where she has been. */
class SearchExplorerComponent extends SheetComponent<SearchProps, SearchStart, State> {
  override state: State = { ...start, categories: [], recents: [] };
  /**
   * Kept once found, so later searches do not wait for the position again. While it is null, the
   * next search asks anew.
   */
  private here: Here | null = null;

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.explore_title, testID: 'search-explorer' };
  }

  /**
   * The search is started from the setState callback, since requestSearch reads the filters from
   * the state and would otherwise still see the old ones. With no filter given it ends without a
   * request.
   */
  protected override opened({ category = null, serviceType = null }: SearchStart) {
    this.setState({ ...start, category, serviceType }, this.requestSearch);
    this.loadDataFilter();
    this.loadData();
  }

  /** The one that was asked for comes first. */
  private async loadDataFilter() {
    try {
      const categories = await api().retrieveCategoriesInUse();
      // Read after the answer has come, so it is the category chosen by then. With 2 chosen, the
      // categories 1, 2, 3 become 2, 1, 3; with none chosen the order stays.
      const { category } = this.state;
      const first = categories.filter(({ id }) => id === category?.id);
      this.setState({ categories: [...first, ...categories.filter(({ id }) => id !== category?.id)] });
    } catch (failure) {
      // Without an answer the chips stay as they were, and searching by words goes on working.
      error('SearchExplorerComponent/loadDataFilter', failure);
    }
  }

  private async loadData() {
    const isCurrent = this.turn('recents');
    try {
      const recents = await api().retrieveSearchRecents(me());
      // An answer whose turn has passed is dropped, so it cannot overwrite a newer list.
      if (isCurrent()) this.setState({ recents });
    } catch (failure) {
      error('SearchExplorerComponent/loadData', failure);
    }
  }

  // Searching ------------------------------------------------------------------------------------------------------------

  /** Words or a filter; without either there is nothing to search for. */
  private requestSearch = () => {
    const { term, category, serviceType } = this.state;
    // Taken before the check below, so that emptying the field also outdates a search still under
    // way; its answer would otherwise appear under an empty field.
    const isCurrent = this.turn('search');
    // Words lead to a search, and so does an empty field with a filter. An empty field without a
    // filter does not, nor do spaces alone, even when a filter is set.
    if (!term.trim() && (term || !(category || serviceType))) return this.setState({ found: null, searching: false });
    this.setState({ searching: true });
    this.search(isCurrent);
  };

  /** The newest question wins, whatever arrives when. */
  private async search(isCurrent: () => boolean) {
    const { term, category, serviceType } = this.state;
    try {
      // Asks for the position just once it is needed, and waits for it before the first request.
      this.here ??= await findHere();
      const { latitude = null, longitude = null } = this.here ?? {};
      // The country stands in for a missing position: with a latitude countryId is null, without
      // one it is the country of the application, if that is known.
      const countryId = latitude === null ? (application().getCountry()?.id ?? null) : null;
      const where = { latitude, longitude, countryId };
      const found = await api().retrieveAdvancedSearch({ term, categoryId: category?.id, serviceType, ...where });
      // By now a newer search may have begun; it owns both the results and the loading sign.
      if (!isCurrent()) return;
      const isEmpty = !found.users.length && !found.businesses.length;
      // Nothing found by a filter alone brings back the recents, or the opening hint. Nothing
      // found for words keeps the empty result, so that the message can name the words.
      this.setState({ found: isEmpty && !term.trim() ? null : found, searching: false });
    } catch (failure) {
      error('SearchExplorerComponent/searchText', failure);
      // An older search that fails must not switch off the loading sign of the newer one. Earlier
      // results stay where they are.
      if (isCurrent()) this.setState({ searching: false });
    }
  }

  handleOnChangeText = (term: string) => this.setState({ term }, this.requestSearch);
  handleOnPressCategory = (id: number | null) => {
    const { categories, category } = this.state;
    // A press on the chosen chip clears it: with 5 chosen, 5 gives null and 7 gives category 7.
    // The chip for all carries null, which matches no category and so gives null as well.
    const next = id === category?.id ? null : (categories.find(one => one.id === id) ?? null);
    this.setState({ category: next }, this.requestSearch);
  };

  /**
   * The chip for the place can only be taken away here; the place itself is set when the sheet
   * opens.
   */
  handleOnPressPlace = () => this.setState({ serviceType: null }, this.requestSearch);

  // What she has looked for ----------------------------------------------------------------------------------------------

  /** While results are on show, only what lies behind them changes. */
  private async saveSearchRecent(entry: Partial<SearchRecent>) {
    try {
      // The server answers with the whole list, which replaces the one in the state.
      const recents = await api().createSearchRecent(me(), Object.assign(new SearchRecent(), entry));
      this.setState({ recents });
    } catch (failure) {
      error('SearchExplorerComponent/saveSearchRecent', failure);
    }
  }

  private handleOnPressClear = async () => {
    // Held on to, because the list is emptied before the server has agreed and is put back if the
    // call fails.
    const { recents } = this.state;
    this.setState({ recents: [] });
    try {
      await api().deleteSearchRecents(me());
    } catch (failure) {
      error('SearchExplorerComponent/clear', failure);
      this.setState({ recents });
    }
  };

  private visit(entry: Partial<SearchRecent>, go: () => void) {
    const { term } = this.state;
    // Words and visit are saved as two entries, since recentRows tells them apart by whether a
    // term is set. Searching for anna and choosing a person leaves one entry with the term and one
    // with visitedUser.
    if (term.trim()) this.saveSearchRecent({ term: term.trim() });
    this.saveSearchRecent(entry);
    // Neither save is awaited, so a slow or failing one does not hold up the way to the page. The
    // sheet is closed before the handler of the owner runs.
    this.dismiss();
    go();
  }
  handleOnPressBusiness = (visitedBusiness: Business) =>
    this.visit({ visitedBusiness }, () => this.props.onPressBusiness(visitedBusiness));
  handleOnPressProfessional = (visitedUser: User) =>
    this.visit({ visitedUser }, () => this.props.onPressProfessional(visitedUser));

  // What is seen ---------------------------------------------------------------------------------------------------------

  private title = (title: string) => new SimpleHeaderComponent({ title, style: this.theme.mh24 });

  private recentRows(): Row[] {
    const { recents } = this.state;
    // An entry with a term is never a visit, and one with neither term nor target appears in
    // neither list.
    const visits = recents.filter(
      ({ term, visitedUser, visitedBusiness }) => !term && (visitedUser || visitedBusiness),
    );
    // An empty array flattens to nothing, so entries without a term drop out: anna and null give
    // just anna.
    const searches = recents.flatMap(({ term }) => term || []);
    const rows: Row[] = [];
    if (visits.length)
      rows.push(
        new LinkHeaderComponent({
          title: texts.search_last_visit,
          link: texts.word_clear_all,
          onPress: this.handleOnPressClear,
          testID: 'search-explorer-clear',
        }),
        new LastVisits({
          visits,
          onPressBusiness: this.handleOnPressBusiness,
          onPressProfessional: this.handleOnPressProfessional,
        }),
      );
    if (searches.length) rows.push(this.title(texts.search_recent_search));
    // Puts the old words into the field and searches for them, just as if they had been typed.
    const again = (term: string) => this.handleOnChangeText(term);
    return [...rows, ...searches.map(term => new SearchRecentComponent({ term, onPress: again }))];
  }

  /**
   * A title is added only above a group that has entries. When both groups are empty the result is
   * an empty list, which renderRows answers with a message.
   */
  private foundRows({ users, businesses }: NonNullable<State['found']>): Row[] {
    return [
      ...(businesses.length ? [this.title(texts.search_businesses)] : []),
      ...businesses.map(
        business =>
          new BusinessSearchComponent({
            business,
            onPress: this.handleOnPressBusiness,
            testID: `search-explorer-business-${business.code}`,
          }),
      ),
      ...(users.length ? [this.title(texts.search_professionals)] : []),
      ...users.map(
        user =>
          new PersonRow({
            id: user.id,
            name: user.getDisplayName(),
            text: user.getDescriptionWithCategory(),
            picture: user.getDisplayImage(),
            initials: user.getInitials(),
            onPress: () => this.handleOnPressProfessional(user),
            testID: `search-explorer-person-${user.code}`,
          }),
      ),
    ];
  }

  private renderRows() {
    const { found, term, searching } = this.state;
    const rows = found ? this.foundRows(found) : this.recentRows();
    if (rows.length) return <RowList rows={rows} style={this.theme.flex_1} contentStyle={this.theme.tablet_center} />;
    // While the answer is still awaited nothing is drawn, so the message that nothing was found
    // does not flash up early.
    if (searching) return null;
    return (
      <InfoCardComponent
        icon={found ? 'magnify' : 'storefront-outline'}
        title={found ? fillText(texts.search_none, { term: term.trim() }) : texts.search_start}
        subtitle={found ? texts.search_none_text : texts.search_start_text}
      />
    );
  }

  protected override content() {
    const { term, categories, category, serviceType, searching } = this.state;
    // Any value other than LOCAL gets the onsite text, also when no place is set; that does no
    // harm, as the chip is drawn only with a place.
    const place = serviceType === ServiceType.LOCAL ? texts.home_where_local : texts.home_where_onsite;
    // The chip for all is added in front of these further down, and only once there are
    // categories; until then the whole row of chips is left out.
    const choices = categories.map(one => ({ value: one.id, text: one.getName() ?? '', color: one.getColor() }));
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={texts.explore_title}
          close
          onPressClose={this.dismiss}
          backTestID="search-explorer-close"
        />
        <ListTools
          search={{
            placeholder: texts.home_search,
            searchText: term,
            loading: searching,
            autofocus: !category,
            onChangeText: this.handleOnChangeText,
            testIDPrefix: 'search-explorer',
          }}
          column
        >
          {serviceType && (
            <ChoiceChips
              choices={[{ value: serviceType, text: `${place} ✕` }]}
              value={serviceType}
              onChange={this.handleOnPressPlace}
              testID="search-explorer-place"
            />
          )}
          {choices.length > 0 && (
            <ChoiceChips
              choices={[{ value: null, text: texts.word_all }, ...choices]}
              value={category?.id ?? null}
              onChange={this.handleOnPressCategory}
              testID="search-explorer-category"
            />
          )}
        </ListTools>
        {this.renderRows()}
      </View>
    );
  }
}

export default withAppearance(SearchExplorerComponent);
