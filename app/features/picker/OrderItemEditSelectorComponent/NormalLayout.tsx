/*
 * Lays out the line editor in one column: the item and its inputs as the header of a ModifierList,
 * a bar of group names over it, and a footer with the total and the button to continue. The draft
 * and the choices come from the props; this class keeps only what scrolling needs. A press in the
 * bar scrolls the list, and scrolling the list marks a group in the bar. Both depend on the
 * measured height of the header, because the groups begin below it.
 */
import React from 'react';
import { type LayoutChangeEvent, Text, View } from 'react-native';
import { getContainerHeight as getBarHeight } from '@/features/picker/cells/ChipBar.styles';
import ItemModifierGroupHorizontalComponent from '@/features/picker/cells/ItemModifierGroupHorizontalComponent';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import SectionHeaderComponent from '@/ui/headers/SectionHeaderComponent';
import { FitText } from '@/ui/parts/FitText';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import styles from './EditorLayout.styles';
import type { EditorLayoutProps } from './EditorLayoutProps';
import { ModifierList } from './ModifierList';
import { unfilledGroups } from './modifiers';

const texts = textsOf(order);

interface State {
  headerHeight: number;
  /** The groups have been scrolled so far that their names stand in a bar above them. */
  showFloatingSelector: boolean;
}

const SECTION_HEIGHT = 86;
/** A scroll that a press started passes other groups; none of them is marked for so long. */
const LOCK_MS = 450;

/** The line editor in one column. */
class NormalLayout extends BaseComponent<EditorLayoutProps, State> {
  override state: State = { headerHeight: 0, showFloatingSelector: false };
  private list = React.createRef<ModifierList>();
  private bar = React.createRef<ItemModifierGroupHorizontalComponent>();
  /**
   * The group marked in the bar and the time until which scrolling must not change it. Nothing in
   * render reads them, so they are plain fields and not state.
   */
  private marked: number | null = null;
  private lockedUntil = 0;

  /** Brings the first group to the eye in which something must still be chosen. */
  showUnfilled(animated: boolean) {
    // Groups are taken in their order, and with nothing left to choose the list stays where it is.
    const [group] = unfilledGroups(this.props.groups, this.props.details);
    if (group) this.scrollToModifierGroup(group, animated);
  }

  private handleOnHeaderLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    // This has to be read before setState replaces the 0. The scroll waits for the callback, when
    // ModifierList has received the height; before that its tops would be short by the whole
    // header. Later layouts update the height without moving the list.
    const isFirst = !this.state.headerHeight;
    this.setState({ headerHeight: nativeEvent.layout.height }, () => isFirst && this.showUnfilled(false));
  };

  scrollToModifierGroup = (group: ItemModifierGroup, animated = true) => {
    // The lock comes before the scroll, so the offsets reported on the way cannot mark the groups
    // in between.
    this.lockedUntil = Date.now() + LOCK_MS;
    this.mark(group.id);
    this.list.current?.scrollToGroup(group.id, getBarHeight(), animated);
  };

  private mark(id: number | null) {
    // Scrolling calls this again and again, so an unchanged id ends here. The bar is told through
    // its ref, which spares this layout a render; without groups there is no bar to tell.
    if (id === this.marked) return;
    this.marked = id;
    this.bar.current?.setSelectedItemModifierGroup(id);
  }

  handleScroll = (offset: number) => {
    const { headerHeight } = this.state;
    // With a header 400 high the bar appears beyond an offset of 400 - 86 + 10 = 324. State is set
    // only when the answer flips, not at each scroll event.
    const showFloatingSelector = headerHeight > 0 && offset > headerHeight - SECTION_HEIGHT + 10;
    if (showFloatingSelector !== this.state.showFloatingSelector) this.setState({ showFloatingSelector });
    // A scroll from the bar leaves the title right at the bar's lower edge. The extra 8 lets that
    // group still count as reached when the list stops slightly short.
    if (Date.now() >= this.lockedUntil) this.mark(this.list.current?.groupAt(offset, getBarHeight() + 8) ?? null);
  };

  /**
   * As the list's header, the item and the inputs scroll away together with the groups, and their
   * height is measured where they are drawn.
   */
  renderNormalModifiersListHeader() {
    const { groups, renderItem, renderInputs } = this.props;
    return (
      <View onLayout={this.handleOnHeaderLayout}>
        {renderItem()}
        {renderInputs()}
        {groups.length > 0 && (
          <SectionHeaderComponent
            title={texts.order_item_edit_modifiers_title}
            subtitle={texts.order_item_edit_modifiers_subtitle}
          />
        )}
      </View>
    );
  }

  /**
   * The bar is shown and hidden by style alone. It stays mounted, so marks reach it while it is
   * hidden and it appears with the right group selected.
   */
  renderFloatingModifierSelector() {
    const { groups } = this.props;
    if (!groups.length) return null;
    return (
      <View style={[this.styles.floating, this.state.showFloatingSelector && this.styles.floating_shown]}>
        <ItemModifierGroupHorizontalComponent
          ref={this.bar}
          itemModifierGroups={groups}
          onPressItemModifierGroup={this.scrollToModifierGroup}
        />
      </View>
    );
  }

  /**
   * Unfilled groups do not disable the button: whether the line may go on is decided behind
   * onContinue.
   */
  override render() {
    const { draft, total, groups, details, currency, columns, onAdd, onRemove, continueTitle, onContinue } = this.props;
    return (
      <KeyboardAvoidingViewWrapper style={this.styles.container}>
        <View style={this.styles.column}>
          <ModifierList
            ref={this.list}
            groups={groups}
            details={details}
            currency={currency}
            columns={columns}
            onAdd={onAdd}
            onRemove={onRemove}
            header={this.renderNormalModifiersListHeader()}
            headerHeight={this.state.headerHeight}
            onScroll={this.handleScroll}
            style={this.styles.list}
            contentStyle={this.styles.list_content}
          />
          {this.renderFloatingModifierSelector()}
        </View>
        <View style={[this.styles.footer, this.styles.footer_with_total]}>
          <View style={this.styles.total}>
            <Text style={this.styles.total_name_text} numberOfLines={1}>
              {draft.item.getName()}
            </Text>
            <FitText style={this.styles.total_text}>{formatAmount(currency, total)}</FitText>
          </View>
          <ButtonComponent
            title={continueTitle}
            onPress={onContinue}
            style={[this.styles.button, this.theme.flex]}
            buttonStyle={this.styles.button_surface}
            testID="line-continue"
          />
        </View>
      </KeyboardAvoidingViewWrapper>
    );
  }
}

export default withAppearance(NormalLayout, styles);
