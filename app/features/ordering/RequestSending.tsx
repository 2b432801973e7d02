/*
 * Sends the order held by the shared OrderManager as soon as it is mounted and shows a moving icon
 * until the outcome is known. After success a message stays for a moment, then the manager is
 * released and the first page returns. A failure goes through explain: a missing detail of the
 * card is asked for and the order sent again, a taken hour leads to the page for the hour, and the
 * rest can be retried by hand. The draft is not released on a failure, so these ways can build on
 * it.
 */
import { StackActions } from '@react-navigation/native';
import React from 'react';
import { ActivityIndicator, Animated, Text, View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import CVVEntryComponent from '@/features/savedCards/CVVEntryComponent';
import { loadOrderCheckoutCard } from '@/features/savedCards/checkoutCard';
import { findMissing } from '@/features/savedCards/findMissing';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { hasReference } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import type { Workstation } from '@/models/workstations/Workstation';
import { motion } from '@/platform/motion';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import BottomBar from '@/ui/parts/BottomBar';
import { Icon } from '@/ui/parts/Icon';
import type { RequestParams } from './OrderSummaryView';
import { sendRequest } from './sendRequest';

const texts = textsOf(orderRequest);
const manager = () => OrderManager.getInstance();

const RESULT_MS = 2_000;
const MOVE_MS = 500;

const styles = (colors: Palette) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 32, padding: 24 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  title: { fontFamily: FontFamily.bold, fontSize: 24, textAlign: 'center', color: colors.primaryText },
  text: {
    maxWidth: 340,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  buttons: { flexDirection: 'row', gap: 12 },
  main: { flex: 2 },
  other: { flex: 1 },
});

export interface SendingParams extends RequestParams {
  /** The kiosk at which it was ordered, and whether it is paid there. */
  workstation?: Workstation | null;
  isPaidHere?: boolean;
  /** What she has read there that she would pay. */
  toldTotal?: number;
}

/**
 * What renderProblem needs to choose its words and its main button. Of taken, undefined means that
 * the hour is not the trouble, null that an hour is taken but the failure names no visit, and a
 * string is the reference of that visit.
 */
interface Problem {
  text: string;
  /** It may have arrived. */
  isUnknown?: boolean;
  /** The visit whose hour somebody else has taken. */
  taken?: string | null;
}

/** Sends the order, and says what has become of it. */
class RequestSending extends ScreenComponent<ScreenProps<SendingParams>, { problem: Problem | null }> {
  override state = { problem: null as Problem | null };
  private entry = React.createRef<InstanceType<typeof CVVEntryComponent>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  private way = new Animated.Value(0);
  /**
   * Runs from 0 to 1 and back, 500 ms each way, so one round takes a second. The loop has no end
   * of its own and is stopped on unmounting.
   */
  private moving = Animated.loop(
    Animated.sequence(
      [1, 0].map(toValue =>
        Animated.timing(this.way, { toValue, duration: MOVE_MS, useNativeDriver: motion.hasOwnThread }),
      ),
    ),
  );

  override componentDidMount() {
    this.moving.start();
    this.send();
  }

  override componentWillUnmount() {
    this.moving.stop();
    super.componentWillUnmount();
  }

  /**
   * Serves the first attempt, the retry button and the success of the CVV entry alike. Clearing
   * the problem first brings the moving icon back.
   */
  private send = async () => {
    this.setState({ problem: null });
    const isCurrent = this.turn('send');
    // Read before the sending, so that the message does not depend on what the manager holds
    // afterwards.
    const { name } = manager().business ?? {};
    try {
      await sendRequest(this.props.route.params?.requestTaxReceipt);
      if (isCurrent()) this.result.current?.present(fillText(texts.order_request_sent, { name: name ?? '' }));
    } catch (failure) {
      error('OrderSendingView/send', failure);
      // The failure is logged in either case, but shown only if no other attempt has taken the
      // place of this one.
      if (isCurrent()) this.explain(failure);
    }
  };

  /**
   * Goes from the most specific to the most general: a detail she can supply, then a taken hour,
   * then the words for the failure itself.
   */
  private async explain(failure: unknown) {
    const { paymentMethod, businessId } = manager();
    const missing = findMissing(failure, paymentMethod, await loadOrderCheckoutCard(businessId));
    if (missing) {
      const fail = (text: string) => this.setState({ problem: { text } });
      const onCancel = () => fail(connectionErrorTitle(failure));
      // Success sends the order again, cancelling shows the words of the first failure, and an
      // error of the entry shows its own. Until one of them happens the problem stays null, so the
      // moving icon remains behind the entry.
      this.entry.current?.present({ ...missing, onSuccess: this.send, onCancel, onError: fail });
      return;
    }
    const isTaken = hasReference(failure, ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR);
    // Without an answer nobody can tell whether the order has arrived, so she is told that instead
    // of a plain failure.
    const isUnknown = hasNoAnswer(failure);
    const text = isUnknown ? texts.order_request_unknown_text : connectionErrorTitle(failure);
    if (!isTaken) return this.setState({ problem: { text, isUnknown } });
    // Null stands in for a missing reference. As null is not undefined, the problem still counts
    // as a taken hour and offers another time.
    const taken = (failure.details as { service?: string } | null)?.service ?? null;
    this.setState({ problem: { text: texts.order_request_taken, taken } });
  }

  /** Everything else stays as she chose it. */
  handleOnPressOtherTime = () => {
    const { taken } = this.state.problem ?? {};
    // Where the lookup finds no visit the last one is taken: with two visits and no match, the
    // second is opened for edition.
    const service = manager().getServiceByReference(taken ?? null) ?? manager().getServices().at(-1);
    if (service) manager().setServiceForEdition(service);
    // Takes the place of this page, so that going back from the hour does not return to the failed
    // attempt.
    replace(this.props.navigation, Screens.SERVICE_WHEN);
  };

  handleOnSubmitted = () => {
    // Not released earlier, as the title of this page reads the business from the manager while
    // the message is still shown.
    manager().release();
    this.props.navigation.dispatch(StackActions.popToTop());
  };

  private renderProblem({ text, isUnknown, taken }: Problem) {
    // Compared with undefined and not tested for truth, because null also stands for a taken hour.
    const isTaken = taken !== undefined;
    return (
      <>
        <View style={this.styles.page}>
          <Icon
            name={isTaken ? 'calendar-remove-outline' : 'alert-circle-outline'}
            size={72}
            color={this.colors.iconMuted}
          />
          <Text style={this.styles.title} accessibilityRole="header">
            {isUnknown ? texts.order_request_unknown : texts.order_request_failed}
          </Text>
          <Text style={this.styles.text} role="alert">
            {text}
          </Text>
        </View>
        <BottomBar style={this.styles.buttons}>
          <ButtonComponent
            title={texts.word_back}
            inverse
            onPress={this.props.navigation.goBack}
            style={this.styles.other}
            testID="order-sending-back"
          />
          <ButtonComponent
            title={isTaken ? texts.order_request_other_time : texts.word_retry}
            onPress={isTaken ? this.handleOnPressOtherTime : this.send}
            style={this.styles.main}
            testID={isTaken ? 'order-sending-other-time' : 'order-sending-retry'}
          />
        </BottomBar>
      </>
    );
  }

  private renderWay() {
    // Turns the one running value into a shift: at 0.5 the icon is 10 to the right and 2.5 up, at
    // 1 it is 20 and 5.
    const move = (to: number) => this.way.interpolate({ inputRange: [0, 1], outputRange: [0, to] });
    return (
      <View style={this.styles.page}>
        <View style={this.styles.status}>
          <Text style={this.styles.title}>{texts.order_request_sending}</Text>
          <ActivityIndicator size="large" color={this.colors.primaryAccent} />
        </View>
        <Animated.View style={{ transform: [{ translateX: move(20) }, { translateY: move(-5) }] }}>
          <Icon name="send-outline" size={160} color={this.colors.secondaryAccent} />
        </Animated.View>
      </View>
    );
  }

  /**
   * The entry and the result are drawn beside either view, so that their refs are filled whenever
   * send or explain presents them.
   */
  override render() {
    const { problem } = this.state;
    return this.frame(
      { title: manager().business?.name ?? '', testIDPrefix: 'order-sending' },
      <>
        {problem ? this.renderProblem(problem) : this.renderWay()}
        <CVVEntryComponent ref={this.entry} />
        <ActionResultComponent ref={this.result} timeout={RESULT_MS} onTimeout={this.handleOnSubmitted} />
      </>,
    );
  }
}

export default withAppearance(RequestSending, styles);
