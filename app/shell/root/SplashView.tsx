/*
 * Shows the logo while the session is being started, and a message with a retry button once that
 * has failed. Mounting, the button and a returning network go through begin, which clears the
 * failure and runs start; the timed repeat runs start alone. The network watcher and the running
 * attempt share isBack, which decides between beginning again at once and waiting. A successful
 * attempt changes nothing in this view.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { splash } from '@/foundation/texts/splash';
import { device } from '@/platform/device';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { getLogo } from '@/ui/parts/logos/getLogo';
import { ApplicationManager } from '../session/ApplicationManager';
import { startSession } from '../session/startSession';
import styles from './SplashView.styles';

const texts = textsOf(logout, splash);

/** After a power cut, nobody stands before a display or a kiosk that is ready sooner than the network of the shop. */
const AGAIN_MS = 15_000;

/** Stands from the first moment until it is known who is signed in, and again whenever the device takes a new role. */
class SplashView extends ManagedComponent<object, { failed: boolean }> {
  override state = { failed: false };
  private unwatchNetwork?: () => void;
  /** The network came while an attempt was still failing without it. */
  private isBack = false;

  override componentDidMount() {
    this.begin();
    // The first word only says how it is.
    let wasConnected = true;
    this.unwatchNetwork = device.watchNetwork(({ isConnected }) => {
      // With the failure on screen, a report of being online starts an attempt without waiting for
      // the timer.
      if (isConnected && this.state.failed) this.begin();
      // Only a change counts: offline and then online during an attempt leaves true here, while a
      // first report of being online leaves the flag alone.
      if (isConnected !== wasConnected) this.isBack = isConnected;
      wasConnected = isConnected;
    });
  }

  override componentWillUnmount() {
    // Otherwise the watcher could still begin attempts for a view that is gone.
    this.unwatchNetwork?.();
    super.componentWillUnmount();
  }

  private begin = () => {
    this.setState({ failed: false });
    void this.start();
  };

  /**
   * A failure of startSession ends in the catch below, so begin need not wait for the result.
   */
  private async start(): Promise<void> {
    // Asked after the wait and again when the timer runs, so an attempt that no longer counts
    // neither shows its failure nor repeats itself.
    const current = this.turn('begin');
    // A return of the network noted during an earlier attempt must not cut short the wait after
    // this one.
    this.isBack = false;
    try {
      await startSession();
    } catch (failure) {
      error('SplashView/begin', failure);
      if (!current()) return;
      if (this.isBack) return this.begin();
      this.setState({ failed: true });
      // Runs start and not begin, so the message and its button stay in view during the repeat.
      this.later(AGAIN_MS, () => current() && this.start());
    }
  }

  private handleOnPressLogout = () => ApplicationManager.getInstance().logout();

  private renderFailure() {
    // Read at each drawing, so the wording follows the network of that moment and not that of the
    // failed attempt.
    const offline = !device.profile().online;
    return (
      <View style={this.styles.failure} role="alert" testID="splash-failed">
        <Text style={this.styles.failure_title_text}>
          {offline ? texts.splash_offline_title : texts.connection_error_title}
        </Text>
        <Text style={this.styles.failure_text}>
          {offline ? texts.splash_offline_text : texts.connection_error_subtitle}
        </Text>
        <ButtonComponent
          title={texts.word_retry}
          onPress={this.begin}
          style={this.styles.failure_button}
          testID="splash-retry"
        />
        {ApplicationManager.getInstance().isConnected() && (
          <LinkButtonComponent
            title={texts.logout_action}
            onPress={this.handleOnPressLogout}
            style={this.styles.failure_link}
            testID="splash-logout"
          />
        )}
      </View>
    );
  }

  override render() {
    // When this gives nothing, the box around it still keeps its size and the layout holds.
    const Logo = getLogo(this.colors);
    const { CURRENT_ENVIRONMENT: environment } = DeveloperConstants;
    return (
      <View style={this.styles.container} testID="splash">
        <View style={this.styles.image_logo_tandrel}>{Logo && <Logo width={90} height={90} />}</View>
        {this.state.failed ? (
          this.renderFailure()
        ) : (
          <ActivityIndicator style={this.styles.loading} size="large" color={this.colors.primaryAccent} />
        )}
        {environment === 'qa' && <Text style={this.styles.environment_text}>{environment}</Text>}
      </View>
    );
  }
}

export default withAppearance(SplashView, styles);
