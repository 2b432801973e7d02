/*
 * Lets an amount field of the "rate" kind edit an ownership share, turning the value with toRate
 * on the way in and toShare on the way out. Its check weighs this owner's share against the list
 * of owners, and isValid and focus are passed through to the inner field.
 */
import React from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { ownership } from '@/foundation/texts/ownership';
import type { BusinessOwner } from '@/models/business/BusinessOwner';
import AmountField, { type AmountFieldProps } from '@/ui/controls/AmountField';
import type { Field } from '@/ui/controls/Field';
import { isShareLeft, toRate, toShare } from './owners';

const texts = textsOf(ownership);

interface ShareProps extends Omit<AmountFieldProps, 'value' | 'onChange' | 'kind'> {
  value: number | string | null;
  onChange: (share: number | null) => void;
  /** All owners, and which of them this one is. */
  owners: readonly BusinessOwner[] | null | undefined;
  ownerId: number | null;
}

/** The part of a business that somebody owns, in percent. */
export default class ShareField extends React.Component<ShareProps> implements Field {
  private field = React.createRef<AmountField>();

  isValid() {
    // False as well while the inner field is not mounted.
    return this.field.current?.isValid() ?? false;
  }
  focus() {
    this.field.current?.focus();
  }

  private judge = () => {
    // The share comes from the props, not from the owner's entry in the list. A true value marks
    // it as wrong.
    const { value: share, owners, ownerId } = this.props;
    return { value: !isShareLeft(owners ?? [], { id: ownerId, ownership: share }), text: texts.ownership_share_wrong };
  };

  override render() {
    // The remaining props are spread first, so those set here win over them.
    const { value, onChange, owners, ownerId, ...field } = this.props;
    return (
      <AmountField
        {...field}
        ref={this.field}
        kind="rate"
        value={toRate(value)}
        onChange={rate => onChange(toShare(rate))}
        onValidate={this.judge}
        placeholder={texts.ownership_share}
        required
      />
    );
  }
}
