/*
 * Draws the bar at the top of a screen and decides what a press on the avatar leads to. render
 * chooses between the user, way-out and simple layouts; the views report their widths through
 * onLayout into state, and the next render uses these to place the title clear of the controls.
 * Navigation to other screens and the end of a session go through headerHost, looked up when
 * needed. Under a PIN focus a press ends the session at once or asks first, and the sign-out
 * buttons of the dialogs lead to the private endSession, whose failure is presented in turn.
 */
import React, { type ReactNode } from 'react';
import { Dimensions, type LayoutChangeEvent, Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { shift } from '@/foundation/texts/shifts/shift';
import { tab } from '@/foundation/texts/tab';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import CloseButtonComponent, { CloseType } from '../controls/CloseButtonComponent';
import DialogComponent from '../dialogs/DialogComponent';
import { getLogo } from '../parts/logos/getLogo';
import HeaderAvatar, { isPinFocus } from './HeaderAvatar';
import HeaderBell from './HeaderBell';
import styles, { liteStyles } from './HeaderComponent.styles';
import { type HeaderNavigation, headerHost } from './HeaderHost';
import SearchHeaderComponent from './SearchHeaderComponent';

const texts = textsOf(logout, shift, tab);

export interface HeaderProps {
  title?: string;
  /**
   * Without it the bell and the profile lead nowhere, and the way out works only through
   * onPressClose.
   */
  navigation?: HeaderNavigation;
  /** The variants; the first that is set counts. Without one the title stands alone. */
  user?: boolean;
  back?: boolean;
  close?: boolean;
  /** The bar with the bell, and the avatar when it is shown. */
  buttons?: boolean;
  /**
   * Called during render. In the user layout its result stands before the avatar, elsewhere after
   * it.
   */
  rightButton?: () => ReactNode;
  onPressClose?: () => void;
  alignLeft?: boolean;
  showAvatar?: boolean;
  disabledNotifications?: boolean;
  lite?: boolean;
  /**
   * Takes the place of the title in the simple layout only; if no logo is found for it, the title
   * is drawn.
   */
  logo?: string;
  testIDPrefix?: string;
  backTestID?: string;
  /**
   * Has an effect only together with back or close, since no other layout draws the search field.
   */
  fillSearch?: boolean;
  searchLoading?: boolean;
  onSearchStart?: () => void;
  onSearchChangeText?: (text: string) => void;
  searchPlaceholder?: string;
  searchAutofocus?: boolean;
  searchDelay?: number;
  searchText?: string;
  searchRounded?: boolean;
}

/** Widths, as they were last measured. */
interface State {
  row: number;
  /** Of a centred title. */
  title: number;
  rightSide: number;
}

/** Room that a centred title leaves to the controls of both sides, however narrow they are. */
const SIDES = 176;
/** Between the title and the end of the row on the right, beside the controls there. */
const GAPS = 28;
/** No title can be read on less. */
const WORD = 80;

/** The bar at the top of a screen or sheet: the way out, the title, and what the screen puts at the end. */
class HeaderComponent extends BaseComponent<HeaderProps, State> {
  /**
   * The window's width stands in for the row until the first layout. With a title width of 0 the
   * first drawing is centred unless a prop forces it left, and that drawing is the one that
   * measures the title.
   */
  override state: State = { row: Dimensions.get('window').width, title: 0, rightSide: 0 };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  /**
   * Makes the handler for one width. Rounding up never reports less than the text needs: 99.2
   * becomes 100. An unchanged width returns null, which skips the render and so keeps layout and
   * state from setting each other off. The handlers are made once as fields, so their identity is
   * stable between renders.
   */
  private measure = (part: keyof State) => (event: LayoutChangeEvent) => {
    const width = Math.ceil(event.nativeEvent.layout.width);
    // Covered by another screen it has none, and comes back as it was.
    if (width) this.setState(now => (now[part] === width ? null : { ...now, [part]: width }));
  };
  private handleOnRowLayout = this.measure('row');
  private handleOnTitleLayout = this.measure('title');
  private handleOnRightSideLayout = this.measure('rightSide');

  handleOnPressBack = () => {
    const { onPressClose, navigation } = this.props;
    if (onPressClose) onPressClose();
    else navigation?.goBack();
  };

  handleOnPressNotifications = () => {
    if (this.props.navigation) headerHost()?.openNotifications(this.props.navigation);
  };

  handleOnPressUser = async () => {
    const host = headerHost();
    const { navigation } = this.props;
    if (!host) return;
    // Outside a PIN focus a press never ends the session; it only opens the profile.
    if (!isPinFocus()) {
      if (navigation) host.openProfile(navigation);
      return;
    }
    // Asked before anything is ended, because afterwards it would be too late to stay.
    if (!(await host.canComeBack())) return this.askWhetherToClose();
    try {
      // The order of the operands matters: the host is asked about the shift only in the OPERATION
      // focus, so a POS session ends without that question.
      const working = session().getApplicationFocus() === ApplicationFocus.OPERATION && (await host.canClockOut());
      if (working) this.askForClockOut();
      else await host.endSession();
    } catch (failure) {
      this.presentFailure(failure);
    }
  };

  /** The queue at a till that nobody can open would be long. */
  private askWhetherToClose() {
    this.dialog.current?.present({
      title: texts.logout_no_network,
      buttonPositiveTitle: texts.logout_stay,
      buttonNegativeTitle: texts.logout_action,
      // Staying is the positive button and has no handler, so only this one signs out.
      buttonNegativeOnPress: () => this.endSession(),
    });
  }

  private askForClockOut() {
    const host = headerHost();
    const { navigation } = this.props;
    this.dialog.current?.present({
      title: texts.shift_clock_out_logout_optional,
      buttonPositiveTitle: texts.shift_close,
      buttonNegativeTitle: texts.logout_action,
      buttonPositiveOnPress: () => {
        // Where cash must be counted, only the count is opened here, and neither the shift nor the
        // session is ended. Otherwise the clock-out is handed over as the step before the end.
        if (host?.needsCashCount() && navigation) host.openCashCount(navigation);
        else this.endSession(() => host?.clockOut());
      },
      buttonNegativeOnPress: () => this.endSession(),
    });
  }

  /** Nobody must be caught in a session because the server cannot be reached. */
  private presentFailure(failure: unknown) {
    error('HeaderComponent/handleOnPressUser', failure);
    this.dialog.current?.present({
      title: connectionErrorTitle(failure),
      buttonPositiveTitle: texts.logout_action,
      buttonNegativeTitle: texts.word_cancel,
      // No clock-out is passed on, so after a failed one this button ends the session alone and
      // does not fail on the same step again.
      buttonPositiveOnPress: () => this.endSession(),
    });
  }

  private async endSession(before?: () => Promise<unknown> | undefined) {
    try {
      // The session ends only after this step has succeeded. If it rejects, the session stays open
      // and the dialog asks what to do.
      await before?.();
      await headerHost()?.endSession();
    } catch (failure) {
      this.presentFailure(failure);
    }
  }

  renderAvatar(followed: boolean) {
    const { testIDPrefix = 'header' } = this.props;
    return (
      <HeaderAvatar
        style={followed ? this.theme.ml8 : undefined}
        onPress={this.handleOnPressUser}
        testID={`${testIDPrefix}-button-user-press`}
      />
    );
  }

  renderButtonsBar(last: ReactNode) {
    const { showAvatar, disabledNotifications, testIDPrefix = 'header' } = this.props;
    // Without a host there is no bell either. The result also decides the avatar's margin below.
    const hasBell = !disabledNotifications && headerHost()?.hasNotifications();
    return (
      <View style={this.styles.bar} onLayout={this.handleOnRightSideLayout}>
        {showAvatar && this.renderAvatar(hasBell || !!last)}
        {hasBell && (
          <HeaderBell
            onPress={this.handleOnPressNotifications}
            testID={`${testIDPrefix}-button-notification-press-4`}
          />
        )}
        {last}
      </View>
    );
  }

  renderRightSide() {
    const { buttons, rightButton, showAvatar } = this.props;
    if (buttons) return this.renderButtonsBar(rightButton?.());
    // Nothing is drawn and so nothing is measured; rightSide stays at 0 if there were never any
    // controls.
    if (!rightButton && !showAvatar) return null;
    return (
      <View style={this.styles.controls} onLayout={this.handleOnRightSideLayout}>
        {showAvatar && this.renderAvatar(!!rightButton)}
        {rightButton?.()}
      </View>
    );
  }

  /**
   * Only the centred title passes onLayout. In the left layout the text may be shrunk by its
   * neighbours, and its width there would no longer tell how much room it wants.
   */
  renderTitle(onLayout?: (event: LayoutChangeEvent) => void) {
    const { title, lite } = this.props;
    if (!title) return null;
    return (
      <Text
        style={[this.styles.title_text, lite && liteStyles.title_text]}
        numberOfLines={1}
        ellipsizeMode="tail"
        onLayout={onLayout}
        accessibilityRole="header"
      >
        {title}
      </Text>
    );
  }

  renderSearch() {
    const props = this.props;
    return (
      <View style={this.styles.search_container}>
        <SearchHeaderComponent
          loading={props.searchLoading}
          onStart={props.onSearchStart}
          onChangeText={props.onSearchChangeText}
          placeholder={props.searchPlaceholder}
          autofocus={props.searchAutofocus}
          searchDelay={props.searchDelay}
          searchText={props.searchText}
          rounded={props.searchRounded}
          lite={props.lite}
          outlined={props.lite}
          style={this.styles.search}
          testIDPrefix={props.testIDPrefix}
        />
      </View>
    );
  }

  renderWithWayOut(type: CloseType) {
    const { fillSearch, alignLeft, backTestID } = this.props;
    const { row, title, rightSide } = this.state;
    const wayOut = (
      <CloseButtonComponent
        type={type}
        color={this.props.lite ? LitePalette.title : undefined}
        style={this.styles.leading}
        onPress={this.handleOnPressBack}
        testID={backTestID}
      />
    );
    // The controls count twice because a centred title must keep the same distance on both sides.
    // In a row of 390 with controls of 44, 2 * (44 + 28) is 144, so the minimum of 176 applies and
    // a title up to 214 stays centred. With controls of 100 it is 256, which leaves 134. As the
    // title's width is kept while it stands left, a wider row can centre it again.
    const left = fillSearch || alignLeft || title > row - Math.max(SIDES, 2 * (rightSide + GAPS));
    if (!left) {
      // The title lies across the whole row, so it must let presses through to the controls.
      return (
        <>
          <View style={[this.styles.title_center_container, { pointerEvents: 'none' }]}>
            {this.renderTitle(this.handleOnTitleLayout)}
          </View>
          {wayOut}
          {this.renderRightSide()}
        </>
      );
    }
    return (
      <>
        <View style={[this.styles.leading_group, fillSearch && this.styles.leading_group_search]}>
          {wayOut}
          {this.renderTitle()}
        </View>
        {fillSearch && this.renderSearch()}
        {this.renderRightSide()}
      </>
    );
  }

  renderSimple() {
    const { logo, buttons } = this.props;
    // In a row of 390, controls of 100 leave 190 in the middle, and the title is centred with 100
    // kept free on both sides. Controls of 160 leave 70, less than WORD, so it starts at the left
    // and keeps free only the right.
    const { row, rightSide } = this.state;
    const Logo = logo ? getLogo(this.colors, logo) : undefined;
    // A title alone stands in the middle of the bar, whatever stands at its end, while there is a middle.
    const place =
      row - 2 * rightSide < WORD
        ? ({ paddingRight: rightSide, alignItems: 'flex-start' } as const)
        : { paddingHorizontal: rightSide };
    // Used only without the button bar; beside the bar the title takes its place in the row's flow
    // and needs no reserved room.
    const room = { ...place, pointerEvents: 'none' } as const;
    return (
      <>
        {Logo ? (
          <Logo width={100} height={40} />
        ) : (
          <View style={buttons ? this.styles.title_container : [this.styles.title_center_container, room]}>
            {this.renderTitle()}
          </View>
        )}
        {this.renderRightSide()}
      </>
    );
  }

  renderUser() {
    const { rightButton } = this.props;
    // The logo is a picture, so the heading around it carries a spoken name.
    const Logo = getLogo(this.colors);
    return (
      <>
        {Logo && (
          <View role="heading" aria-label={texts.tab_home}>
            <Logo width={100} height={40} />
          </View>
        )}
        {this.renderButtonsBar(
          <>
            {rightButton?.()}
            {this.renderAvatar(!!rightButton)}
          </>,
        )}
      </>
    );
  }

  override render() {
    const { user, back, close, buttons, logo, lite } = this.props;
    // With several variants set, user wins over back and back over close, so exactly one layout is
    // drawn.
    const simple = !user && !back && !close;
    // Applies only to the simple layout without a button bar. There the title is out of the flow,
    // so the controls need row_end to reach the right edge, whereas a logo is in the flow and
    // centred.
    const place = logo ? this.styles.row_centered : this.styles.row_end;
    // The dialog is mounted in every layout, so its ref is there whichever variant has the avatar.
    return (
      <View style={[this.styles.container, lite && liteStyles.container]}>
        <DialogComponent ref={this.dialog} />
        <View style={[this.styles.row, simple && !buttons && place]} onLayout={this.handleOnRowLayout}>
          {user && this.renderUser()}
          {!user && back && this.renderWithWayOut(CloseType.CHEVRON_LEFT)}
          {!user && !back && close && this.renderWithWayOut(CloseType.CLOSE)}
          {simple && this.renderSimple()}
        </View>
        <View style={[this.styles.divider, lite && liteStyles.divider]} />
      </View>
    );
  }
}

export default withAppearance(HeaderComponent, styles);
