/*
 * Shows one order line as a full page: picture, name, total, a stepper, the modifier groups as
 * tiles, the note, and a fixed button to go on. Choices and quantity live with the owner; a press
 * calls a callback, and the new props bring the result back. What is kept here is only for
 * scrolling: each group records its position when it is laid out, and showUnfilled uses those
 * positions, so it is exact only after the first layout.
 */
import React from 'react';
import { Dimensions, ScrollView, Text, View } from 'react-native';
import ItemPicture from '@/features/catalog/ItemPicture';
import ItemModifierGroupHeaderComponent from '@/features/picker/cells/ItemModifierGroupHeaderComponent';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { toAmount } from '@/models/amounts';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { COLUMN_WIDTH } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import Stepper from '@/ui/controls/Stepper';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import type { EditorLayoutProps } from './EditorLayoutProps';
import { type LineDraft, readQuantity } from './LineDraft';
import { isRequired, quantityOfGroup, quantityOfModifier, unfilledGroups } from './modifiers';

const texts = textsOf(order);

/**
 * This layout draws the item and the quantity itself and does not call renderItem or renderInputs,
 * so it needs these callbacks to change the draft, open the note and delete the line.
 */
interface LargeLayoutProps extends EditorLayoutProps {
  onChange: (changes: Partial<LineDraft>) => void;
  onPressNote: () => void;
  onPressDelete: () => void;
}

/**
 * Used by the styles and by cellWidth alike; a padding changed in only one of them would break the
 * rows of tiles.
 */
const SIDE = 24;
const GAP = 12;
/**
 * Both the height of the picture and the distance by which scrolling is shifted, so the two cannot
 * drift apart.
 */
const PICTURE = 224;
/** A name of two words fits. */
const NARROWEST = 148;

/**
 * The key tells how many can be chosen: one of a group, or several of it, each once. A modifier
 * that can be taken more than once has no mark and shows a count.
 */
const MARKS = {
  one: { role: 'radio', on: 'check-circle', off: 'circle-outline' },
  several: { role: 'checkbox', on: 'checkbox-marked', off: 'checkbox-blank-outline' },
} as const;

/**
 * Finds the width at which one to three tiles fill a row. In a window 400 wide, if the column
 * allows that much, room is 400 - 48 + 12 = 364; 364 / 160 gives two tiles, each 182 - 12 = 170
 * wide, and 170 + 12 + 170 is exactly the 352 between the sides. Rounding down keeps a row from
 * wrapping early.
 */
function cellWidth() {
  // One gap is added because a row has one gap fewer than tiles; now each tile can be counted
  // together with a gap.
  const room = Math.min(COLUMN_WIDTH, Dimensions.get('window').width) - 2 * SIDE + GAP;
  return Math.floor(room / Math.max(1, Math.min(3, Math.floor(room / (NARROWEST + GAP))))) - GAP;
}

/**
 * The buttons and the count are placed absolutely and take no room in the flow. For the buttons
 * this matters twice: they lie over the picture, and the column begins right below it, as
 * showUnfilled expects.
 */
const styles = (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.secondaryContent },
  column: { width: '100%', maxWidth: COLUMN_WIDTH, alignSelf: 'center', paddingBottom: 24 },
  picture: { height: PICTURE, borderRadius: 0 },
  buttons: {
    position: 'absolute',
    top: 16,
    left: 16,
    right: 16,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  button: { width: 48, height: 48, backgroundColor: colors.secondaryContent, borderRadius: 24 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: SIDE, paddingTop: 20 },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText },
  text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  price_text: { marginTop: 4, fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  group: { paddingHorizontal: SIDE, paddingTop: 24 },
  group_head: { marginBottom: 12 },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  option: {
    height: 80,
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    paddingVertical: 10,
    backgroundColor: colors.primaryContent,
    borderWidth: 2,
    borderColor: colors.primaryContent,
    borderRadius: 8,
  },
  option_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.primaryAccent },
  option_text: { fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  option_price_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  count: { position: 'absolute', right: 0, bottom: 0, flexDirection: 'row', alignItems: 'center' },
  count_text: { fontFamily: FontFamily.black, fontSize: 20, color: colors.primaryText },
  note: {
    minHeight: 56,
    marginHorizontal: SIDE,
    marginTop: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  note_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  footer: {
    paddingHorizontal: SIDE,
    paddingVertical: 12,
    alignItems: 'center',
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderColor: colors.borderContent,
  },
  continue: { width: '100%', maxWidth: COLUMN_WIDTH - 2 * SIDE, height: 64 },
  continue_surface: { height: 64, borderRadius: 8 },
  continue_text: { fontSize: 22 },
});

/** The line editor for customers who stand before the screen: the dish in its full width, and every choice one press. */
class LargeLayout extends BaseComponent<LargeLayoutProps> {
  private list = React.createRef<ScrollView>();
  /**
   * The top of each group by its id, measured from the top of the column and not of the whole
   * scroll.
   */
  private tops = new Map<number | null, number>();

  /** Brings the first group to the eye in which something must still be chosen. */
  showUnfilled(animated: boolean) {
    // Does nothing when no group is left to fill. The measured top starts below the picture, so
    // its height is added: a group at 300 is scrolled to at 524. A group not yet measured counts
    // as 0, which leads to the start of the column.
    const [group] = unfilledGroups(this.props.groups, this.props.details);
    if (group) this.list.current?.scrollTo({ y: PICTURE + (this.tops.get(group.id) ?? 0), animated });
  }

  /**
   * Rounds to a whole number and stops at 1, so minus cannot remove the line; that has its own
   * button. From "3", minus sends "2", as text like the rest of the draft.
   */
  private step(by: number) {
    const { draft, onChange } = this.props;
    onChange({ quantity: String(Math.max(1, Math.round((readQuantity(draft) || 0) + by))) });
  }

  /**
   * Draws one modifier as a tile that is pressed as a whole. The count and its minus lie over the
   * tile as a sibling and not inside it, so that taking one away is a press target of its own.
   */
  private renderOption = (modifier: ItemModifier, group: ItemModifierGroup) => {
    const { details, currency, onAdd, onRemove } = this.props;
    const { id, name, price } = modifier;
    const quantity = quantityOfModifier(details, modifier);
    const isOne = toAmount(group.maxQuantity) === 1;
    // The limit of the group comes first: if it is 1, the tile is a radio button whatever the
    // modifier allows. Otherwise a modifier limited to 1 is a checkbox, and the others are
    // counted.
    const mark = isOne ? MARKS.one : toAmount(modifier.maxQuantity) === 1 ? MARKS.several : null;
    // A second press takes a marked choice back, except in a required group of one, where it calls
    // onAdd again so that this press does not leave the group empty. Counted modifiers always add
    // on a press; only their minus removes.
    const isTakenBack = quantity > 0 && !!mark && !(isOne && isRequired(group));
    // Left empty without a price, so that the label for screen readers can drop it. That label
    // also drops a count of 0: a counted modifier taken twice ends in ", 2", an untouched one does
    // not mention a number.
    const amount = price ? `+${formatAmount(currency, price)}` : '';
    return (
      <View key={id} style={{ width: cellWidth() }}>
        <Touchable
          style={[this.styles.option, quantity > 0 && this.styles.option_selected]}
          onPress={() => (isTakenBack ? onRemove(modifier) : onAdd(modifier, group))}
          role={mark?.role}
          aria-checked={mark ? quantity > 0 : undefined}
          accessibilityLabel={[name, amount, !mark && quantity].filter(Boolean).join(', ')}
          testID={`modifier-${id}`}
        >
          <FitText style={this.styles.option_text}>{name}</FitText>
          <View style={this.theme.row_space}>
            <Text style={this.styles.option_price_text}>{amount}</Text>
            {mark && (
              <Icon
                name={quantity ? mark.on : mark.off}
                size={28}
                color={quantity ? this.colors.primaryAccent : this.colors.iconMuted}
              />
            )}
          </View>
        </Touchable>
        {!mark && quantity > 0 && (
          <View style={this.styles.count}>
            <Text style={this.styles.count_text}>{quantity}</Text>
            <IconButton
              icon="minus-circle-outline"
              size={28}
              label={`${texts.word_less}: ${name}`}
              onPress={() => onRemove(modifier)}
              testID={`modifier-${id}-remove`}
            />
          </View>
        )}
      </View>
    );
  };

  /**
   * The position is stored again whenever the layout of the group changes, for instance when a
   * tile row is added above it. It is relative to the column, the direct parent; another view in
   * between would change what showUnfilled adds up.
   */
  private renderGroup = (group: ItemModifierGroup) => (
    <View
      key={group.id}
      style={this.styles.group}
      onLayout={({ nativeEvent }) => this.tops.set(group.id, nativeEvent.layout.y)}
    >
      <ItemModifierGroupHeaderComponent
        itemModifierGroup={group}
        quantity={quantityOfGroup(this.props.details, group)}
        style={this.styles.group_head}
      />
      <View style={this.styles.options}>{group.modifiers?.map(modifier => this.renderOption(modifier, group))}</View>
    </View>
  );

  /**
   * The total comes from the owner and is only formatted here. The footer stands outside the
   * scroll, so the button is in reach from any group. A note of spaces alone shows the invitation
   * to add one, and both forms open the same callback.
   */
  override render() {
    const { draft, total, groups, currency, continueTitle, onContinue, onClose, onPressNote, onPressDelete } =
      this.props;
    const { item, note } = draft;
    const name = item.getName() ?? '';
    return (
      <View style={this.styles.container}>
        <ScrollView ref={this.list} showsVerticalScrollIndicator={false}>
          <ItemPicture item={item} isLarge style={this.styles.picture} />
          <View style={this.styles.buttons}>
            <IconButton icon="close" label={texts.word_close} onPress={onClose} style={this.styles.button} />
            <IconButton
              icon="trash-can-outline"
              label={texts.word_remove}
              onPress={onPressDelete}
              style={this.styles.button}
              testID="line-remove"
            />
          </View>
          <View style={this.styles.column}>
            <View style={this.styles.item}>
              <View style={this.theme.flex}>
                <Text style={this.styles.name_text} accessibilityRole="header">
                  {name}
                </Text>
                {item.hasDescription() && <Text style={this.styles.text}>{item.description}</Text>}
                <Text style={this.styles.price_text} testID="line-total">
                  {formatAmount(currency, total)}
                </Text>
              </View>
              <Stepper
                quantity={readQuantity(draft) || 1}
                name={name}
                onAdd={() => this.step(1)}
                onRemove={() => this.step(-1)}
                atLeastOne
                testID="line-quantity"
              />
            </View>
            {groups.map(this.renderGroup)}
            <Touchable style={this.styles.note} onPress={onPressNote} testID="line-note">
              <Icon name="note-text-outline" size={28} color={this.colors.launcherAmber} />
              <Text style={this.styles.note_text} numberOfLines={3}>
                {note?.trim() || texts.order_add_note}
              </Text>
            </Touchable>
          </View>
        </ScrollView>
        <View style={this.styles.footer}>
          <ButtonComponent
            title={continueTitle}
            onPress={onContinue}
            style={this.styles.continue}
            buttonStyle={this.styles.continue_surface}
            textStyle={this.styles.continue_text}
            testID="line-continue"
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(LargeLayout, styles);
