/*
 * Shows a wash whose command failed or went unanswered, and offers the ways out of that. The text,
 * the icon and the set of buttons follow from the outcome and from whether a command is on its
 * way. The card keeps no state and settles nothing itself: a press hands the wash to a callback,
 * and the card stays for as long as its parent renders it.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tunnelStation } from '@/foundation/texts/workstations/tunnelStation';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Icon } from '@/ui/parts/Icon';
import type { StartedWash } from './StartedWashes';

const texts = textsOf(tunnelStation);

interface Props {
  /**
   * `about` and `name` make up the second line; one that is empty or null is left out together
   * with its separator.
   */
  wash: StartedWash;
  /**
   * Takes precedence over the outcome: a spinner and the sending text appear, and the buttons are
   * disabled.
   */
  loading: boolean;
  onAgain: (wash: StartedWash) => void;
  onPutBack: (wash: StartedWash) => void;
  /**
   * Offered only while it is unsure, since a command that failed never began.
   */
  onRuns: (wash: StartedWash) => void;
}

/**
 * Buttons grow from 130 and wrap: three of them with two gaps need 3 × 130 + 2 × 12 = 414, and on
 * a narrower card the last one moves to a new row.
 */
const styles = (colors: Palette) => ({
  container: {
    gap: 12,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 2,
    borderColor: colors.aux03,
    borderRadius: 8,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 4 },
  reason: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  about: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1, flexBasis: 130 },
});

/** A paid wash of which it is not certain that it runs: it stays until somebody has said what became of it. */
class UnsureWashCard extends BasePureComponent<Props> {
  override render() {
    const { wash, loading, onAgain, onPutBack, onRuns } = this.props;
    // Anything but `failed` counts as unsure here, even `sending` when nothing is loading.
    const isUnsure = !loading && wash.outcome !== 'failed';
    // Spread before the button's own props, so that sending again can replace `inverse`: it is
    // inverse while the outcome is unsure, and stands out from the others after a failure.
    const other = { inverse: true, disabled: loading, style: this.styles.button };
    return (
      <View style={this.styles.container} role="alert" testID="tunnel-trouble">
        <View style={this.styles.head}>
          {loading ? <ActivityIndicator /> : <Icon name="alert-outline" size={32} color={this.colors.aux03} />}
          <View style={this.styles.texts}>
            <Text style={this.styles.reason}>
              {loading
                ? texts.workstation_tunnel_sending
                : isUnsure
                  ? texts.workstation_tunnel_unsure
                  : texts.workstation_tunnel_failed}
            </Text>
            <Text style={this.styles.about}>{[wash.about, wash.name].filter(Boolean).join(' · ')}</Text>
          </View>
        </View>
        <View style={this.styles.buttons}>
          {isUnsure && (
            <ButtonComponent
              title={texts.workstation_tunnel_runs}
              {...other}
              onPress={() => onRuns(wash)}
              testID="tunnel-runs"
            />
          )}
          <ButtonComponent
            title={texts.workstation_tunnel_put_back}
            {...other}
            onPress={() => onPutBack(wash)}
            testID="tunnel-put-back"
          />
          <ButtonComponent
            title={texts.workstation_tunnel_again}
            {...other}
            inverse={isUnsure}
            onPress={() => onAgain(wash)}
            testID="tunnel-again"
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(UnsureWashCard, styles);
