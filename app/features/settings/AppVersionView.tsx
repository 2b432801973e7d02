/*
 * Shows the app's name, version and build under its logo, and copies a longer description that
 * also names the platform and the device. Both the page and the copied text take their numbers
 * from the device profile, read anew at each render and each press, so nothing is held in state.
 */
import { Text, View } from 'react-native';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { version } from '@/foundation/texts/version';
import { device } from '@/platform/device';
import { handover } from '@/platform/handover';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent } from '@/ui/base/ScreenComponent';
import OptionCardComponent from '@/ui/controls/OptionCardComponent';
import { getLogo } from '@/ui/parts/logos/getLogo';

const texts = textsOf(version);

/**
 * A function of the palette, handed to withAppearance at the end of the file; the render method
 * reads the result as this.styles.
 */
const styles = (colors: Palette) => ({
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
  title: { marginTop: 12, fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.secondaryText },
  rights: { fontFamily: FontFamily.regular, fontSize: 12, textAlign: 'center', color: colors.secondaryText },
  card: { width: '100%', maxWidth: 420, marginTop: 12 },
});

/** Which version runs here. */
class AppVersionView extends ScreenComponent {
  handleOnPressCopy = () =>
    this.act(
      'AppVersionView/copy',
      () => {
        // Renamed to number because version is already the name of the imported texts; the render
        // method does the same.
        const { version: number, buildNumber, platform, platformVersion, manufacturer, model } = device.profile();
        // The text has three lines, such as a name with 2.1.0 (57), then platform and its version,
        // then manufacturer and model.
        const lines = [`${DeveloperConstants.APP_NAME} ${number} (${buildNumber})`, `${platform} ${platformVersion}`];
        // Returned so that act receives the outcome of the copying; the message of success is
        // passed separately as its third argument.
        return handover.copy([...lines, `${manufacturer} ${model}`].join('\n'));
      },
      () => this.toastComponent.current?.present(texts.version_copied, 'positive'),
    );

  override render() {
    const { APP_NAME: name } = DeveloperConstants;
    const { version: number, buildNumber } = device.profile();
    // There may be no logo to draw, so the markup below checks before it renders one.
    const Logo = getLogo(this.colors);
    return this.frame(
      { close: true, testIDPrefix: 'app-version', backTestID: 'app-version-close' },
      <View style={this.styles.content}>
        {Logo && <Logo width={180} height={60} />}
        <Text style={this.styles.title}>{name}</Text>
        <Text style={this.styles.text} testID="app-version-number">
          {fillText(texts.version_number, { version: number, build: buildNumber })}
        </Text>
        <Text style={this.styles.rights}>
          {fillText(texts.version_rights, { year: String(new Date().getFullYear()), name })}
        </Text>
        <OptionCardComponent
          title={texts.version_copy}
          subtitle={texts.version_copy_text}
          icon="content-copy"
          onPress={this.handleOnPressCopy}
          style={this.styles.card}
          testID="app-version-copy"
        />
      </View>,
    );
  }
}

export default withAppearance(AppVersionView, styles);
