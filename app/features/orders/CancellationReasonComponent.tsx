import React from 'react';
import { Text, View } from 'react-native';
import { getUberEatsDenyReasonPrettyName } from '@/foundation/captions/uberEats';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { type Order, UberEatsDenyReasonType } from '@/models/orders/Order';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import ComboSelectorComponent, { type ComboOption } from '@/ui/sheets/ComboSelectorComponent';
import styles from './CancellationReasonComponent.styles';

const texts = textsOf(order);

export interface CancellationReason {
  comment: string | null;
  /** Told to the delivery provider that the order came from. */
  uberEatsDenyReasonType: UberEatsDenyReasonType | null;
}

export interface CancellationQuestion {
  title: string;
  message: string;
  confirmButtonTitle: string;
  placeholder?: string;
  order: Order | null;
  onConfirm: (reason: CancellationReason) => void;
}

interface State {
  comment: string;
  denyReason: ComboOption<UberEatsDenyReasonType> | null;
  lacksReason: boolean;
}

const start: State = { comment: '', denyReason: null, lacksReason: false };

export const getUberEatsDenyReasonOptions = () =>
  Object.values(UberEatsDenyReasonType).map(value => ({ value, title: getUberEatsDenyReasonPrettyName(value) }));

/** Asks why an order is canceled or declined. A delivery provider wants one of its own reasons, anybody else a comment at most. */
class CancellationReasonComponent extends AnswerSheet<object, CancellationQuestion, CancellationReason, State> {
  override state = start;
  private reasons = React.createRef<ComboSelectorComponent<UberEatsDenyReasonType>>();

  override present(question: CancellationQuestion) {
    super.present(question, question.onConfirm);
  }

  protected override opened() {
    this.setState(start);
  }

  private handleOnPressConfirm({ order }: CancellationQuestion) {
    const { comment, denyReason } = this.state;
    const isForProvider = order?.isExternalProviderOrder() === true;
    if (isForProvider && !denyReason) {
      this.setState({ lacksReason: true });
      return;
    }
    this.answer({
      comment: comment.trim() || null,
      uberEatsDenyReasonType: isForProvider ? denyReason!.value : null,
    });
  }

  protected override look({ title, order }: CancellationQuestion) {
    return { snapPoints: [order?.isExternalProviderOrder() ? 460 : 370], label: title, testID: 'cancellation-reason' };
  }

  renderDenyReason() {
    const { denyReason, lacksReason } = this.state;
    return (
      <>
        <Touchable
          style={[this.styles.reason, lacksReason && this.styles.reason_wrong]}
          onPress={() => this.reasons.current?.present(denyReason)}
          testID="cancellation-reason-choose"
        >
          <Text style={this.styles.reason_text} numberOfLines={1}>
            {denyReason?.title ?? texts.order_cancel_reason_choose}
          </Text>
          <Icon name="chevron-down" color={this.colors.iconSecondary} />
        </Touchable>
        <Text style={this.styles.problem_text} role="alert">
          {lacksReason ? texts.order_cancel_reason_required : ''}
        </Text>
        <ComboSelectorComponent
          ref={this.reasons}
          title={texts.order_cancel_reason_title}
          options={getUberEatsDenyReasonOptions()}
          onPress={option => this.setState({ denyReason: option, lacksReason: false })}
          testID="cancellation-reason-options"
        />
      </>
    );
  }

  protected override content(question: CancellationQuestion) {
    const { title, message, placeholder, confirmButtonTitle, order } = question;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {title}
        </Text>
        <Text style={this.styles.message_text}>{message}</Text>
        {order?.isExternalProviderOrder() && this.renderDenyReason()}
        <TextInputComponent
          placeholder={placeholder ?? texts.order_cancel_reason_comment}
          value={this.state.comment}
          onChangeText={comment => this.setState({ comment })}
          multiline
          numberOfLines={3}
          maxLength={500}
          testID="cancellation-reason-comment"
        />
        <ButtonComponent
          title={confirmButtonTitle}
          onPress={() => this.handleOnPressConfirm(question)}
          style={this.styles.confirm}
          buttonStyle={[this.styles.button, this.theme.background_destructive]}
          testID="cancellation-reason-confirm"
        />
        <ButtonComponent
          title={texts.word_back}
          inverse
          onPress={this.dismiss}
          buttonStyle={this.styles.button}
          testID="cancellation-reason-back"
        />
      </View>
    );
  }
}

export default withAppearance(CancellationReasonComponent, styles);
