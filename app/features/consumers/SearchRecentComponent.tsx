/*
 * Draws one past search term as a tappable row of fixed height for a list. The term is both what
 * is shown and the identity of the row, and a tap hands it back through onPress, so the row keeps
 * no state and leaves the searching to its owner.
 */
import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface SearchRecentProps {
  term: string;
  onPress: (term: string) => void;
}

/**
 * The container style and getSize share this number, so the height that is drawn and the height
 * the list is told stay equal.
 */
const HEIGHT = 58;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** Something that was searched for before, to search for it again. */
class SearchRecentComponent extends RowComponent<SearchRecentProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * Two rows with the same term would get the same key, so a list needs each term once.
   */
  override getKey() {
    return this.props.term;
  }

  override render() {
    const { term, onPress } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(term)} testID={`search-explorer-recent-${term}`}>
        <Icon name="history" size={26} color={this.colors.secondaryText} />
        <Text style={this.styles.text} numberOfLines={2}>
          {term}
        </Text>
        <Icon name="arrow-top-left" size={22} color={this.colors.secondaryText} />
      </Touchable>
    );
  }
}

export default withAppearance(SearchRecentComponent, styles);
