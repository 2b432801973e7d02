import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { theme } from '../base/theme';
import SearchHeaderComponent, { type SearchHeaderProps } from '../headers/SearchHeaderComponent';

interface ListToolsProps {
  /** Without it there is no search. */
  search?: SearchHeaderProps;
  /** Above a table, which takes the full width. */
  table?: boolean;
  /** Above a lone column, also on wide screens: they stand over it. */
  column?: boolean;
  /** Chips or buttons that filter; they stand beside the search where there is room. */
  children?: ReactNode;
}

const styles = (colors: Palette) => ({
  container: {
    backgroundColor: colors.secondaryContent,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  lite: { backgroundColor: LitePalette.background, borderBottomColor: LitePalette.headerLine },
  wide: { flexDirection: 'row', alignItems: 'center', height: 64 },
  column: theme(colors).tablet_center,
  search: { marginVertical: 12 },
  search_above: { marginBottom: 0 },
  search_wide: { width: 400, marginVertical: 0, paddingRight: 0 },
  search_alone: { flex: 1, marginVertical: 0 },
  filters_wide: { flex: 1 },
});

/** The search of a list and its filters: one block with the header, closed by a line. */
class ListTools extends BaseComponent<ListToolsProps> {
  override render() {
    const { search, table, column, children } = this.props;
    const { wide } = this;
    const lite = isLiteFocus();
    const tools = (
      <>
        {search && (
          <SearchHeaderComponent
            {...search}
            lite={lite}
            outlined={lite}
            style={[
              this.styles.search,
              !!children && this.styles.search_above,
              wide
                ? column && !children
                  ? this.styles.search_alone
                  : this.styles.search_wide
                : !table && this.styles.column,
            ]}
          />
        )}
        {children && <View style={wide ? this.styles.filters_wide : !table && this.styles.column}>{children}</View>}
      </>
    );
    return (
      <View style={[this.styles.container, lite && this.styles.lite]}>
        <View style={wide && [this.styles.wide, column && this.styles.column]}>{tools}</View>
      </View>
    );
  }
}

export default withAppearance(ListTools, styles);
