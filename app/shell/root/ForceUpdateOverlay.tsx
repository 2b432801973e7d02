/*
 * Asks once, on mounting, whether the server requires a newer build, and if so lays a full window
 * over the application. The answer lives in `requireUpdate`, which nothing sets back to false, so
 * the window stays for as long as the component does. Its one button leads to the update: a reload
 * in the browser, a store page elsewhere.
 */
import { Linking, Modal, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { tandrel } from '@/foundation/texts/tandrel';
import { device } from '@/platform/device';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { ApplicationManager } from '../session/ApplicationManager';

const texts = textsOf(tandrel);

/** Covers everything when the server no longer speaks with this build. Only the store's newer one opens again. */
class ForceUpdateOverlay extends BaseComponent<object, { requireUpdate: boolean }> {
  override state = { requireUpdate: false };
  /**
   * The answer may come after the component is gone; this flag lets `checkVersion` drop it.
   */
  private unmounted = false;

  override componentDidMount() {
    this.checkVersion();
  }

  override componentWillUnmount() {
    this.unmounted = true;
  }

  /**
   * A failed request is only reported: `requireUpdate` stays false, and people can go on working
   * without an answer.
   */
  checkVersion = async () => {
    try {
      const { requireUpdate } = await ApplicationManager.getInstance().retrieveServerVersion();
      if (requireUpdate && !this.unmounted) this.setState({ requireUpdate });
    } catch (failure) {
      error('ForceUpdateOverlay/checkVersion', failure);
    }
  };

  /** In the browser the newest build is one reload away. */
  handleOnPressUpdate = () => {
    // Whatever is neither 'web' nor 'ios' is sent to the Android address.
    const { platform } = device.profile();
    if (platform === 'web') globalThis.location.reload();
    else Linking.openURL(platform === 'ios' ? texts.tandrel_ios_url : texts.tandrel_android_url);
  };

  override render() {
    if (!this.state.requireUpdate) return null;
    // The empty `onRequestClose` keeps Android's back button from closing the window.
    return (
      <Modal animationType="fade" transparent={false} statusBarTranslucent onRequestClose={() => {}}>
        <View style={{ flex: 1, justifyContent: 'center', backgroundColor: this.colors.primaryBackground }}>
          <InfoCardComponent
            icon="download-box-outline"
            title={texts.tandrel_version}
            subtitle={texts.tandrel_version_text}
            buttonTitle={texts.word_update}
            onPress={this.handleOnPressUpdate}
            testID="force-update"
            buttonTestID="force-update-action"
          />
        </View>
      </Modal>
    );
  }
}

export default withAppearance(ForceUpdateOverlay);
