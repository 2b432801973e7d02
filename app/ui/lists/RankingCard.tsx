/*
 * Shows a titled card of numbered rows, each with a name, a text, an amount and perhaps a badge.
 * The order of the rows given is the ranking: nothing is sorted here, and a row's number is its
 * index plus one. The heading has its own link and press handler, apart from those of the rows.
 * With no rows, a placeholder stands under the heading if one was given.
 */
import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import SectionActionHeaderComponent from '../headers/SectionActionHeaderComponent';
import EmptySectionComponent from '../parts/EmptySectionComponent';

export interface Ranked {
  name: string;
  text: string;
  amount: string;
  /** What makes it urgent. */
  badge?: string;
  /**
   * Without it the row is drawn the same but disabled.
   */
  onPress?: () => void;
}

interface RankingCardProps {
  title: string;
  /** Leads to all of them. */
  link?: string;
  /**
   * Belongs to the heading; rows bring their own handler.
   */
  onPress?: () => void;
  rows: readonly Ranked[];
  /** What stands there while there is none. */
  empty?: { icon: string; title: string };
  /**
   * Every row carries it unchanged, while the heading adds a suffix: "top" gives "top-all".
   */
  testID?: string;
}

/**
 * The shared elevation is spread first, so the card's own colour and border win over it. The empty
 * style drops both again, because the placeholder already stands inside the card's frame. A line's
 * left margin of 52 is the row's padding of 12, the rank's width of 28 and the gap of 12, so lines
 * begin where the names do.
 */
const styles = (colors: Palette) => ({
  rows: {
    ...theme(colors).elevation2,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  empty: { backgroundColor: colors.transparent, borderWidth: 0 },
  // In the card: beside each other on the ground, one column's link would seem to belong to the next one's title.
  title: { height: 56, paddingBottom: 11, paddingHorizontal: 16 },
  row: { height: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 12, paddingRight: 16 },
  line: { height: 1, marginLeft: 52, backgroundColor: colors.borderContent },
  line_first: { marginLeft: 0 },
  rank: { width: 28, textAlign: 'center', fontFamily: FontFamily.bold, fontSize: 16, color: colors.thirdText },
  name: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 13, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  amount: { fontFamily: FontFamily.bold, fontSize: 15, color: colors.primaryText },
  badge: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    backgroundColor: underWhite(colors.destructive),
    borderRadius: 4,
  },
  badge_text: { fontFamily: FontFamily.medium, fontSize: 11, color: colors.textOnDark },
});

/** Who or what comes first: a card as wide as the chart above it. */
class RankingCard extends BasePureComponent<RankingCardProps> {
  /**
   * An arrow field keeps its this when handed straight to map, which passes the index as place.
   * Each row draws the line above itself: at place 0 it runs the full width and parts the heading
   * from the rows, and later ones are indented. No line follows the last row. The place in the key
   * keeps equal names apart, but also means that a row which changes rank is mounted anew.
   */
  private renderRow = ({ name, text, amount, badge, onPress }: Ranked, place: number) => (
    // Two customers may share a name.
    <View key={`${place} ${name}`}>
      <View style={[this.styles.line, !place && this.styles.line_first]} />
      <Touchable style={this.styles.row} disabled={!onPress} onPress={onPress} testID={this.props.testID}>
        <Text style={this.styles.rank}>{place + 1}</Text>
        <View style={this.theme.flex_1}>
          <Text style={this.styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {text}
          </Text>
        </View>
        <View style={this.styles.end}>
          <Text style={this.styles.amount}>{amount}</Text>
          {badge && (
            <View style={this.styles.badge}>
              <Text style={this.styles.badge_text}>{badge}</Text>
            </View>
          )}
        </View>
      </Touchable>
    </View>
  );

  /**
   * The placeholder's height and style come after the spread, so the card's values hold whatever
   * the object brings. Without rows and without a placeholder, only the heading remains.
   */
  override render() {
    const { title, link, onPress, rows, empty, testID } = this.props;
    return (
      <View style={[this.styles.rows, this.wide && this.theme.flex_1]}>
        <SectionActionHeaderComponent
          title={title}
          link={link}
          onPress={onPress}
          style={this.styles.title}
          testID={testID && `${testID}-all`}
        />
        {rows.map(this.renderRow)}
        {empty && !rows.length && <EmptySectionComponent {...empty} height={160} style={this.styles.empty} />}
      </View>
    );
  }
}

export default withAppearance(RankingCard, styles);
