/*
 * Wraps a screen whose code is fetched separately and shows a card with a retry button when that
 * code is missing or the screen throws while rendering. `renderScreen` decides between the two
 * from `fetchedScreen` and the `broken` flag. A retry, by button or by the network's return,
 * fetches the file and clears the flag, which renders again. The frame also restores the focus and
 * announces the page when the screen is returned to. `frameOf` hands out one such wrapper per
 * screen.
 */
import React, { type ComponentType } from 'react';
import { View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { screen } from '@/foundation/texts/screen';
import { splash } from '@/foundation/texts/splash';
import { device } from '@/platform/device';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { rememberFocus } from '@/ui/sheets/focus';
import type { Screens } from '../navigation/Screens';
import { fetchedScreen, fetchScreen } from '../navigation/screenFiles';
import { SlipGuard } from './SlipGuard';
import { tellScreen } from './tellScreen';

const texts = textsOf(screen, splash);

interface FrameProps extends ScreenProps {
  screen: Screens;
}

/** Stands around each screen. One that could not be fetched, or that broke, leaves a way back and another try. */
class ScreenFrame extends BaseComponent<FrameProps, { broken: boolean }> {
  /**
   * React calls this for errors thrown while the screen below renders, not for those in its event
   * handlers. `componentDidCatch` then reports the same failure.
   */
  static getDerivedStateFromError = () => ({ broken: true });
  override state = { broken: false };
  private page = React.createRef<View>();
  private unwatchNetwork?: () => void;
  /** To whatever led away from here: nobody starts at the top again after each row. */
  private returnFocus?: ReturnType<typeof rememberFocus>;

  override componentDidMount() {
    const { navigation } = this.props;
    navigation.addListener('blur', () => {
      this.returnFocus = rememberFocus();
    });
    navigation.addListener('focus', () => {
      // At the first focus nothing has been remembered yet, hence the optional call.
      this.returnFocus?.(null);
      tellScreen(this.page.current);
    });
    // A screen that is here already needs no network to appear. Otherwise each report of a
    // connection tries again, until the frame unmounts.
    if (fetchedScreen(this.props.screen)) return;
    this.unwatchNetwork = device.watchNetwork(({ isConnected }) => {
      if (isConnected) this.handleOnPressRetry();
    });
  }

  override componentWillUnmount() {
    this.unwatchNetwork?.();
  }

  override componentDidCatch(failure: unknown) {
    error(`ScreenFrame/${this.props.screen}`, failure);
  }

  handleOnPressRetry = async () => {
    try {
      await fetchScreen(this.props.screen);
      // Needed even when `broken` was false already: the file's arrival alone renders nothing, and
      // this makes `renderScreen` look for it again. After a crash it mounts the screen afresh. If
      // the fetch fails, the card stays and can be pressed again.
      this.setState({ broken: false });
    } catch (failure) {
      error('ScreenFrame/handleOnPressRetry', failure);
    }
  };

  /**
   * The outer view stays the same for screen and failure card, so `page` has something to point to
   * in both cases.
   */
  override render() {
    return (
      <View ref={this.page} style={this.theme.flex_1} role="main">
        <SlipGuard navigation={this.props.navigation}>{this.renderScreen()}</SlipGuard>
      </View>
    );
  }

  private renderScreen() {
    // `screen` is the frame's own; the screen itself gets the remaining props.
    const { screen, ...props } = this.props;
    const Screen = fetchedScreen(screen);
    if (Screen && !this.state.broken) return <Screen {...props} />;
    const { navigation } = props;
    // Being offline explains only a file that is missing. A screen that was fetched and then broke
    // gets the general text, even without a network.
    const offline = !Screen && !device.profile().online;
    return (
      <InfoCardComponent
        icon="alert-circle-outline"
        title={offline ? texts.splash_offline_title : texts.connection_error_title}
        subtitle={offline ? texts.splash_offline_text : texts.screen_not_opened}
        buttonTitle={texts.word_retry}
        onPress={this.handleOnPressRetry}
        secondaryButtonTitle={navigation.canGoBack() ? texts.word_back : undefined}
        onSecondaryPress={navigation.goBack}
        style={{ backgroundColor: this.colors.primaryBackground }}
        testID="screen-failed"
        buttonTestID="screen-failed-retry"
      />
    );
  }
}

const Frame = withAppearance(ScreenFrame);
const frames = new Map<Screens, ComponentType<any>>();

/** The same component at every call; with another one the open screen would start afresh. */
export function frameOf(screen: Screens): ComponentType<any> {
  let frame = frames.get(screen);
  // The first call for a screen stores its wrapper, and a second call finds that one in the map.
  // `screen` comes after the spread, so no prop of that name can replace it.
  if (!frame) frames.set(screen, (frame = (props: ScreenProps) => <Frame {...props} screen={screen} />));
  return frame;
}
