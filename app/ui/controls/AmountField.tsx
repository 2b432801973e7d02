import React from 'react';
import {
  cleanFormatedNumbers,
  formatAmountWithoutPrefix,
  formatMeasure,
  formatNumber,
  formatPrice,
  formatQuantity,
  formatRate,
  getFormattedPercentFloat,
  truncateToDecimals,
  validateNumber,
} from '@/foundation/format/money';
import { session } from '@/foundation/session';
import type { Field } from './Field';
import TextInputComponent, { type TextInputComponentProps } from './TextInputComponent';

/** `rate` is written in percent and held as a fraction; `count` has no decimals, `measure` up to three. */
type AmountKind = 'price' | 'rate' | 'count' | 'measure';

export interface AmountFieldProps
  extends Omit<TextInputComponentProps, 'value' | 'onChange' | 'onChangeText' | 'formatter'> {
  kind?: AmountKind;
  value: number | null;
  /** Receives null while there is no number. */
  onChange: (value: number | null) => void;
  /** Of the acting business unless given. */
  currency?: string | null;
}

interface Notation {
  /** The text that a number begins with. */
  write(value: number, currency: string | null): string;
  /** Puts what is typed in order. */
  format(text: string, currency: string | null): string;
  read(text: string, currency: string | null): number;
}

const notations: Record<AmountKind, Notation> = {
  price: {
    write: (value, currency) => formatPrice(currency, formatAmountWithoutPrefix(value, currency)),
    format: (text, currency) => formatPrice(currency, text),
    read: cleanFormatedNumbers,
  },
  rate: {
    write: getFormattedPercentFloat,
    format: formatRate,
    // 8.875 % is 0.08875; a plain division leaves a tail of digits.
    read: (text, currency) => Number((cleanFormatedNumbers(text, currency, true) / 100).toFixed(5)),
  },
  count: { write: formatNumber, format: formatQuantity, read: cleanFormatedNumbers },
  measure: {
    write: (value, currency) => formatNumber(String(truncateToDecimals(value, 3)), currency),
    format: formatMeasure,
    read: (text, currency) => cleanFormatedNumbers(text, currency, true),
  },
};

const isNegative = (text: string) => /^\s*[-−]/.test(text);

/** A number in the notation of its currency: people type as they write, and the form holds the number. */
export default class AmountField extends React.PureComponent<AmountFieldProps, { text: string }> implements Field {
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();
  override state = { text: this.write() };

  private get notation() {
    return notations[this.props.kind ?? 'price'];
  }
  private get currency() {
    const { currency = session().getCurrency() } = this.props;
    return currency;
  }

  private write() {
    const { value, kind } = this.props;
    // A rate of 0 is none.
    return value === null || (kind === 'rate' && !value) ? '' : this.notation.write(value, this.currency);
  }
  private read(text: string) {
    return /\d/.test(text) && !isNegative(text) ? this.notation.read(text, this.currency) : null;
  }

  /** A number that was not typed here, as after a reset. */
  override componentDidUpdate({ value: before }: AmountFieldProps) {
    const { value } = this.props;
    if (value !== before && value !== this.read(this.state.text)) this.setState({ text: this.write() });
  }

  isValid() {
    return this.input.current?.isValid() ?? false;
  }
  isMistyped() {
    return !!this.state.text.trim() && this.read(this.state.text) === null;
  }
  focus() {
    this.input.current?.focus();
  }

  private handleOnChangeText = (text: string) => {
    this.setState({ text });
    this.props.onChange(this.read(text));
  };

  /** A minus stays, so that the field marks it as wrong: who types -5 does not mean 5. */
  private format = (text: string) => (isNegative(text) ? '-' : '') + this.notation.format(text, this.currency);
  private validate = (text: string) => validateNumber(text, this.currency);

  override render() {
    const { kind, value, onChange, currency, placeholder, ...field } = this.props;
    return (
      <TextInputComponent
        onValidate={this.validate}
        keyboardType={kind === 'count' ? 'number-pad' : 'decimal-pad'}
        {...field}
        placeholder={kind === 'rate' && placeholder ? `${placeholder} (%)` : placeholder}
        ref={this.input}
        value={this.state.text}
        formatter={this.format}
        onChangeText={this.handleOnChangeText}
      />
    );
  }
}
