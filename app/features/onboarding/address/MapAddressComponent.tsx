/*
 * Takes an address in two steps, told apart by the editing flag: first the fields, then the found
 * address with a map on which a press moves the mark. The form keeps its own copy of what is
 * typed, while state.address holds what the map shows and what is handed on. Search, device
 * position and Continue all ask the map service through locate(), and take() writes an answer into
 * both copies. Continue asks again only if there is no place yet or the two copies differ.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type PlaceDescriptor, PlacesApi } from '@/api/places';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { Point } from '@/foundation/format/polyline';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { Address } from '@/models/places/Address';
import { Location, pointOf } from '@/models/places/Location';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import { Icon } from '@/ui/parts/Icon';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import MapPicture from '@/ui/parts/MapPicture';
import Section from '@/ui/parts/Section';
import AddressInputComponent from './AddressInputComponent';
import SelectorAddressLookupComponent from './SelectorAddressLookupComponent';

const texts = textsOf(addressWords);

interface MapAddressProps {
  address?: Address;
  title: string;
  testIDPrefix?: string;
  /**
   * Gets the address when it is confirmed. It may have no location, if the map service found none
   * and nobody set the mark.
   */
  onAddressSelected: (address: Address) => void;
  onPressBack: () => void;
  onPressMenu?: () => void;
  /** For whoever need not say it now. */
  later?: Act;
  /** What to do about an address whose place nobody knows, where it is needed. */
  unplaced?: string;
}

interface State {
  /** Where the mark stands, and what is handed on. */
  address: Address;
  /**
   * While true the fields are shown and the map does not react to presses; while false the form is
   * not mounted and its ref is null.
   */
  editing: boolean;
}

const styles = (colors: Palette) => ({
  panes: { flex: 1, flexDirection: 'row' },
  pane: { width: 480, borderRightWidth: 1, borderRightColor: colors.borderContent },
  map: { height: 168 },
  found: {
    ...theme(colors).tablet_center,
    gap: 4,
    paddingHorizontal: 24,
    paddingVertical: 16,
    backgroundColor: colors.secondaryContent,
  },
  address_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  hint_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/**
 * The last resort for the middle of the map, when neither the address nor the device gives a
 * point.
 */
const SANTO_DOMINGO = {
  latitude: DeveloperConstants.DEFAULT_LATITUDE,
  longitude: DeveloperConstants.DEFAULT_LONGITUDE,
};

/** A whole page that takes an address together with its place: first the fields, then the map on which it can be moved. */
class MapAddressComponent extends ScreenComponent<MapAddressProps, State> {
  /** Most places are in the country of the business. */
  override state: State = {
    address: (this.props.address ?? new Address()).copyWith({
      country: this.props.address?.country ?? ApplicationManager.getInstance().getCountry(),
    }),
    editing: true,
  };
  /**
   * Filled only while editing, hence the optional calls on it everywhere.
   */
  private form = React.createRef<InstanceType<typeof AddressInputComponent>>();
  private lookup = React.createRef<InstanceType<typeof SelectorAddressLookupComponent>>();
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();

  private get testID() {
    return this.props.testIDPrefix ?? 'map-address';
  }

  /**
   * The form is mounted anew and begins with state.address, so a mark that was moved on the map
   * comes back with it.
   */
  reset() {
    this.setState({ editing: true });
  }

  // Where it is ----------------------------------------------------------------------------------------------------------

  /** What the map service says of a place, or null. Nobody has to wait for it: whatever was typed stands. */
  private async locate(tag: string, ask: () => Promise<Address>): Promise<Address | null> {
    // Taken before the first await, so that an answer which is no longer current can be dropped as
    // null.
    const isCurrent = this.turn('locate');
    this.containerLoadingComponent.current?.setStatus(LoadingStatus.LOADING);
    try {
      const found = await ask();
      const { isoCode2 } = found.country ?? {};
      // Only the code of the service's country is used: it fetches the application's own Country.
      // Without a code the country is null here.
      const country = isoCode2 ? await ApplicationManager.getInstance().getCountryByCode(isoCode2) : null;
      return isCurrent() ? found.copyWith({ country }) : null;
    } catch (failure) {
      // A failure is logged and becomes null, so callers treat it just as an address that was not
      // found.
      error(tag, failure);
      return null;
    } finally {
      // A request that has been overtaken leaves the loading sign alone, or it would hide it while
      // the newer one still runs.
      if (isCurrent()) this.containerLoadingComponent.current?.setStatus(LoadingStatus.NONE);
    }
  }

  /**
   * Both copies have to be written. The form reads its address prop only when it is mounted, so
   * setState() alone would leave the old text in the fields.
   */
  private take(address: Address) {
    this.setState({ address });
    this.form.current?.setAddress(address);
  }

  /**
   * An address that already has a place needs no permission and is left alone. Otherwise the
   * request is awaited first, and the position is asked for whatever came of it; without a
   * position centerOnDevice() ends at once.
   */
  handleOnPermissionLoaded = async () => {
    const request = this.permission.current;
    if (this.state.address.getLocation().hasLocation()) return;
    if (request?.needPermission()) await request.request();
    await this.centerOnDevice();
  };

  /** Most people register their shop while they stand in it. Whoever has begun to type knows better. */
  private async centerOnDevice() {
    const position = await DeviceMonitorManager.getInstance().getCurrentLocation();
    // Looked at before the service is asked, which saves a request whose answer would be thrown
    // away.
    if (!position || this.form.current?.getAddress().firstLine) return;
    const found = await this.locate('reverseLocation', () =>
      ConnectionManager.getInstance(PlacesApi).requestReverseGeocoding(position),
    );
    // Looked at a second time, because somebody may have begun to type while the answer was on its
    // way, and take() would write over it.
    if (this.form.current?.getAddress().firstLine) return;
    if (found) return this.take(found);
    // The service knew nothing, but the position itself is still good for a mark. It is set on a
    // copy, since setLocation() changes the object it is called on. The form is left out, as no
    // text has changed.
    const address = this.state.address.copyWith();
    address.setLocation(position);
    this.setState({ address });
  }

  /** What was typed fills what the map service leaves out, and stands alone where it knows nothing. */
  private async find(place: Pick<PlaceDescriptor, 'description' | 'placeId'>) {
    // Read before the request, so the gaps are filled with what stood in the fields when the
    // search began. Continue comes through here too, so its failures are logged under the tag of
    // the lookup.
    const typed = this.form.current?.getAddress() ?? new Address();
    const found =
      place.description &&
      (await this.locate('handleOnAddressLookupSelected', () =>
        ConnectionManager.getInstance(PlacesApi).requestAddressGeocoding(place),
      ));
    // Changes found in place, which is fine because locate() has returned a copy made for this
    // call.
    if (found) found.loadFallBackAddress(typed);
    return found || null;
  }

  handleOnAddressLookupSelected = async (place: PlaceDescriptor) => {
    // With null nothing is taken, and the fields and the mark stay as they were.
    const found = await this.find(place);
    if (found) this.take(found);
  };

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressContinue = async () => {
    // Ends here too if the form is not mounted.
    if (!this.form.current?.isValid()) return;
    const typed = this.form.current.getAddress();
    // Compared with what was typed. Somebody who moves the mark, presses Edit and then Continue
    // without a change has equal addresses, so no request is made and her mark stays. If she
    // changes the street, the old mark no longer belongs to the text and the service is asked
    // again.
    const { address } = this.state;
    // A mark that somebody has set herself stays as long as the address does.
    if (!address.getLocation().hasLocation() || !typed.isEquals(address)) {
      // The whole text is looked up, without a placeId, as it was typed and not picked from the
      // suggestions.
      const found = await this.find({ description: typed.getText(), placeId: null });
      // The form's copy may still carry the coordinates of an earlier answer. They are emptied, or
      // the new text would be shown at the old place.
      this.take(found ?? typed.copyWith({ latitude: null, longitude: null, accuracy: null }));
    }
    // Reached even when nothing was found, so a lost connection keeps nobody from going on. The
    // second step then shows the unplaced text.
    this.setState({ editing: false });
  };

  /** The mark moves; what people write on letters stays. */
  handleOnPressMap = ({ latitude, longitude }: Point) => {
    // Copied first, because setLocation() would otherwise change the object in the state. The form
    // need not be told: the map takes presses only while the form is not mounted.
    const address = this.state.address.copyWith();
    address.setLocation(new Location(latitude, longitude, 0));
    this.setState({ address });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderButtons = () => (
    <>
      <IconButton
        icon="magnify"
        label={texts.word_search}
        onPress={() => this.lookup.current?.present(undefined, this.handleOnAddressLookupSelected)}
        testID={`${this.testID}-address-lookup-press`}
      />
      {this.props.onPressMenu && (
        <IconButton
          icon="dots-horizontal"
          label={texts.word_actions}
          onPress={this.props.onPressMenu}
          testID={`${this.testID}-menu`}
        />
      )}
    </>
  );

  /**
   * Drawn in one spot at a time: in the right pane on a wide screen, otherwise above the fields or
   * the found address.
   */
  private renderMap() {
    const { address, editing } = this.state;
    // Without a place there is no marker, and the map is centred on the last known position of the
    // device or, failing that, on the fixed point.
    const place = pointOf(address.getLocation());
    // Nobody looks for her street on another continent.
    const around = place ?? pointOf(DeviceMonitorManager.getInstance().getLastLocation()) ?? SANTO_DOMINGO;
    const label = `${texts.address_map_location}: ${address.getSanitizedText()}`;
    const content = <Icon name="map-marker" size={40} color={this.colors.primaryAccent} />;
    return (
      <MapPicture
        markers={place ? [{ ...place, key: 'location', label, size: 40, content }] : []}
        around={[around]}
        onPress={editing ? undefined : this.handleOnPressMap}
        testID={`${this.testID}-map`}
      />
    );
  }

  /** On a phone a map that shows nothing yet would only push the fields away. */
  private renderForm() {
    // Matters only on a narrow screen. On a wide one the map has its own pane and is there from
    // the beginning.
    const isPlaced = this.state.address.getLocation().hasLocation();
    return (
      <>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {!this.wide && isPlaced && <View style={this.styles.map}>{this.renderMap()}</View>}
          <Section fields>
            <AddressInputComponent
              ref={this.form}
              address={this.state.address}
              onSubmit={this.handleOnPressContinue}
              testIDPrefix={this.testID}
            />
          </Section>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_continue,
            onPress: this.handleOnPressContinue,
            testID: `${this.testID}-continue`,
          }}
          other={this.props.later}
        />
      </>
    );
  }

  private renderFound() {
    const { address } = this.state;
    const isPlaced = address.getLocation().hasLocation();
    // The page that asked may have its own words for an address without a place; otherwise the
    // general text is shown.
    const unplaced = this.props.unplaced ?? texts.address_map_unknown;
    return (
      <>
        {!this.wide && this.renderMap()}
        <View style={[this.styles.found, this.wide && this.theme.flex_1]}>
          <Text style={this.styles.address_text}>{address.getSanitizedText()}</Text>
          <Text style={this.styles.hint_text}>{isPlaced ? texts.address_map_hint : unplaced}</Text>
        </View>
        <ActionBar
          main={{
            title: texts.address_confirm,
            onPress: () => this.props.onAddressSelected(this.state.address),
            testID: `${this.testID}-confirm`,
          }}
          other={{ title: texts.word_edit, onPress: () => this.reset(), testID: `${this.testID}-edit` }}
        />
      </>
    );
  }

  override render() {
    const { title, onPressBack } = this.props;
    const { editing } = this.state;
    // Only this part changes between the two steps. The lookup sheet and the permission request
    // are mounted beside it, so switching steps does not mount them again. The search button is
    // there only while editing, when there is a form to fill.
    const content = editing ? this.renderForm() : this.renderFound();
    return this.frame(
      {
        title,
        back: true,
        onPressClose: onPressBack,
        rightButton: editing ? this.renderButtons : undefined,
        testIDPrefix: this.testID,
        backTestID: `${this.testID}-back`,
      },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        {this.wide ? (
          <View style={this.styles.panes}>
            <View style={this.styles.pane}>{content}</View>
            <View style={this.theme.flex_1}>{this.renderMap()}</View>
          </View>
        ) : (
          content
        )}
        <SelectorAddressLookupComponent ref={this.lookup} testIDPrefix={this.testID} />
        <PermissionRequestComponent
          ref={this.permission}
          permission={Permissions.LOCATION}
          onPermissionLoaded={this.handleOnPermissionLoaded}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(MapAddressComponent, styles);
