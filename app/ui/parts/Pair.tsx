import { Children, type ReactNode } from 'react';
import { View } from 'react-native';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { COLUMN_WIDTH } from '../base/theme';

interface PairProps {
  /** The first is short, as a ZIP code before its city. */
  shortFirst?: boolean;
  children: ReactNode;
}

const styles = {
  container: { gap: 16 },
  container_beside: { flexDirection: 'row' },
  field: { flex: 1, flexBasis: 0 },
  field_short: { maxWidth: 160 },
} as const;

/** Two fields that people say together: on one line where the column is wide, else one below the other. */
class Pair extends BaseComponent<PairProps> {
  override render() {
    const { shortFirst, children } = this.props;
    const beside = this.theme.tablet_dimension_width.width === COLUMN_WIDTH;
    return (
      <View style={[styles.container, beside && styles.container_beside]}>
        {Children.map(Children.toArray(children), (child, place) => (
          <View style={beside && [styles.field, shortFirst && place === 0 && styles.field_short]}>{child}</View>
        ))}
      </View>
    );
  }
}

export default withAppearance(Pair);
