/*
 * Wraps each screen so that a failed fetch or a failed render ends in a card with a retry button.
 * `render` takes the screen from those already fetched, and `broken` overrides it once something
 * below has thrown. `frameOf` binds the shared `Frame` to one screen and keeps the result for
 * later calls.
 */
import type { ComponentType } from 'react';
import { error } from '@/foundation/errors';
import { texts } from '@/foundation/Localization';
import { BaseComponent, withAppearance } from '@/ui/BaseComponent';
import InfoCardComponent from '@/ui/InfoCardComponent';
import type { ScreenProps } from '@/ui/ScreenComponent';
import type { Screens } from './Screens';
import { fetchedScreen, fetchScreen } from './screenFiles';

interface FrameProps extends ScreenProps {
  screen: Screens;
}

/** Stands around each screen. One that could not be fetched, or that broke, leaves a way back and another try. */
class ScreenFrame extends BaseComponent<FrameProps, { broken: boolean }> {
  /**
   * React calls this when something below throws while rendering; `componentDidCatch` then only
   * reports the failure.
   */
  static getDerivedStateFromError = () => ({ broken: true });
  override state = { broken: false };

  override componentDidCatch(failure: unknown) {
    error(`ScreenFrame/${this.props.screen}`, failure);
  }

  handleOnPressRetry = async () => {
    try {
      await fetchScreen(this.props.screen);
      // Cleared only after the fetch has succeeded, so a failed try leaves the card standing. The
      // screen is then mounted anew and may break again.
      this.setState({ broken: false });
    } catch (failure) {
      error('ScreenFrame/handleOnPressRetry', failure);
    }
  };

  override render() {
    const { screen, ...props } = this.props;
    const Screen = fetchedScreen(screen);
    if (Screen && !this.state.broken) return <Screen {...props} />;
    const { navigation } = props;
    return (
      <InfoCardComponent
        icon="alert-circle-outline"
        title={texts.connection_error_title}
        subtitle={texts.screen_not_opened}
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
  if (!frame) frames.set(screen, (frame = (props: ScreenProps) => <Frame {...props} screen={screen} />));
  return frame;
}
