/*
 * Fills a sheet with an error heading, a reason and one or two buttons. It plugs into
 * SheetComponent by overriding `look` for the sheet's settings, `content` for its inside and
 * `dismissed` for passing the end on to the owner. Both buttons and the Enter key meet in
 * `answer`, which closes the sheet before it runs the callback of the choice.
 */
import { Text, View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import ButtonComponent from '../controls/ButtonComponent';
import { SheetComponent } from '../sheets/SheetComponent';
import styles from './ErrorDialogComponent.styles';

interface ErrorDialogOptions {
  /** Unless given, that there was no answer. */
  reason?: string;
  /** `word_ok` unless given. */
  buttonPositiveTitle?: string;
  /**
   * It has to handle its own errors, as `answer` neither catches nor awaits anything.
   */
  buttonPositiveOnPress?: () => void;
  /** Without it the positive button takes the full width. */
  buttonNegativeTitle?: string;
  /**
   * May be left out even when the title is given: the button then just closes the sheet.
   */
  buttonNegativeOnPress?: () => void;
}

interface ErrorDialogProps {
  onDismiss?: () => void;
}

/** Says that something could not be loaded or done, and mostly offers to try again. */
class ErrorDialogComponent extends SheetComponent<ErrorDialogProps, ErrorDialogOptions> {
  private answer(onPress?: () => void) {
    // Closing comes first, so a callback that throws cannot keep the sheet from being dismissed.
    this.dismiss();
    onPress?.();
  }

  protected override look(options: ErrorDialogOptions) {
    return {
      snapPoints: [260],
      label: texts.connection_error_title,
      enableContentPanning: true,
      // Enter takes the positive answer even beside a negative button, unlike in DialogCard, where
      // a question ignores it.
      onEnter: () => this.answer(options.buttonPositiveOnPress),
      testID: 'error-dialog',
    };
  }

  protected override dismissed() {
    // The owner is not told which button it was; that shows in the button callbacks alone.
    this.props.onDismiss?.();
  }

  protected override content(options: ErrorDialogOptions) {
    // The default replaces undefined only. An empty negative title counts as none, and the `!!`
    // below keeps a bare string from being rendered outside a Text.
    const { buttonPositiveTitle = texts.word_ok, buttonNegativeTitle } = options;
    // In the lite look `inverse` marks the negative button; otherwise its own surface and text
    // colour do.
    const lite = isLiteFocus();
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.connection_error_title}
        </Text>
        <Text style={this.styles.subtitle_text}>{options.reason ?? texts.connection_error_subtitle}</Text>
        <View style={this.styles.buttons}>
          {!!buttonNegativeTitle && (
            <ButtonComponent
              title={buttonNegativeTitle}
              onPress={() => this.answer(options.buttonNegativeOnPress)}
              style={this.styles.button}
              buttonStyle={!lite && this.styles.negative_surface}
              textStyle={[this.styles.button_text, !lite && this.styles.negative_text]}
              inverse={lite}
              testID="error-dialog-negative"
            />
          )}
          <ButtonComponent
            title={buttonPositiveTitle}
            onPress={() => this.answer(options.buttonPositiveOnPress)}
            style={this.styles.button}
            textStyle={this.styles.button_text}
            testID="error-dialog-positive"
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(ErrorDialogComponent, styles);
