import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import type { Row } from './RowComponent';

/**
 * What lies under the rows of a list: one ground from edge to edge of a phone, a card in the column of a tablet, stripes
 * under a table, or a tile under each cell of several columns.
 */
export type Ground = 'edges' | 'card' | 'stripes' | 'tiles';

/** Between two tiles. */
export const TILE_GAP = 12;

interface Dress {
  ground: Ground;
  /** Its place under its title, from 0. */
  place: number;
  /** The next one is a title, or nothing. */
  last: boolean;
  /** Where the line to the next row begins. */
  lineFrom: number;
  /** The next step with the record, at the end of the row. */
  end?: ReactNode;
}

interface RowGroundProps extends Dress {
  row: Row;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', alignItems: 'center', backgroundColor: colors.secondaryContent },
  lite: { backgroundColor: LitePalette.background },
  edges_last: { borderBottomWidth: 1, borderBottomColor: colors.borderContent },
  odd_stripe: { backgroundColor: colors.transparent },
  card: { borderLeftWidth: 1, borderRightWidth: 1, borderColor: colors.borderContent, overflow: 'hidden' },
  card_first: { borderTopWidth: 1, borderTopLeftRadius: 8, borderTopRightRadius: 8 },
  card_last: { borderBottomWidth: 1, borderBottomLeftRadius: 8, borderBottomRightRadius: 8 },
  tile: {
    marginHorizontal: TILE_GAP / 2,
    marginBottom: TILE_GAP,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  row: { flex: 1 },
  end: { minWidth: 92 + 24, paddingRight: 24 },
  line: { position: 'absolute', right: 0, bottom: 0, height: 1, backgroundColor: colors.borderContent },
  line_lite: { backgroundColor: LitePalette.line },
});

class RowGround extends BasePureComponent<RowGroundProps> {
  override render() {
    const { row, ground, place, last, lineFrom, end } = this.props;
    const card = ground === 'card';
    const lite = isLiteFocus();
    return (
      <View
        style={[
          this.styles.container,
          lite && this.styles.lite,
          ground === 'stripes' && place % 2 === 1 && this.styles.odd_stripe,
          ground === 'edges' && last && this.styles.edges_last,
          ground === 'tiles' && this.styles.tile,
          card && [this.styles.card, place === 0 && this.styles.card_first, last && this.styles.card_last],
        ]}
      >
        <View style={this.styles.row}>{row.renderComponent()}</View>
        {end && <View style={this.styles.end}>{end}</View>}
        {(ground === 'edges' || card) && !last && (
          <View style={[this.styles.line, lite && this.styles.line_lite, { left: lineFrom }]} />
        )}
      </View>
    );
  }
}

const Grounded = withAppearance(RowGround, styles);

/** A record's row on the ground of its list, parted from the next one. */
export class DressedRow implements Row {
  constructor(
    readonly row: Row,
    readonly dress: Dress,
  ) {}

  getSize() {
    return this.row.getSize() + (this.dress.ground === 'tiles' ? TILE_GAP : 0);
  }
  getKey() {
    return this.row.getKey?.();
  }
  renderComponent() {
    return <Grounded row={this.row} {...this.dress} />;
  }
}
