/*
 * Shows the apps that the current member may open on the shared device, with a search, the state
 * of her shift and, if she may sell, a button for a new sale. What is allowed is worked out anew
 * on each render from the session and the launcher policy; only the search text is kept as state.
 * Events about the user and a return to the screen therefore force a render. If no app is left, a
 * card with the way back to the PIN replaces the launcher.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import AppLauncherSelectorComponent from '@/features/home/launcher/AppLauncherSelectorComponent';
import LauncherSearchComponent from '@/features/home/launcher/LauncherSearchComponent';
import { getGridMetrics } from '@/features/home/launcher/launcherGrid';
import { launcherSections, type ShownApp } from '@/features/home/launcher/launcherSections';
import type { ClockingFrom } from '@/features/shifts/clock';
import OperationShiftStatusComponent from '@/features/shifts/OperationShiftStatusComponent';
import { EventType } from '@/foundation/EventManager';
import { home } from '@/foundation/texts/home';
import { textsOf } from '@/foundation/texts/Localization';
import { operation } from '@/foundation/texts/operation';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { hasSettingsLauncherPermission, isLauncherAppAllowed } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { canSell } from '@/shell/session/canAdd';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import FloatingButton, { FLOATING_SPACE } from '@/ui/controls/FloatingButton';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { KioskSystemLockHook } from '@/ui/sheets/KioskSystemLockHook';

const texts = textsOf(operation, home);

interface State {
  /**
   * As typed, spaces included. The shift status trims it, so a query of two spaces does not hide
   * the shift.
   */
  launcherQuery: string;
}

/** What a member of the team may do on the device that all share, until the next one takes over. */
class OperationLauncherView extends ScreenComponent<ScreenProps, State> {
  override state: State = { launcherQuery: '' };

  override componentDidMount() {
    // Rights and the user are read from outside the state during render, so React does not notice
    // when they change. Without these listeners the old tiles would stay.
    for (const event of [EventType.USER_LOAD_SOFT, EventType.BUSINESS_USER_CHANGED])
      this.listen(event, () => this.forceUpdate());
    // Covers what changed while another screen was in front. addListener returns the function that
    // unsubscribes, and releases keeps it.
    this.releases.add(this.props.navigation.addListener('focus', () => this.forceUpdate()));
  }

  /**
   * The tile for an order takes the same path as the floating button, because a sale has to be
   * initialized before its screen opens. Other tiles navigate directly. The cast to never switches
   * off the type check between screen and params, so the compiler does not catch a pair that does
   * not match.
   */
  handleTilePress = ({ action, screen, params }: ShownApp) =>
    action === 'place_order' ? this.handleOnPressAddMenu() : navigate(this.props.navigation, screen, params as never);

  handleOnPressAddMenu = () => {
    const application = ApplicationManager.getInstance();
    // Has to precede the navigation, so that the sale screen opens on an order already set up for
    // the current user and business.
    OrderManager.getInstance().initializeForSale(application.getUser(), application.getBusiness());
    navigate(this.props.navigation, Screens.ORDER_SALE);
  };

  handleBackToOperationPin = () =>
    this.act('OperationLauncherView/handleBackToOperationPin', () =>
      ApplicationManager.getInstance().logoutTransient(),
    );

  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * Lends the shift component this screen's dialog, sheet and act without handing over the screen.
   * As a field it stays the same object across renders, and its arrow functions look up the refs
   * only when called, so it may be created before anything is mounted.
   */
  private readonly clocking: ClockingFrom = {
    navigation: this.props.navigation,
    ask: question => this.dialogComponent.current?.present(question),
    choose: (title, actions) => this.sheet.current?.present({ title, actions }),
    act: (tag, run) => this.act(tag, run),
  };

  /**
   * The button ends the member's session through logoutTransient, so somebody without a single app
   * still has a way off this screen.
   */
  renderNothingAllowed() {
    return (
      <InfoCardComponent
        icon="shield-lock-outline"
        title={texts.operation_permissions_empty_title}
        subtitle={texts.operation_permissions_empty_text}
        buttonTitle={texts.operation_permissions_empty_action}
        onPress={this.handleBackToOperationPin}
        buttonTestID="operation-launcher-back-to-operation-pin"
      />
    );
  }

  renderLauncher() {
    const { launcherQuery } = this.state;
    const canAdd = canSell();
    // Beside each other, the sections leave the shift the place of one of them.
    const { inset, section } = getGridMetrics();
    // All three must hold. A member for whom canSell() is true but who lacks LAUNCHER_PLACE_ORDER
    // sees the launcher without the button.
    const sells =
      canAdd && canOpen(Screens.ORDER_SALE) && hasSettingsLauncherPermission(Permission.LAUNCHER_PLACE_ORDER);
    // The sheet and the button stand outside the ScrollView, so they do not scroll with the tiles.
    // With keyboardShouldPersistTaps set to handled, a tile reacts to the first tap while the
    // search keyboard is still open. The bottom padding is kept even if the button is not drawn.
    return (
      <>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingTop: 12, paddingBottom: FLOATING_SPACE }}
        >
          <LauncherSearchComponent
            onChangeText={text => this.setState({ launcherQuery: text })}
            testIDPrefix="operation-launcher-launcher-query-change"
          />
          <AppLauncherSelectorComponent
            isAllowed={isLauncherAppAllowed}
            canAdd={canAdd}
            query={launcherQuery}
            onPressApp={this.handleTilePress}
            testIDPrefix="operation-launcher"
          />
          <View style={this.wide ? { width: section, marginLeft: inset } : this.theme.tablet_center}>
            <OperationShiftStatusComponent from={this.clocking} hidden={!!launcherQuery.trim()} />
          </View>
        </ScrollView>
        <ActionSheet ref={this.sheet} testID="operation-launcher-hours" />
        {sells && (
          <FloatingButton
            title={texts.home_sale}
            round
            onPress={this.handleOnPressAddMenu}
            testID="operation-launcher-add-menu"
          />
        )}
      </>
    );
  }

  override render() {
    // Asks for the sections without the search text, so a search that finds nothing does not bring
    // up the card about missing permissions. The two conditions are the same ones the selector
    // gets, and they should stay in step.
    const hasAny = launcherSections({ isAllowed: isLauncherAppAllowed, canAdd: canSell() }).length > 0;
    return (
      <KioskSystemLockHook navigation={this.props.navigation}>
        {this.frame(
          { user: true, testIDPrefix: 'operation-launcher-control-2-2' },
          hasAny ? this.renderLauncher() : this.renderNothingAllowed(),
        )}
      </KioskSystemLockHook>
    );
  }
}

export default withAppearance(OperationLauncherView);
