/*
 * Searches businesses as the person types, lists what was found and opens a preview of the one she
 * presses. The text goes from the header through handleOnSearch to the server, and the answer
 * lands in state, from which the rows are built. Pressing a row presents the preview sheet, where
 * the request to join is made. The membership that comes back goes with its business to
 * onCompletion, and the screen around this component decides where to go next.
 */
import React from 'react';
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { textsOf } from '@/foundation/texts/Localization';
import type { Business } from '@/models/business/Business';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import { RowList } from '@/ui/lists/RowList';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import BusinessPreviewSheet from './BusinessPreviewSheet';
import BusinessSearchComponent from './BusinessSearchComponent';

const texts = textsOf(businessOpening);

interface JoinProps extends Pick<ScreenProps, 'navigation'> {
  onCompletion: (business: Business, member: BusinessUser) => void;
}

interface State {
  searching: boolean;
  /** None before the first answer. */
  found: Business[] | null;
}

/**
 * Counted after trimming: "a " is one letter and clears the list, "ab" is searched.
 */
const LEAST = 2;

/** Finds a business by its name, and asks to join it. */
class BusinessJoinComponent extends ScreenComponent<JoinProps, State> {
  override state: State = { searching: false, found: null };
  private preview = React.createRef<InstanceType<typeof BusinessPreviewSheet>>();

  handleOnSearch = async (text: string) => {
    const tag = 'BusinessJoinComponent/handleOnSearch';
    if (text.trim().length < LEAST) {
      // Takes a new turn under the tag the search loads with, so that an answer still on its way
      // counts as outdated and does not fill the list again after the text was cleared.
      this.turn(tag);
      return this.setState({ searching: false, found: null });
    }
    // Only the flag changes here, so the rows found before stay in view until the next answer
    // replaces them.
    this.setState({ searching: true });
    await this.load(
      tag,
      () => ConnectionManager.getInstance(BusinessApi).retrieveAutocomplete(text.trim()),
      found => this.setState({ found }),
      { quiet: true },
    );
    this.setState({ searching: false });
  };

  /**
   * The sheet answers with the membership alone; the business is added from this closure, so
   * onCompletion gets both.
   */
  handleOnPressBusiness = (business: Business) =>
    this.preview.current?.present(business, member => this.props.onCompletion(business, member));

  private rows() {
    const { found } = this.state;
    // Null and an empty list both end here but read differently: null shows the invitation to
    // start searching, an empty list says that nothing was found.
    if (!found?.length)
      return [
        new HelpMessageComponent({
          icon: found ? 'store-search-outline' : 'storefront-outline',
          title: found ? texts.business_search_none : texts.business_search_start,
          subtitle: found ? texts.business_search_none_text : texts.business_search_start_text,
          style: this.theme.mh24,
        }),
      ];
    return found.map(
      business =>
        new BusinessSearchComponent({
          business,
          onPress: this.handleOnPressBusiness,
          testID: `business-join-${business.name}`,
        }),
    );
  }

  override render() {
    return this.frame(
      { title: texts.business_join, back: true, testIDPrefix: 'business-join', backTestID: 'business-join-back' },
      <>
        <SearchHeaderComponent
          placeholder={texts.business_search}
          loading={this.state.searching}
          onChangeText={this.handleOnSearch}
          style={[this.theme.tablet_center, this.theme.mv8]}
          testIDPrefix="business-join"
        />
        <RowList rows={this.rows()} bodyStyle={this.theme.tablet_center} testID="business-join-list" />
        <BusinessPreviewSheet ref={this.preview} />
      </>,
    );
  }
}

export default withAppearance(BusinessJoinComponent);
