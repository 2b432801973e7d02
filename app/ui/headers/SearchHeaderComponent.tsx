/*
 * Holds the text of a search field and tells its screen about it once it has settled. Keystrokes
 * go into the state and restart a timer, and the end of the timer reports the text. A text that
 * differs from the last reported one skips the wait when it is empty or set through setSearchText.
 * Remembering the last reported text is also how the screen's echo is told from a real change. A
 * new searchText from the screen replaces what is typed without being reported back.
 */
import React from 'react';
import { ActivityIndicator, type StyleProp, TextInput, View, type ViewStyle } from 'react-native';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { LitePalette } from '../base/LitePalette';
import { Touchable } from '../controls/Touchable';
import { Icon } from '../parts/Icon';
import styles, { outlinedStyles } from './SearchHeaderComponent.styles';
import SearchInlineScanButton, { SearchInlineButtonMode } from './SearchInlineScanButton';

export interface SearchHeaderProps {
  /**
   * After mounting, only a change of this prop reaches the field; a screen may leave it out.
   */
  searchText?: string;
  /** Milliseconds without a keystroke before the text is reported; read once. */
  searchDelay?: number;
  /** Typing began. */
  onStart?: () => void;
  /** Receives the settled text. */
  onChangeText?: (text: string) => void;
  /** Receives a text that was not typed: the cleared one, and one that the screen sets. */
  onInputText?: (text: string) => void;
  placeholder?: string;
  loading?: boolean;
  autofocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  outlined?: boolean;
  rounded?: boolean;
  lite?: boolean;
  inlineScan?: boolean;
  onPressScan?: () => void;
  style?: StyleProp<ViewStyle>;
  /**
   * The default 'search' gives search-input, search-clear and search-scan.
   */
  testIDPrefix?: string;
}

/** A search field that reports once typing has paused, so that a screen searches once and not at every key. */
class SearchHeaderComponent extends BasePureComponent<SearchHeaderProps, { text: string }> {
  override state = { text: this.props.searchText ?? '' };
  private input = React.createRef<TextInput>();
  private readonly delay = this.props.searchDelay ?? DeveloperConstants.SEARCH_TIMEOUT;
  /**
   * Null until a text is reported or taken from the screen, and so different from every text, even
   * the empty one.
   */
  private reported: string | null = null;
  /**
   * Set while a typed text waits to be reported; checkText also reads it as the sign that typing
   * is under way.
   */
  private timer: ReturnType<typeof setTimeout> | null = null;

  /**
   * Runs after state changes too, where the prop is the same as before and the method returns at
   * once.
   */
  override componentDidUpdate(previous: SearchHeaderProps) {
    const { searchText = '' } = this.props;
    // A screen may reset its search. Its echo of what was reported must not overwrite what is being typed.
    if (searchText === (previous.searchText ?? '') || searchText === this.reported) return;
    // Left running, the timer would report the screen's own text back to it.
    this.cancelReport();
    this.reported = searchText;
    this.setState({ text: searchText });
  }

  override componentWillUnmount() {
    // Otherwise the timer could still call the screen's onChangeText after the field is gone.
    this.cancelReport();
  }

  focus() {
    this.input.current?.focus();
  }

  blur() {
    this.input.current?.blur();
  }

  /** Puts a text into the field and reports it at once. */
  setSearchText(text: string) {
    // Setting '843700' twice therefore reports it once.
    if (text === this.reported) return;
    this.props.onInputText?.(text);
    this.setState({ text }, () => this.report(text));
  }

  private report(text: string) {
    // Set before the callback, which may make the screen pass the same text back as searchText;
    // componentDidUpdate then knows it as an echo.
    this.reported = text;
    this.props.onChangeText?.(text);
  }

  private cancelReport() {
    if (this.timer !== null) clearTimeout(this.timer);
    this.timer = null;
  }

  /**
   * checkText runs as the callback of setState because it reads the text from the state, which may
   * not be updated yet right after the call.
   */
  handleOnChangeText = (text: string) => this.setState({ text }, this.checkText);

  /**
   * Takes the same way through checkText as typing does, but tells onInputText first, since
   * checkText never calls it. The focus goes back to the input so that typing can go on.
   */
  handleOnPressClear = () => {
    this.props.onInputText?.('');
    this.setState({ text: '' }, this.checkText);
    this.focus();
  };

  private checkText = () => {
    const { text } = this.state;
    if (text === this.reported) return;
    // Must come before cancelReport, which sets the timer to null; after it, every key would look
    // like the first of a burst. Of 'c', 'ca' and 'caf' typed quickly, only 'c' finds no timer and
    // calls onStart.
    if (this.timer === null && text) this.props.onStart?.();
    this.cancelReport();
    if (!text) {
      this.report(text);
      return;
    }
    this.timer = setTimeout(() => {
      // Marks the burst as over, so that the next one calls onStart again.
      this.timer = null;
      this.report(this.state.text);
    }, this.delay);
  };

  /**
   * With inlineScan the right padding depends on the text: 124 beside the large button of an empty
   * field, 70 once there is a text. The search icon takes no pointer events, so a tap on it
   * reaches the input below.
   */
  override render() {
    const { placeholder = texts.word_search, loading, autofocus, outlined, rounded, lite, inlineScan } = this.props;
    const { onFocus, onBlur, onPressScan, style, testIDPrefix = 'search' } = this.props;
    const { text } = this.state;
    const quiet = outlined ? LitePalette.label : this.colors.iconSecondary;
    return (
      <View style={[this.styles.container, style]} accessibilityRole="search">
        <View style={this.styles.field}>
          <TextInput
            ref={this.input}
            value={text}
            onChangeText={this.handleOnChangeText}
            onFocus={() => onFocus?.()}
            onBlur={() => onBlur?.()}
            autoFocus={autofocus}
            autoCapitalize="none"
            autoCorrect={false}
            enterKeyHint="search"
            placeholder={placeholder}
            placeholderTextColor={outlined ? LitePalette.muted : this.colors.secondaryAccent}
            aria-label={placeholder}
            style={[
              this.styles.text_input,
              outlined && outlinedStyles.text_input,
              lite && { fontFamily: LitePalette.fontMedium },
              rounded && this.styles.text_input_rounded,
              inlineScan && (text ? this.styles.text_input_inline : this.styles.text_input_inline_large),
            ]}
            testID={`${testIDPrefix}-input`}
          />
          <View
            style={[this.styles.icon_container, outlined && outlinedStyles.icon_container, { pointerEvents: 'none' }]}
          >
            {loading ? (
              <ActivityIndicator size={18} color={lite ? LitePalette.icon : this.colors.primaryAccent} />
            ) : (
              <Icon name="magnify" size={22} color={quiet} />
            )}
          </View>
          {!!text && (
            <Touchable
              style={[this.styles.clear_button, inlineScan && this.styles.clear_button_inline]}
              hitSlop={2}
              accessibilityLabel={texts.word_clear}
              onPress={this.handleOnPressClear}
              testID={`${testIDPrefix}-clear`}
            >
              <Icon name="close-circle" size={20} color={quiet} />
            </Touchable>
          )}
          {inlineScan && (
            <View style={this.styles.inline_container}>
              <SearchInlineScanButton
                mode={text ? SearchInlineButtonMode.SMALL : SearchInlineButtonMode.LARGE}
                lite={lite}
                onPress={onPressScan}
                testID={`${testIDPrefix}-scan`}
              />
            </View>
          )}
        </View>
      </View>
    );
  }
}

/**
 * A ref on the wrapped component has to lead to the class instance, because setSearchText is
 * called through it, as the tests do.
 */
export default withAppearance(SearchHeaderComponent, styles);
