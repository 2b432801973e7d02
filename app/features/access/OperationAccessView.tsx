/*
 * Shows the PIN pad from which a team member signs in on a shared device, and on tablets an ad
 * rail or the logo beside it. A PIN goes through act to loginWithOperationPin, together with the
 * business that businessOfDevice finds. Mounting starts a lookup of the same business for the ads
 * alone, so the pad does not wait for it. The system access link below the pad offers the two
 * other ways out: the exit screen and signing out.
 */
import React from 'react';
import { View } from 'react-native';
import MediaAdRailComponent from '@/features/media/rail/MediaAdRailComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { operation } from '@/foundation/texts/operation';
import { pos } from '@/foundation/texts/pos';
import { MediaAdTargetType } from '@/models/media/MediaAd';
import { device } from '@/platform/device';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import PinEntry from '@/ui/controls/PinEntry';
import { getLogo } from '@/ui/parts/logos/getLogo';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { AccessScreen, businessOfDevice } from './AccessScreen';
import { wantsToLeaveRole } from './leaveRole';

const texts = textsOf(operation, logout, pos);

/** The PIN of the team's launcher: it alone says who somebody is. */
export const OPERATION_PIN = { min: 4, max: 32 };

interface State {
  /** Once it is known. */
  businessId: number | null;
  /**
   * Set by the ad rail through its onChange. The logo is drawn as long as this is false.
   */
  hasAds: boolean;
}

/** A device that the team shares, between two people. */
class OperationAccessView extends AccessScreen<ScreenProps, State> {
  override state: State = { businessId: null, hasAds: false };
  private entry = React.createRef<InstanceType<typeof PinEntry>>();
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  override componentDidMount() {
    // Opens the exit screen at once if leaving was already asked for. The lookup in the next line
    // still runs, since navigating does not end this method.
    if (wantsToLeaveRole()) this.handleOnPressExit();
    void businessOfDevice().then(businessId => this.setState({ businessId }));
  }

  handleOnPressContinue = (pin: string) =>
    this.act('OperationAccessView/handleOnPressContinue', async () => {
      // Asks again instead of reading state.businessId, which is still null if somebody types a
      // PIN before the lookup from componentDidMount has come back. Without an id no login is
      // attempted.
      const businessId = await businessOfDevice();
      if (businessId) await ApplicationManager.getInstance().loginWithOperationPin(businessId, pin);
    });

  protected override presentFailure(failure: unknown) {
    // The pad is emptied for the next person or the next try before the base class handles the
    // failure.
    this.entry.current?.clear();
    super.presentFailure(failure);
  }

  handleOnPressExit = () => navigate(this.props.navigation, Screens.OPERATION_EXIT);

  /**
   * Leaving the role needs a PIN on the next screen, while signing out goes through askForSignOut.
   * The sheet is mounted inside renderEntry, so both layouts can present it.
   */
  handleOnPressSystemAccess = () =>
    this.sheet.current?.present({
      title: texts.pos_close_system,
      actions: [
        { title: texts.operation_exit, icon: 'swap-horizontal', onPress: this.handleOnPressExit },
        { title: texts.logout_action, icon: 'logout', destructive: true, onPress: () => this.askForSignOut() },
      ],
    });

  /**
   * Used by the phone and the tablet layout alike, so the pad, the link and the sheet behave the
   * same in both. The spread sets min to 4 and max to 32. A PIN that is too short is answered with
   * a dialog, and that handler leaves the pad as it is.
   */
  renderEntry() {
    return (
      <PinEntry
        ref={this.entry}
        {...OPERATION_PIN}
        text={texts.operation_pin_access_text}
        onDone={this.handleOnPressContinue}
        onTooShort={() => this.dialogComponent.current?.present({ title: texts.operation_pin_too_short })}
        testIDPrefix="operation-access"
      >
        <LinkButtonComponent
          title={texts.pos_close_system}
          onPress={this.handleOnPressSystemAccess}
          style={{ alignSelf: 'center', marginTop: 8 }}
          testID="operation-access-system-access"
        />
        <ActionSheet ref={this.sheet} testID="system-access" />
      </PinEntry>
    );
  }

  /** Terminals know themselves by the number of their hardware, as the list of terminals does. */
  private renderAds(businessId: number) {
    // The fallback to uniqueId applies only when the serial number is null or undefined. Each
    // report of onChange goes into the state and so decides whether the logo is drawn next to the
    // rail.
    return (
      <MediaAdRailComponent
        userId={null}
        businessId={businessId}
        targetType={MediaAdTargetType.LANDSCAPE}
        deviceId={ApplicationManager.getInstance().getSerialNumber() ?? device.profile().uniqueId}
        navigation={this.props.navigation}
        whole
        onChange={hasAds => this.setState({ hasAds })}
      />
    );
  }

  override render() {
    const { businessId, hasAds } = this.state;
    // Devices that are not tablets return here with a titled frame and the pad alone, so they
    // never mount the ad rail, even once the business is known.
    if (!device.profile().tablet)
      return this.frame(
        { title: texts.operation_pin_access_title, testIDPrefix: 'operation-access-control-1' },
        this.renderEntry(),
      );
    const Logo = getLogo({ logoType: 'dark' });
    // Two halves of equal width. On the left, the logo stands alone while businessId is null; when
    // the id arrives the rail mounts with the logo still there, and the logo goes once the rail
    // reports hasAds as true. The frame gets null instead of a title, and the right half brings
    // its own top margin.
    return this.frame(
      null,
      <View style={{ flex: 1, flexDirection: 'row' }}>
        <View
          style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: this.colors.primaryBase }}
        >
          {businessId && this.renderAds(businessId)}
          {Logo && !hasAds && <Logo width={200} height={90} />}
        </View>
        <View style={{ flex: 1, paddingTop: 24 }}>
          <BottomSheetSafeAreaMarginComponent type="top" />
          {this.renderEntry()}
        </View>
      </View>,
    );
  }
}

export default withAppearance(OperationAccessView);
