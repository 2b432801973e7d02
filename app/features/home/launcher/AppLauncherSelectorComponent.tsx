/*
 * Draws the launcher as titled cards of app tiles and, as a row of a list, reports a height before
 * it is drawn. Both render and getSize start from getSections and getGridMetrics. A press goes out
 * through onPressApp together with the app that was shown. When no section is left, a search text
 * gets an empty message unless isQuiet is set; otherwise nothing is drawn.
 */
import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { isProfessionalHomeAppAllowed } from '@/shell/launcher/launcherPolicy';
import type { LauncherApp } from '@/shell/launcher/launcherTable';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { letterScale, lineScale } from '@/ui/base/letters';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { getGridMetrics, launcherHeight, TITLE_HEIGHT } from './launcherGrid';
import { launcherSections, type ShownApp, type ShownSection } from './launcherSections';

const texts = textsOf(launcher);

interface LauncherProps {
  /** Who sees which way; that of the first screen unless given. */
  isAllowed?: (app: LauncherApp) => boolean;
  /** Whether the person has anything to sell. */
  canAdd: boolean;
  /** Whether she can begin an appointment. */
  canBook?: boolean;
  query?: string;
  /** What there is to find, so that it is drawn again once the business or her role allows something else. */
  shown?: string;
  /** Says nothing when no feature is called so, since something else is. */
  isQuiet?: boolean;
  onPressApp: (app: ShownApp) => void;
  testIDPrefix?: string;
}

/**
 * Room for the empty message: 28 above, one line of 16 and 28 below make 72, so it changes
 * together with empty_text.
 */
const EMPTY_HEIGHT = 72;

/**
 * These numbers are added up again in launcherGrid and have to change with it: the tile's 8 above
 * the icon and the text's 6 below it are part of tileHeight, and the card's padding of 4 and
 * border of 1, above and below, make the 10 of CARD_EDGES.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start' },
  title: { height: TITLE_HEIGHT, justifyContent: 'flex-end', paddingBottom: 10 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.secondaryAccent },
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    paddingVertical: 4,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  tile: { alignItems: 'center', paddingTop: 8 },
  icon: { alignItems: 'center', justifyContent: 'center' },
  text: { marginTop: 6, fontFamily: FontFamily.regular, color: colors.primaryText, textAlign: 'center' },
  empty_text: {
    marginHorizontal: 24,
    marginVertical: 28,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 16,
    color: colors.secondaryText,
    textAlign: 'center',
  },
});

/** The way to every feature: sections of coloured icons, as far as the person may use them. */
class AppLauncherSelectorComponent extends RowComponent<LauncherProps> {
  getSections(): ShownSection[] {
    const { isAllowed = isProfessionalHomeAppAllowed, canAdd, canBook, query } = this.props;
    return launcherSections({ isAllowed, canAdd, canBook, query });
  }

  getSize() {
    // launcherHeight gives 0 without sections, and || then falls through to the message. These are
    // the same cases that render tells apart.
    return launcherHeight(this.getSections(), getGridMetrics()) || (this.saysNothingFound() ? EMPTY_HEIGHT : 0);
  }

  private saysNothingFound() {
    const { query, isQuiet } = this.props;
    // A query of spaces alone counts as no search.
    return !!query?.trim() && !isQuiet;
  }

  override getKey() {
    // Does not depend on the query or the sections, so the row keeps its key while they change.
    return 'launcher';
  }

  renderApp(app: ShownApp) {
    // The title may take two lines, for which tileHeight leaves room: 8 + 56 + 6 + 2 * 16 = 102 on
    // a phone.
    const { tile, tileHeight, icon, radius, fontSize, lineHeight } = getGridMetrics();
    const { testIDPrefix, onPressApp } = this.props;
    return (
      <Touchable
        key={app.id}
        style={[this.styles.tile, { width: tile, height: tileHeight * letterScale() }]}
        accessibilityLabel={app.title}
        onPress={() => onPressApp(app)}
        testID={testIDPrefix && `${testIDPrefix}-${app.id}`}
      >
        <View
          style={[
            this.styles.icon,
            {
              width: icon,
              height: icon,
              borderRadius: radius,
              backgroundColor: underWhite(this.colors[app.colorKey], 'marks'),
            },
          ]}
        >
          <Icon name={app.icon} size={Math.round(icon / 2)} color={this.colors.textOnDark} />
        </View>
        <Text
          style={[this.styles.text, { maxWidth: tile, fontSize, lineHeight: lineHeight * lineScale() }]}
          numberOfLines={2}
        >
          {app.title}
        </Text>
      </Touchable>
    );
  }

  override render() {
    // The border takes 1 on each side, hence padding - 1 below. With a window of 390 a section is
    // 358 wide and its card 342; less border and padding 334 remain, which hold four tiles of 83.
    const { inset, margin, padding, section: width } = getGridMetrics();
    const sections = this.getSections();
    if (!sections.length)
      return this.saysNothingFound() ? <Text style={this.styles.empty_text}>{texts.launcher_search_empty}</Text> : null;
    return (
      <View style={[this.styles.container, { paddingHorizontal: inset }]}>
        {sections.map(({ id, title, apps }) => (
          <View key={id} style={{ width, paddingHorizontal: margin }}>
            <View style={this.styles.title}>
              <Text style={this.styles.title_text} accessibilityRole="header" numberOfLines={1}>
                {title}
              </Text>
            </View>
            <View style={[this.styles.card, { paddingHorizontal: padding - 1 }]}>
              {apps.map(app => this.renderApp(app))}
            </View>
          </View>
        ))}
      </View>
    );
  }
}

export default withAppearance(AppLauncherSelectorComponent, styles);
