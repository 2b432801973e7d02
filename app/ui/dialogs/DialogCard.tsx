/*
 * Renders the title and the one or two buttons of a dialog inside a Sheet, which it presents as
 * soon as it is mounted. A button goes through `answer`, which starts the closing and then hands
 * the button's callback to the owner by `onAnswer`. Closing it by the back action skips that step,
 * so no answer is reported. Either way the sheet calls `onGone` at the end, on which the owner
 * drops the card.
 */
import React from 'react';
import { ScrollView, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import ButtonComponent from '../controls/ButtonComponent';
import { Sheet } from '../sheets/Sheet';
import styles, { liteStyles } from './DialogCard.styles';
import type { DialogOptions } from './DialogComponent';

interface DialogCardProps {
  options: DialogOptions;
  /**
   * Receives the callback of the pressed button rather than running it here, so the owner can tell
   * which dialog it belongs to. Undefined when the button has none.
   */
  onAnswer: (onPress?: () => unknown) => void;
  onGone: () => void;
}

/** Letters of a label that has room beside another one. */
const LONGEST_BESIDE = 14;

/** One dialog, from its mounting until it has gone. */
class DialogCard extends BaseComponent<DialogCardProps> {
  private sheet = React.createRef<Sheet>();

  override componentDidMount() {
    // Refs are set before this runs. The owner passes a new `onGone` with each render, but the one
    // read here stays in use, which works because a card keeps the same dialog for life.
    this.sheet.current?.present(this.props.onGone);
  }

  private answer(onPress?: () => unknown) {
    // The closing starts before the callback, so a dialog opened by that callback comes while this
    // one is already on its way out.
    this.sheet.current?.dismiss();
    this.props.onAnswer(onPress);
  }

  handleOnPressPositive = () => this.answer(this.props.options.buttonPositiveOnPress);
  handleOnPressNegative = () => this.answer(this.props.options.buttonNegativeOnPress);

  /** A message is read; a question, such as whether to delete, is not answered by a stray key. */
  handleOnEnter = () => {
    if (!this.props.options.buttonNegativeTitle) this.handleOnPressPositive();
  };

  handleOnBackPress = () => {
    // Left out, the option counts as true. With false the press does nothing, and a button has to
    // close the dialog.
    if (this.props.options.enablePanDownToClose ?? true) this.sheet.current?.dismiss();
  };

  /** Long labels stand one below the other. */
  private get isLong() {
    // A positive title left out counts as length 0 here, although `word_ok` is shown in its place.
    const { buttonPositiveTitle = '', buttonNegativeTitle = '' } = this.props.options;
    // The longer label decides for both: "Cancel" beside "Delete account" (14 letters) stays in a
    // row, while "Delete accounts" (15) stacks them. A button alone is not stacked, however long
    // its label.
    return !!buttonNegativeTitle && Math.max(buttonPositiveTitle.length, buttonNegativeTitle.length) > LONGEST_BESIDE;
  }

  /**
   * `surface` stands last in the style list, so a style from the options wins over the built-in
   * ones.
   */
  renderButton(name: 'positive' | 'negative', title: string, surface: StyleProp<ViewStyle>, onPress: () => void) {
    const lite = isLiteFocus();
    const quiet = name === 'negative';
    return (
      <ButtonComponent
        title={title}
        onPress={onPress}
        style={[this.styles.button, lite && liteStyles.button, this.isLong && this.styles.button_below]}
        buttonStyle={[!lite && this.styles.button_surface, !lite && quiet && this.styles.negative_surface, surface]}
        textStyle={[this.styles.button_text, !lite && quiet && this.styles.negative_text]}
        inverse={lite && quiet}
        testID={`dialog-${name}`}
      />
    );
  }

  /**
   * An arrow function, since the Sheet gets it as its child and calls it without `this`.
   */
  renderCard = () => {
    const { options } = this.props;
    const { title, buttonPositiveTitle = texts.word_ok, buttonNegativeTitle } = options;
    const lite = isLiteFocus();
    return (
      <View style={this.styles.container}>
        <View style={[this.styles.card, lite && liteStyles.card]}>
          <ScrollView style={this.styles.scroll}>
            <Text style={[this.styles.title_text, lite && liteStyles.title_text]}>{title}</Text>
          </ScrollView>
          <View style={[this.styles.buttons, this.isLong && this.styles.buttons_below]}>
            {!!buttonNegativeTitle &&
              this.renderButton(
                'negative',
                buttonNegativeTitle,
                options.buttonNegativeStyle,
                this.handleOnPressNegative,
              )}
            {this.renderButton(
              'positive',
              buttonPositiveTitle,
              options.buttonPositiveStyle,
              this.handleOnPressPositive,
            )}
          </View>
        </View>
      </View>
    );
  };

  override render() {
    const { title, enablePanDownToClose } = this.props.options;
    return (
      <Sheet
        ref={this.sheet}
        snapPoints={['100%']}
        label={title}
        enablePanDownToClose={enablePanDownToClose}
        enableContentPanning
        bare
        onBackPress={this.handleOnBackPress}
        onEnter={this.handleOnEnter}
        testID="dialog"
      >
        {this.renderCard}
      </Sheet>
    );
  }
}

export default withAppearance(DialogCard, styles);
