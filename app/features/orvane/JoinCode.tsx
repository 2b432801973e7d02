/*
 * Shows a code in large letters beside a button that copies it, with a hint below. The code passes
 * through formatCode for the screen but is copied exactly as it was given. Nothing here changes
 * after a press, so it is the parent that tells the user, through onCopied.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orvane } from '@/foundation/texts/orvanes/orvane';
import { handover } from '@/platform/handover';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import HintText from '@/ui/parts/HintText';
import { formatCode } from './formatCode';

const texts = textsOf(orvane);

interface JoinCodeProps {
  code: string;
  /** Said once it can be pasted elsewhere. */
  onCopied: () => void;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 16 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  code: { fontFamily: FontFamily.bold, fontSize: 28, letterSpacing: 2, color: colors.primaryText },
});

/** What managers tell people who are to join, large enough to be read out. */
class JoinCode extends BaseComponent<JoinCodeProps> {
  /**
   * An arrow field, so it keeps its this when the button calls it. If copying fails, the empty
   * second handler takes the rejection: onCopied is not called and no unhandled rejection remains.
   */
  handleOnPressCopy = () => handover.copy(this.props.code).then(this.props.onCopied, () => {});

  override render() {
    return (
      <View style={this.styles.container}>
        <View style={this.styles.line}>
          <Text style={this.styles.code} selectable testID="orvane-code">
            {formatCode(this.props.code)}
          </Text>
          <IconButton
            icon="content-copy"
            label={texts.orvane_code_copy}
            onPress={this.handleOnPressCopy}
            testID="orvane-code-copy"
          />
        </View>
        <HintText text={texts.orvane_code_hint} />
      </View>
    );
  }
}

export default withAppearance(JoinCode, styles);
