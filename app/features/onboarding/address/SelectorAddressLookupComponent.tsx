/*
 * A sheet that turns typed text into suggested places and answers with the one that is pressed.
 * Text goes from the search header to handleOnSearch(), which puts the answer into the state, and
 * rows() makes the list from it. In found, null means that nothing has been asked yet and an empty
 * list that nothing was found; the two lead to different messages.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type PlaceDescriptor, PlacesApi } from '@/api/places';
import { error } from '@/foundation/logs/errors';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import { RowList } from '@/ui/lists/RowList';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import AddressAutocompleteComponent from './AddressAutocompleteComponent';

const texts = textsOf(addressWords);

interface State {
  text: string;
  /**
   * Drives the loading sign of the search header.
   */
  searching: boolean;
  /** None before the first answer. */
  found: PlaceDescriptor[] | null;
}

/** Shorter texts mean everything. */
const LEAST = 3;

/** Finds an address by what people know of it: its street, a place, a business there. */
class SelectorAddressLookupComponent extends AnswerSheet<{ testIDPrefix: string }, void, PlaceDescriptor, State> {
  override state: State = { text: '', searching: false, found: null };

  /**
   * Clears the last search, so that a sheet opened again starts with the opening message and not
   * with old places.
   */
  protected override opened() {
    this.setState({ text: '', searching: false, found: null });
  }

  protected override look() {
    return {
      snapPoints: ['100%' as const],
      label: texts.word_search,
      testID: `${this.props.testIDPrefix}-address-lookup`,
    };
  }

  handleOnSearch = async (text: string) => {
    // Taken before the length is looked at, so that shortening the text also outdates a request
    // that is still running.
    const isCurrent = this.turn('search');
    // Spaces at the ends do not count: ' ab ' has two characters left, so no request is made and
    // the opening message returns.
    if (text.trim().length < LEAST) return this.setState({ text, searching: false, found: null });
    // The former places are left in found, so the list does not go blank while the next answer is
    // awaited.
    this.setState({ text, searching: true });
    // A text that means nothing fails as a lost connection does; either way the address can be written by hand.
    const found = await ConnectionManager.getInstance(PlacesApi)
      .requestAddressLookup(text.trim())
      .catch(failure => {
        // The empty list makes rows() show the message for nothing found.
        error('SelectorAddressLookupComponent/search', failure);
        return [];
      });
    // A late answer to an older text is dropped. It leaves searching as it is too, since that now
    // belongs to the newer text.
    if (isCurrent()) this.setState({ searching: false, found });
  };

  private rows() {
    const { found } = this.state;
    // True for an empty list and null before the first answer, which picks the icon and the texts
    // of the single message row.
    const none = found && !found.length;
    if (!found?.length)
      return [
        new HelpMessageComponent({
          icon: none ? 'map-marker-question-outline' : 'map-search-outline',
          title: none ? texts.address_search_none : texts.address_search_start,
          subtitle: none ? texts.address_search_none_text : texts.address_search_start_text,
          style: this.theme.mh24,
        }),
      ];
    return found.map(
      (descriptor, at) =>
        new AddressAutocompleteComponent({
          descriptor,
          // Hands the descriptor to whoever presented the sheet.
          onPress: chosen => this.answer(chosen),
          testID: `${this.props.testIDPrefix}-address-lookup-${at}`,
        }),
    );
  }

  protected override content() {
    const testID = `${this.props.testIDPrefix}-address-lookup`;
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent title={texts.word_search} close onPressClose={this.dismiss} backTestID={`${testID}-close`} />
        <SearchHeaderComponent
          placeholder={texts.address_search}
          autofocus
          searchDelay={300}
          loading={this.state.searching}
          onChangeText={this.handleOnSearch}
          style={[this.theme.tablet_center, this.theme.mv8]}
          testIDPrefix={testID}
        />
        <RowList rows={this.rows()} bodyStyle={this.theme.tablet_center} testID={`${testID}-places`} />
      </View>
    );
  }
}

export default withAppearance(SelectorAddressLookupComponent);
