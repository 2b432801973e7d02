/*
 * Shows a stored card above an embedded page that collects its code or all its data, then
 * completes the card with the token that the page gives back. Verifying submits the page through a
 * ref, and the outcome either leaves the sheet open for corrections or closes it and reaches the
 * caller through the callbacks of the request. A run of verification holds a turn named "verify";
 * cancelling takes a new one, so that a late outcome is dropped.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { savedCards } from '@/foundation/texts/payments/savedCards';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import type { CollectFields } from './checkoutCard';
import { completeCard } from './keepCard';
import PaymentWebViewComponent from './PaymentWebViewComponent/PaymentWebViewComponent';

const texts = textsOf(savedCards);

/** What a stored card lacks before it can be charged. */
export interface CVVEntryRequest extends CollectFields {
  paymentMethod: PaymentMethod;
  sourceUserId?: number | null;
  sourceBusinessId?: number | null;
  title?: string;
  message?: string;
  /** "card" asks for all its data, anything else for the code alone. */
  formType?: string;
  /**
   * Gets the completed card once the sheet has been dismissed. A verification that ends calls
   * either this or onError, not both.
   */
  onSuccess: (paymentMethod: PaymentMethod) => void;
  /**
   * Runs for the cancel button and for the back press alike.
   */
  onCancel?: () => void;
  /**
   * Gets a text fit to be shown, whether the page or the request to complete the card has failed.
   */
  onError?: (message: string) => void;
}

/**
 * The lower height serves the code alone, the other one the form with all the card's data.
 */
const HEIGHT = 420;
const WHOLE_HEIGHT = 620;

const styles = (colors: Palette) => ({
  content: { width: '100%', maxWidth: 640, alignSelf: 'center', paddingBottom: 24 },
  title: { paddingHorizontal: 24, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  message: {
    marginTop: 4,
    paddingHorizontal: 24,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
  },
  page: {
    marginHorizontal: 24,
    padding: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 16, paddingHorizontal: 24 },
  button: { flex: 1 },
});

/** Asks for what the bank misses of a stored card, on the page on which cards are typed. */
class CVVEntryComponent extends SheetComponent<
  { testID?: string },
  CVVEntryRequest,
  { isReady: boolean; isBusy: boolean }
> {
  /**
   * isReady follows the embedded page and unlocks the verify button; isBusy lasts from the press
   * until the outcome is known.
   */
  override state = { isReady: false, isBusy: false };
  private page = React.createRef<InstanceType<typeof PaymentWebViewComponent>>();

  protected override opened() {
    // Cancelling leaves isBusy as it was, so without this reset a sheet opened again could still
    // show its button loading and count the former page as ready.
    this.setState({ isReady: false, isBusy: false });
  }

  private handleOnPressVerify = async (request: CVVEntryRequest) => {
    // The turn is taken before anything is awaited, so that a cancel during the wait can be
    // noticed afterwards.
    const isCurrent = this.turn('verify');
    this.setState({ isBusy: true });
    const answer = await this.verify(request);
    // Whoever has closed the sheet meanwhile is told nothing.
    if (!isCurrent() || !this.sheet.current?.isOpen) return;
    this.setState({ isBusy: false });
    // The sheet stays open with isBusy cleared, so the customer can correct the field and verify
    // again.
    if ('stays' in answer) return;
    this.dismiss();
    // A missing card means failure; the general text steps in where the outcome brings no message
    // of its own.
    if (answer.card) request.onSuccess(answer.card);
    else request.onError?.(answer.message ?? texts.payment_cvv_error);
  };

  /**
   * Turns the ways in which the page can end, and a failure to complete the card, into one value.
   * The handler above then decides in a single place whether to stay, succeed or report an error.
   */
  private async verify({
    paymentMethod,
  }: CVVEntryRequest): Promise<{ stays: true } | { card: PaymentMethod | null; message?: string | null }> {
    // The ref is filled here, because the button works only after the mounted page has reported
    // that it is ready.
    const collected = await this.page.current!.submit();
    // What is wrong stands beside its field.
    if (collected.name === 'wrong') return { stays: true };
    if (collected.name === 'silent') return { card: null, message: texts.payment_card_page_silent };
    if (collected.name === 'ended') return { card: null, message: collected.message };
    try {
      // The id ties the new token to the card that is stored already.
      return { card: await completeCard(paymentMethod.id, collected.card.token) };
    } catch (failure) {
      error('CVVEntryComponent/verify', failure);
      // The failure becomes an outcome instead of an exception, so the sheet still closes and
      // onError is told.
      return { card: null, message: connectionErrorTitle(failure) };
    }
  }

  private handleOnPressCancel = ({ onCancel }: CVVEntryRequest) => {
    // The turn is taken for its side effect alone: a verification that is still waiting is no
    // longer current and calls neither onSuccess nor onError.
    this.turn('verify');
    this.dismiss();
    onCancel?.();
  };

  /**
   * The page has ended without being submitted, so the caller hears of an error rather than of a
   * cancellation.
   */
  private handleOnEnded = ({ onError }: CVVEntryRequest) => {
    this.dismiss();
    onError?.(texts.payment_card_page_missing);
  };

  protected override look(request: CVVEntryRequest) {
    const { title = texts.payment_cvv_title, formType } = request;
    return {
      snapPoints: [formType === 'card' ? WHOLE_HEIGHT : HEIGHT],
      label: title,
      // Going back must pass through the same handler as the cancel button, or onCancel would not
      // run and a pending verification would remain current.
      onBackPress: () => this.handleOnPressCancel(request),
      testID: this.props.testID ?? 'cvv-entry',
    };
  }

  protected override content(request: CVVEntryRequest) {
    // Texts, callbacks and the card are taken out here so that fields holds just what the page
    // needs to collect; formType is handed to it separately, as it also decides codeOnly.
    const { paymentMethod, title, message, formType, onSuccess, onCancel, onError, ...fields } = request;
    const { isReady, isBusy } = this.state;
    return (
      <KeyboardAvoidingViewWrapper>
        <ScrollView contentContainerStyle={this.styles.content} keyboardShouldPersistTaps="handled">
          <Text style={this.styles.title} accessibilityRole="header">
            {title ?? texts.payment_cvv_title}
          </Text>
          <Text style={this.styles.message}>{message ?? texts.payment_cvv_message}</Text>
          <PaymentMethodSimpleComponent paymentMethod={paymentMethod} />
          <View style={this.styles.page}>
            <PaymentWebViewComponent
              ref={this.page}
              {...fields}
              formType={formType}
              codeOnly={formType !== 'card'}
              onReady={() => this.setState({ isReady: true })}
              onEnded={() => this.handleOnEnded(request)}
            />
          </View>
          <View style={this.styles.buttons}>
            <ButtonComponent
              title={texts.word_cancel}
              inverse
              onPress={() => this.handleOnPressCancel(request)}
              style={this.styles.button}
              testID="cvv-entry-cancel"
            />
            <ButtonComponent
              title={texts.payment_cvv_verify}
              disabled={!isReady}
              loading={isBusy}
              onPress={() => this.handleOnPressVerify(request)}
              style={this.styles.button}
              testID="cvv-entry-verify"
            />
          </View>
        </ScrollView>
      </KeyboardAvoidingViewWrapper>
    );
  }
}

export default withAppearance(CVVEntryComponent, styles);
