import { View } from 'react-native';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AlertCardComponent, { ALERT_CARD_HEIGHT } from '@/ui/parts/AlertCardComponent';

type Card = Omit<ConstructorParameters<typeof AlertCardComponent>[0], 'style'>;

const GAP = 16;
const columns = () => (isTabletHorizontal() ? 2 : 1);

const styles = () => ({
  container: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, paddingHorizontal: 24 },
  card: { flexGrow: 1, flexBasis: columns() === 2 ? '40%' : '100%', marginBottom: GAP },
});

/** What keeps money from coming, before everything else. */
class HomeRequirementRowComponent extends RowComponent<{ cards: Card[] }> {
  getSize() {
    return Math.ceil(this.props.cards.length / columns()) * (ALERT_CARD_HEIGHT + GAP);
  }

  override render() {
    return (
      <View style={[this.styles.container, { height: heightOfRow(this) }]}>
        {this.props.cards.map(card => (
          <AlertCardComponent key={card.title} {...card} style={this.styles.card} />
        ))}
      </View>
    );
  }
}

export default withAppearance(HomeRequirementRowComponent, styles);
