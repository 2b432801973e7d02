import React, { type ReactNode } from 'react';
import {
  type BlurEvent,
  type FocusEvent,
  type StyleProp,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import type { Field } from './Field';
import liteStyles from './TextInputComponent.lite.styles';
import styles from './TextInputComponent.styles';

/** `value` is true when the text is wrong; `text` is the message to show. */
export interface ValidationResult {
  value: boolean;
  text: string;
}
export interface TextInputComponentProps extends Omit<TextInputProps, 'style'> {
  /** A text says what is missing, where another field would do as well. An empty one marks the field without words. */
  required?: boolean | string;
  /** Turns what was typed into what the field shows and reports. */
  formatter?: (text: string) => string;
  /** Judges a text that is not empty. */
  onValidate?: (text: string) => ValidationResult;
  /** Stands inside the field before the text; `textStyle` leaves room for it. */
  start?: ReactNode;
  /** Stands inside the field behind the text, as the button that opens a calendar. */
  end?: ReactNode;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}
interface State {
  focused: boolean;
  /** The message under a wrong text; none while the text has not been judged. */
  problem: string | null;
}

let lastField = 0;

/** The text field of forms. Its placeholder moves to the edge once there is a text. */
class TextInputComponent extends BaseComponent<TextInputComponentProps, State> implements Field {
  override state: State = { focused: false, problem: null };
  private input = React.createRef<TextInput>();
  private problemId = `problem-${++lastField}`;

  focus() {
    this.input.current?.focus();
  }

  /** Answers whether the text can be accepted, and marks the field when not. */
  isValid() {
    const problem = this.judge(this.props.value ?? '');
    this.setState({ problem });
    return problem === null;
  }

  /** A marked field is judged again at every change, so the mark goes as soon as the text is right, whoever wrote it. */
  override componentDidUpdate({ value: before }: TextInputComponentProps) {
    const { value = '' } = this.props;
    if (value === before || this.state.problem === null) return;
    const problem = this.judge(value);
    if (problem !== this.state.problem) this.setState({ problem });
  }

  private judge(text: string): string | null {
    const { required, onValidate } = this.props;
    if (!text.trim()) return required === true ? texts.word_required : required || required === '' ? required : null;
    const result = onValidate?.(text);
    return result?.value ? result.text : null;
  }

  handleOnChangeText = (typed: string) => {
    const text = this.props.formatter?.(typed) ?? typed;
    this.props.onChangeText?.(text);
  };

  handleOnFocus = (event: FocusEvent) => {
    this.setState({ focused: true });
    this.props.onFocus?.(event);
  };

  handleOnBlur = (event: BlurEvent) => {
    const text = this.props.value ?? '';
    // Leaving an empty field is no mistake yet; that is for the form's own check to say.
    this.setState(({ problem }) => ({ focused: false, problem: text.trim() ? this.judge(text) : problem }));
    this.props.onBlur?.(event);
  };

  /** Whoever hears the form is told at the field itself what is wrong there. */
  private get spoken(): object {
    const isWrong = this.state.problem !== null;
    return {
      'aria-required': this.props.required === true,
      'aria-invalid': isWrong,
      'aria-describedby': isWrong ? this.problemId : undefined,
    };
  }

  override render() {
    const { required, formatter, onValidate, start, end, style, textStyle, ...field } = this.props;
    const { focused, problem } = this.state;
    const lite = isLiteFocus();
    const looks = (entry: keyof typeof liteStyles) => [this.styles[entry], lite && liteStyles[entry]];
    const { multiline, numberOfLines = 1, value, editable = true } = field;
    const label = field.placeholder && required === true ? `${field.placeholder} *` : field.placeholder;
    return (
      <View style={style}>
        <View style={this.styles.row}>
          <View
            style={[
              looks('text_container'),
              multiline && { minHeight: 25 + 20 * numberOfLines },
              focused && looks('text_container_focused'),
              problem !== null && looks('text_container_wrong'),
              problem !== null && focused && looks('text_container_wrong_focused'),
            ]}
          >
            <TextInput
              // The placeholder is the field's name, so it is drawn to be read.
              placeholderTextColor={lite ? LitePalette.muted : this.colors.iconSecondary}
              aria-label={field.placeholder}
              {...this.spoken}
              {...field}
              placeholder={label}
              submitBehavior={multiline ? 'newline' : field.submitBehavior}
              ref={this.input}
              style={[
                looks('text_input'),
                multiline && this.styles.text_input_multiline,
                !editable && this.styles.text_input_locked,
                !!end && this.styles.text_input_before_end,
                textStyle,
              ]}
              onChangeText={this.handleOnChangeText}
              onFocus={this.handleOnFocus}
              onBlur={this.handleOnBlur}
            />
            {start && <View style={this.styles.start}>{start}</View>}
            {end && <View style={this.styles.end}>{end}</View>}
            {/* What has several lines shows an example, and is no name. */}
            {!!value && !!label && !label.includes('\n') && (
              <Text style={looks('text_label')} numberOfLines={1} aria-hidden>
                {label}
              </Text>
            )}
          </View>
        </View>
        {!!problem && (
          <Text id={this.problemId} style={looks('error_text')} role="alert">
            {problem}
          </Text>
        )}
      </View>
    );
  }
}

export default withAppearance(TextInputComponent, styles);
