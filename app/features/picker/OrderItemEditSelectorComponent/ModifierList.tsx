/*
 * Draws groups of modifiers as one scrolling list, with a title of fixed height before the
 * modifiers of each group. Rows are kept for as long as groups and columns stay the same, and they
 * fetch the current props through a function when they draw or are pressed. Choices come down as
 * details and presses go up through onAdd and onRemove; the list stores no choice itself. A parent
 * with a ref can also turn a scroll offset into a group id and the other way round.
 */
import React, { type ReactElement, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import ItemModifierGroupHeaderComponent from '@/features/picker/cells/ItemModifierGroupHeaderComponent';
import ItemModifierQuantityCellComponent from '@/features/picker/cells/ItemModifierQuantityCellComponent';
import { getContainerHeight } from '@/features/picker/cells/ItemModifierQuantityCellComponent.styles';
import { toAmount } from '@/models/amounts';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { Currency } from '@/models/places/Currency';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import { layoutRows } from '@/ui/lists/rowLayout';
import { type Details, isRequired, quantityOfGroup, quantityOfModifier } from './modifiers';

/**
 * The choices belong to whoever passes them in. Hand over the same groups array until its content
 * changes, since its identity decides whether the rows are rebuilt.
 */
export interface ModifierChoices {
  groups: readonly ItemModifierGroup[];
  details: Details;
  currency: Currency | null;
  onAdd: (modifier: ItemModifier, group: ItemModifierGroup) => void;
  onRemove: (modifier: ItemModifier) => void;
}

interface ModifierListProps extends ModifierChoices {
  columns: number;
  header?: ReactNode;
  /** How much of the list's height the header takes. */
  headerHeight?: number;
  onScroll?: (offset: number) => void;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
}

/**
 * Serves both as the size a title row reports and as the height it is drawn with. If the two
 * differed, the computed tops of the groups would drift from what is on screen.
 */
const TITLE_HEIGHT = 60;

/** Rows read what is chosen while they are drawn, so a choice needs no new rows. */
class GroupRow implements Row {
  constructor(
    readonly group: ItemModifierGroup,
    private readonly choices: () => ModifierChoices,
  ) {}
  getSize = () => TITLE_HEIGHT;
  getKey = () => `group ${this.group.id}`;
  renderComponent(): ReactElement {
    const quantity = quantityOfGroup(this.choices().details, this.group);
    return (
      <ItemModifierGroupHeaderComponent
        itemModifierGroup={this.group}
        quantity={quantity}
        style={{ height: TITLE_HEIGHT }}
      />
    );
  }
}

class ModifierRow implements Row {
  constructor(
    private readonly modifier: ItemModifier,
    private readonly group: ItemModifierGroup,
    private readonly choices: () => ModifierChoices,
    private readonly style: ViewStyle | undefined,
  ) {}
  getSize = getContainerHeight;
  /**
   * The group's id is part of the key, so a modifier that two groups offer still gets two
   * different keys.
   */
  getKey = () => `modifier ${this.group.id} ${this.modifier.id}`;
  /**
   * The callback is looked up at the press, so a new onAdd from the parent needs no new rows.
   */
  private add = () => this.choices().onAdd(this.modifier, this.group);
  private remove = () => this.choices().onRemove(this.modifier);
  renderComponent(): ReactElement {
    const { details, currency } = this.choices();
    // A group with a maximum of 1 is a choice of one, whatever maximum the modifier has itself. If
    // the group is required too, the cell gets no onRemove: the choice can be exchanged for
    // another but not taken back.
    const isOneOfGroup = toAmount(this.group.maxQuantity) === 1;
    return (
      <ItemModifierQuantityCellComponent
        itemModifier={this.modifier}
        currency={currency}
        quantity={quantityOfModifier(details, this.modifier)}
        choice={isOneOfGroup ? 'one' : toAmount(this.modifier.maxQuantity) === 1 ? 'several' : undefined}
        onAdd={this.add}
        onRemove={isOneOfGroup && isRequired(this.group) ? undefined : this.remove}
        style={this.style}
      />
    );
  }
}

const isWide = (row: Row) => row instanceof GroupRow;

/** Groups of modifiers one below the other, each under its name. */
export class ModifierList extends React.PureComponent<ModifierListProps> {
  private list = React.createRef<RowList>();
  private built?: { groups: readonly ItemModifierGroup[]; columns: number; rows: Row[] };

  private getRows() {
    const { groups, columns } = this.props;
    // Only groups and columns are built into the rows, so only they force a rebuild. The function
    // below reads this.props anew at each call, which keeps older rows from showing outdated
    // details.
    if (this.built?.groups !== groups || this.built.columns !== columns) {
      const choices = () => this.props;
      const style = columns > 1 ? { marginHorizontal: 4 } : undefined;
      const rows = groups.flatMap(group => [
        new GroupRow(group, choices),
        ...(group.modifiers ?? []).map(modifier => new ModifierRow(modifier, group, choices, style)),
      ]);
      this.built = { groups, columns, rows };
    }
    return this.built.rows;
  }

  /**
   * Tops are counted from the first row by layoutRows, so the header's height is added. Lines that
   * begin with a modifier are dropped.
   */
  private findGroups() {
    const { columns, headerHeight = 0 } = this.props;
    return layoutRows(this.getRows(), columns, isWide).flatMap(({ top, rows: [row] }) =>
      row instanceof GroupRow ? [{ id: row.group.id, top: top + headerHeight }] : [],
    );
  }

  /** The group that a reader sees first when so much of the top is covered. */
  groupAt(offset: number, covered = 0): number | null {
    const groups = this.findGroups();
    // With tops at 300 and 500 and 60 covered, an offset of 430 reaches 490 and gives the first
    // group, while 440 reaches 500 and gives the second. Above all tops the first group answers;
    // null means there are no groups.
    return (groups.findLast(({ top }) => top <= offset + covered) ?? groups[0])?.id ?? null;
  }

  scrollToGroup(id: number | null, covered = 0, animated = true) {
    const group = this.findGroups().find(other => other.id === id);
    // The title stops just below the covered strip, or the list at 0 when the group lies higher
    // than that, as with a top of 40 and 60 covered. An unknown id moves nothing.
    if (group) this.list.current?.scrollToOffset(Math.max(0, group.top - covered), animated);
  }

  /**
   * A choice leaves the rows array identical, so details goes along as refreshKey to show that
   * something has changed.
   */
  override render() {
    const { columns, details, header, onScroll, style, contentStyle } = this.props;
    return (
      <RowList
        ref={this.list}
        rows={this.getRows()}
        columns={columns}
        isWide={isWide}
        refreshKey={details}
        header={header}
        footer={<View style={{ height: 24 }} />}
        onScroll={onScroll}
        style={style}
        contentStyle={contentStyle}
      />
    );
  }
}
