/*
 * Arranges the line editor in two columns: the item, its inputs and a summary of the choices
 * scroll on the left, and the modifier groups stand on the right above the continue button. The
 * draft, the chosen details and the total belong to the owner, and additions and removals go
 * straight to its callbacks. The only state here is which group is singled out, and it matters
 * only when there are too many groups to stand side by side.
 */
import { ScrollView, Text, View } from 'react-native';
import ItemModifierCellComponent from '@/features/picker/cells/ItemModifierCellComponent';
import { formatAmount, truncateToTwoDecimals } from '@/foundation/format/money';
import { texts } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { Icon } from '@/ui/parts/Icon';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import styles from './EditorLayout.styles';
import type { EditorLayoutProps } from './EditorLayoutProps';
import { ModifierList } from './ModifierList';

/** So many groups stand side by side; more are listed one below the other, with a column that leads to each. */
const MOST_SIDE_BY_SIDE = 3;

/** The line editor on a wide screen: the line on the left, everything that can be chosen on the right. */
class ExtendedLayout extends BaseComponent<EditorLayoutProps, { selectedModifierGroupId: number | null }> {
  /**
   * Null stands for the view of all groups. The cast keeps the type wide enough for an id to be
   * set later.
   */
  override state = { selectedModifierGroupId: null as number | null };

  /** Pressed again, a group gives the view of all of them back. */
  handleModifierGroupPress = ({ id }: ItemModifierGroup) =>
    this.setState(({ selectedModifierGroupId }) => ({
      selectedModifierGroupId: selectedModifierGroupId === id ? null : id,
    }));

  /**
   * Sums up what was chosen, or draws nothing, heading included, when there are neither details
   * nor a note. A missing quantity counts as 1 and is not written out; 2 is shown as "2 × name".
   * The amount is for the whole quantity, so a price of 1.25 taken three times shows 3.75. The
   * double negations make booleans, because React Native does not accept bare text inside a View.
   */
  renderDetails() {
    const { details, currency, draft } = this.props;
    const note = draft.note?.trim();
    if (!details.length && !note) return null;
    return (
      <>
        <SimpleHeaderComponent title={texts.word_details} />
        {details.map(({ itemModifierGroupId, itemModifierId, name, price, quantity }) => (
          <View key={`${itemModifierGroupId}-${itemModifierId}`} style={this.styles.detail}>
            <Icon name="plus" size={16} color={this.colors.iconMuted} />
            <Text style={this.styles.detail_text} numberOfLines={1}>
              {Number(quantity ?? 1) > 1 ? `${quantity} × ${name}` : name}
            </Text>
            {!!price && (
              <Text style={this.styles.detail_amount_text}>
                {formatAmount(currency, truncateToTwoDecimals(toAmount(price) * Number(quantity ?? 1)))}
              </Text>
            )}
          </View>
        ))}
        {!!note && (
          <View style={this.styles.detail}>
            <Icon name="note-outline" size={16} color={this.colors.iconMuted} />
            <Text style={this.styles.detail_text}>{note}</Text>
          </View>
        )}
      </>
    );
  }

  /**
   * The key is the id of a single group, or "all" for several. Going from one group to another, or
   * back to all, therefore mounts a new list, and nothing that the old one held, such as how far
   * it was scrolled, is carried over. The same key tells the lists apart when they stand side by
   * side.
   */
  private renderList(groups: readonly ItemModifierGroup[], columns: number) {
    const { details, currency, onAdd, onRemove } = this.props;
    return (
      <ModifierList
        key={groups.length === 1 ? groups[0].id : 'all'}
        groups={groups}
        details={details}
        currency={currency}
        columns={columns}
        onAdd={onAdd}
        onRemove={onRemove}
        style={this.styles.group}
        contentStyle={this.styles.group_content}
      />
    );
  }

  /**
   * Lists all groups, whichever is singled out, so that another can be reached with one press.
   */
  renderModifierGroupsNavigation() {
    const { selectedModifierGroupId } = this.state;
    return (
      <ScrollView style={this.styles.navigation}>
        <SimpleHeaderComponent title={texts.word_modifiers} style={this.theme.mh16} />
        {this.props.groups.map(group => (
          <ItemModifierCellComponent
            key={group.id}
            itemModifierGroup={group}
            selected={group.id === selectedModifierGroupId}
            onPress={this.handleModifierGroupPress}
            testID={`modifier-group-${group.id}`}
          />
        ))}
      </ScrollView>
    );
  }

  /**
   * Up to three groups get a list each, with a single column because they share the width. From
   * four on there is one list beside the navigation, and it uses the number of columns given by
   * the owner.
   */
  renderModifiers() {
    const { groups, columns } = this.props;
    if (groups.length <= MOST_SIDE_BY_SIDE) return groups.map(group => this.renderList([group], 1));
    // Filtered and not searched for, since the list takes an array. If nothing is singled out, or
    // that group is no longer among the groups, the result is empty and all groups are shown.
    const chosen = groups.filter(({ id }) => id === this.state.selectedModifierGroupId);
    return (
      <>
        {this.renderModifierGroupsNavigation()}
        {this.renderList(chosen.length ? chosen : groups, columns)}
      </>
    );
  }

  /**
   * Both columns scroll apart from each other, and the footer lies outside the lists, so the
   * continue button stays in sight. Taps are handled while the keyboard is open, so a button on
   * the left works at the first press.
   */
  override render() {
    const { renderItem, renderInputs, onContinue, onClose, navigation } = this.props;
    return (
      <KeyboardAvoidingViewWrapper style={this.styles.wide}>
        <View style={this.styles.summary}>
          <HeaderComponent title="" close navigation={navigation} onPressClose={onClose} />
          <ScrollView contentContainerStyle={this.styles.summary_content} keyboardShouldPersistTaps="handled">
            {renderItem()}
            {renderInputs()}
            {this.renderDetails()}
          </ScrollView>
        </View>
        <View style={this.styles.panel}>
          <View style={this.styles.groups}>{this.renderModifiers()}</View>
          <View style={this.styles.footer}>
            <ButtonComponent
              title={this.props.continueTitle}
              onPress={onContinue}
              style={this.styles.button}
              buttonStyle={this.styles.button_surface}
              testID="line-continue"
            />
          </View>
        </View>
      </KeyboardAvoidingViewWrapper>
    );
  }
}

export default withAppearance(ExtendedLayout, styles);
