import { Text, View } from 'react-native';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(sale);

const styles = (colors: Palette) => ({
  container: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    paddingHorizontal: 20,
    backgroundColor: colors.primaryContent,
  },
  texts: { flex: 1 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, lineHeight: 20, color: colors.primaryText },
});

interface Props {
  isCutOff: boolean;
  /** The sale is for somebody whose membership only the cloud would know. */
  mayBeMember: boolean;
}

/** Says that the till works without a network, and how many sales the cloud has still to hear of. */
class OfflineNotice extends ManagedComponent<Props, { waiting: number }> {
  override state = { waiting: 0 };

  override componentDidMount() {
    this.releases.add(LiteCheckoutManager.getInstance().watch(() => this.count()));
    this.count();
  }

  private count() {
    const isCurrent = this.turn('count');
    LiteCheckoutManager.getInstance()
      .getPendingCount()
      .then(
        waiting => isCurrent() && this.setState({ waiting }),
        failure => error('OfflineNotice/count', failure),
      );
  }

  override render() {
    const { isCutOff, mayBeMember } = this.props;
    const { waiting } = this.state;
    if (!isCutOff && !waiting) return null;
    const count =
      waiting === 1 ? texts.sale_offline_one_waits : fillText(texts.sale_offline_several_wait, { count: waiting });
    return (
      <View style={this.styles.container} role="status" testID="order-sale-offline">
        <Icon name="cloud-off-outline" size={20} color={this.colors.iconSecondary} />
        <View style={this.styles.texts}>
          {isCutOff && <Text style={this.styles.text}>{texts.sale_offline}</Text>}
          {isCutOff && mayBeMember && <Text style={this.styles.text}>{texts.sale_offline_member}</Text>}
          {waiting > 0 && <Text style={this.styles.text}>{count}</Text>}
        </View>
      </View>
    );
  }
}

export default withAppearance(OfflineNotice, styles);
