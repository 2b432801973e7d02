/*
 * Reads a code and turns it into one answer for the screen that opened this one. Camera, scanner
 * and typing all end in verifyCode, which asks lookUp and hands the finding to take; that either
 * answers at once or first asks which coupon or membership is meant. The answer leaves through
 * leaveWith, which goes back and then dispatches the event. Two flags hold this together: busy
 * keeps out further readings while one is in work, and isAnswered makes sure that the screen goes
 * back and answers at most once.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import MembershipVerificationSelectorComponent from '@/features/subscriptions/MembershipVerificationSelectorComponent';
import { hasCamera } from '@/foundation/device';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { isValidUUID } from '@/foundation/format/names';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { code } from '@/foundation/texts/code';
import { dizizov } from '@/foundation/texts/dizizov';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { CodeVerifierMode as Mode } from '@/shell/navigation/CodeVerifierMode';
import { parseWowQr } from '@/shell/navigation/partnerLink';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import { Icon } from '@/ui/parts/Icon';
import { cardOf } from '../cardOf';
import { type Finding, lookUp } from '../lookUp';
import ChoiceSheet from './ChoiceSheet';
import { CodeCamera } from './CodeCamera';
import styles from './CodeVerifierView.styles';

const texts = textsOf(code, dizizov, order);

interface State {
  /**
   * Also true where the device has no camera, since no permission is missing then. Whether a
   * picture is shown depends on cameraIsActive.
   */
  cameraPermissions: boolean;
  cameraIsActive: boolean;
  /** The code is typed. */
  showBarcode: boolean;
  /** The device reads with a scanner of its own. */
  showCodeScanner: boolean;
  /**
   * What was typed, or what the scanner read while the typing page was open.
   */
  barcode: string;
}

/** A code that was refused stays in view for a while; its refusal is said once. */
const SAME_CODE_MS = 4000;

/** Reads one code, by camera, scanner or hand, and gives what it stands for to the screen that asked. */
class CodeVerifierView extends ScreenComponent<ScreenProps<{ mode?: Mode }>, State> {
  override state: State = {
    cameraPermissions: false,
    cameraIsActive: false,
    showBarcode: false,
    showCodeScanner: false,
    barcode: '',
  };
  /**
   * Taken once on creation; an opening without a mode verifies subscriptions.
   */
  private mode = this.props.route.params?.mode || Mode.SUBSCRIPTION_VERIFIER;
  private permissionRequestComponent = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  private barcodeTextInputComponent = React.createRef<InstanceType<typeof TextInputComponent>>();
  private selector = React.createRef<ChoiceSheet>();
  private membershipSelector = React.createRef<InstanceType<typeof MembershipVerificationSelectorComponent>>();
  /** A reading is being verified, or a question about it is open. */
  private busy = false;
  /** Each opening gives one answer: a second way back would close the screen that asked. */
  private isAnswered = false;
  /** Who was found besides the memberships. */
  private pending: Pick<EventPayload<'CODE_VERIFIER_CHANGED'>, 'customerPlatformCard' | 'customers' | 'code'> = {};
  /**
   * The last text that brought no finding, with the time in milliseconds. The camera path alone
   * checks it, so a person may scan or type the same code again at once.
   */
  private refused = { text: '', at: 0 };

  override componentDidMount() {
    // ScannerManager reports scanner readings as wanted while this event has a subscriber, so
    // listening here is also what switches them on.
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, this.handleOnScannerReceive);
    if (ApplicationManager.getInstance().isCodeVerifierScannerEnabled())
      this.setState({ showBarcode: false, showCodeScanner: true });
  }

  // Readings -------------------------------------------------------------------------------------------------------------

  isScannedCodeAccepted(text: string) {
    // Decides for the camera alone, which sees many codes that are not meant. A member card needs
    // a UUID, so '123' is passed over silently, while a page address containing one is let
    // through. Scanner readings and typed codes skip this check.
    if (this.mode === Mode.WOW_LINK_VERIFIER) return parseWowQr(text) !== null;
    // The code of a coupon can be any word.
    const words: Mode[] = [Mode.EXTERNAL_LOGIN_VERIFIER, Mode.ITEM_VERIFIER, Mode.GIFT_CARD_VERIFIER];
    return words.includes(this.mode) ? text.trim() !== '' : isValidUUID(cardOf(text));
  }

  handleOnCodeScanned = ([first]: string[]) => {
    const text = typeof first === 'string' ? first.trim() : '';
    // Runs many times a second, so the cheap checks come first and unsuitable codes are dropped
    // without a message.
    if (this.busy || !text || !this.isScannedCodeAccepted(text)) return;
    // A code refused at 10,000 ms is ignored until 13,999 and looked up again from 14,000. A
    // different code does not have to wait.
    if (text === this.refused.text && Date.now() - this.refused.at < SAME_CODE_MS) return;
    this.verifyCode(text, '');
  };

  handleOnScannerReceive = (reading: EventPayload<'SCANNER_RECEIVE_CHANGED'>) => {
    opsLog(LogAction.AUTH, 'codeverifierview_handleonscannerreceive');
    const text = typeof reading?.code === 'string' ? reading.code.trim() : '';
    if (!text) return;
    // The open page decides how a reading is sent: as a code while reading, as a barcode while
    // typing. lookUp receives the two in separate fields, one of them empty.
    if (!this.state.showBarcode) {
      this.verifyCode(text, '');
      return;
    }
    this.setState({ barcode: text });
    // The text is passed on directly, because the state set just before may not be applied yet.
    this.verifyCode('', text);
  };

  handleOnPressVerify = () => {
    // Without a mounted field, or with one that is not valid, nothing is asked.
    if (this.barcodeTextInputComponent.current?.isValid()) this.verifyCode('', this.state.barcode.trim());
  };

  verifyCode = async (read: string, barcode: string) => {
    if (this.busy || this.isAnswered) return;
    // Set before the first await, so a second reading that arrives in the same moment already
    // finds it.
    this.busy = true;
    // Three outcomes are kept apart: undefined when the lookup did not succeed, null when it knows
    // no such code, and an object when something was found. Only null brings the message that the
    // code is unknown.
    let finding: Finding | undefined;
    await this.act(
      'CodeVerifierView/verifyCode',
      () => lookUp(this.mode, { code: read, barcode }),
      found => {
        finding = found;
      },
    );
    // After a failure as well, the same code in view would ask again and again.
    if (!finding) this.refused = { text: read, at: Date.now() };
    if (finding === null) this.toastComponent.current?.present(texts.code_verifier_unknown, 'negative');
    // Awaited so that busy lasts while a picker is open. Otherwise the camera, still running
    // behind the sheet, could start another lookup under the open question.
    if (finding) await this.take(finding, read || barcode);
    this.busy = false;
  };

  // Answers --------------------------------------------------------------------------------------------------------------

  private async take(finding: NonNullable<Finding>, code: string) {
    // The kind of finding is told by the key it carries; what has none of the first three is taken
    // as memberships. A new kind needs its own branch before the last one.
    if ('answer' in finding) this.leaveWith(() => this.announce(finding.answer));
    else if ('assigned' in finding)
      this.leaveWith(() => EventManager.getInstance().dispatchEvent(EventType.PLATFORM_CARD_ASSIGNED));
    else if ('cards' in finding) await this.presentCouponPicker(finding.cards);
    else {
      const { memberships, customerPlatformCard, customers = [] } = finding;
      // Parts that were not found are left out entirely rather than set to undefined or an empty
      // list, so an answer without a membership carries just what is known. The code is kept only
      // together with customers.
      this.pending = {
        ...(customerPlatformCard && { customerPlatformCard }),
        ...(customers.length > 0 && { customers, code }),
      };
      await this.presentMembershipPicker(memberships);
    }
  }

  private announce(answer: EventPayload<'CODE_VERIFIER_CHANGED'>) {
    EventManager.getInstance().dispatchEvent(EventType.CODE_VERIFIER_CHANGED, answer);
  }

  /**
   * The one way out with an answer. The flag is set before going back, so a second call, such as
   * another press in a picker, ends at the first line. Going back comes before telling, so the
   * listener acts when the return has already been requested.
   */
  private leaveWith(tell: () => void) {
    if (this.isAnswered) return;
    this.isAnswered = true;
    this.setState({ cameraIsActive: false });
    this.props.navigation.goBack();
    tell();
  }

  /**
   * Hands over and empties in one step, so that a customer found by one reading cannot slip into
   * the answer of a later one.
   */
  private takePending() {
    const { pending } = this;
    this.pending = {};
    return pending;
  }

  openMembership = (subscriptionSubscriber: SubscriptionSubscriber) => {
    // Of what was pending only the platform card goes along; the list of customers and the code
    // are dropped, as the membership already settles who it is.
    const { customerPlatformCard } = this.takePending();
    this.leaveWith(() => this.announce({ subscriptionSubscriber, mode: this.mode, customerPlatformCard }));
  };

  /** At the sale the card, the phone number or the car alone tells who the customer is. */
  handleOnSkipMembership = () => {
    // Taken before the mode is checked, so it is cleared in every mode. Outside the sale nothing
    // is announced and the screen stays open for another reading.
    const pending = this.takePending();
    if (this.mode !== Mode.CUSTOMER_SALE_VERIFIER) return;
    this.leaveWith(() => this.announce({ mode: this.mode, ...pending }));
  };

  handleOnSelectCoupon = (platformCard: PlatformCard) =>
    this.leaveWith(() => this.announce({ platformCard, mode: this.mode }));

  /**
   * No membership means answering without one. A single one is opened unasked, unless several
   * customers share the code: one membership with two customers still asks, because the person may
   * be the other. Two or more always ask.
   */
  private async presentMembershipPicker(memberships: SubscriptionSubscriber[]) {
    const { customerPlatformCard, customers = [] } = this.pending;
    const isShared = customers.length > 1;
    if (memberships.length === 0) this.handleOnSkipMembership();
    else if (memberships.length === 1 && !isShared) this.openMembership(memberships[0]);
    else {
      // Skipping is offered when there is something to answer with instead, namely a platform card
      // or several customers.
      await this.membershipSelector.current?.ask({
        memberships,
        onChoose: this.openMembership,
        onSkip: customerPlatformCard || isShared ? this.handleOnSkipMembership : undefined,
      });
      // Drops what is left if the question ended without a choice.
      this.pending = {};
    }
  }

  private async presentCouponPicker(cards: PlatformCard[]) {
    // A single coupon needs no question. With several, the wait ends when the sheet has gone,
    // whether by a choice or by closing it.
    if (cards.length === 1) this.handleOnSelectCoupon(cards[0]);
    else
      await this.selector.current?.ask(
        texts.code_verifier_which_coupon,
        cards.map(card => ({
          title: card.balance?.coupon?.name ?? card.cardNumber ?? '',
          onPress: () => this.handleOnSelectCoupon(card),
        })),
      );
  }

  // The camera -----------------------------------------------------------------------------------------------------------

  handleOnPermissionLoaded = async () => {
    const isThere = await hasCamera();
    // Read after the wait, since the screen may have been closed meanwhile; the reference is then
    // empty and the state is left alone.
    const permission = this.permissionRequestComponent.current;
    if (permission) {
      // The permission is requested only where a camera exists. Without one granted is true but
      // cameraIsActive is false; with one that is refused both are false. Either way typing opens,
      // unless the device has a scanner of its own.
      const isMissing = isThere && permission.needPermission();
      const granted = !isMissing || (await permission.request());
      opsLog(LogAction.AUTH, isMissing ? 'allowed' : 'handleonpermissionloaded', { value: granted });
      const cameraIsActive = granted && isThere;
      // Works from the current state, because componentDidMount may have switched to the scanner
      // while the camera was being looked for.
      this.setState(({ showBarcode, showCodeScanner }) => ({
        cameraPermissions: granted,
        cameraIsActive,
        // Without a camera there is nothing else to do here.
        showBarcode: showBarcode || (!cameraIsActive && !showCodeScanner),
      }));
    }
    // Ends the loading state that render starts with, also when the permission component is
    // already gone.
    this.containerLoadingComponent.current?.setStatus(LoadingStatus.NONE);
  };

  handleOnPressBarCode = () => this.setState({ showBarcode: true });
  handleOnPressCamera = () => this.setState({ showBarcode: false });

  handleOnBackPress = () => {
    // Leaving by hand counts as answered: a lookup still running finds leaveWith closed, so it
    // neither announces anything nor goes back a second time.
    this.isAnswered = true;
    this.setState({ cameraIsActive: false });
    this.props.navigation.goBack();
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  getTitle() {
    if (this.mode === Mode.CUSTOMER_SALE_VERIFIER) return texts.order_scan_customer;
    if (this.mode === Mode.WOW_LINK_VERIFIER) return texts.dizizov_wow_link_title;
    return this.mode === Mode.EXTERNAL_LOGIN_VERIFIER ? texts.code_verifier_login_title : texts.code_verifier_title;
  }

  getManualInputPlaceholder() {
    if (this.mode === Mode.WOW_LINK_VERIFIER) return texts.dizizov_wow_scan_hint;
    if (this.mode === Mode.CUSTOMER_SALE_VERIFIER) return texts.code_verifier_customer;
    return this.mode === Mode.EXTERNAL_LOGIN_VERIFIER
      ? texts.code_verifier_login_code_placeholder
      : texts.code_verifier_barcode;
  }

  renderHeader() {
    return (
      <View style={this.styles.header}>
        <Touchable
          style={this.styles.back}
          accessibilityLabel={texts.word_back}
          onPress={this.handleOnBackPress}
          testID="code-verifier-back"
        >
          <Icon name="chevron-left" size={28} color={this.colors.primaryText} />
        </Touchable>
        <Text style={this.styles.title_text} numberOfLines={1} accessibilityRole="header">
          {this.getTitle()}
        </Text>
      </View>
    );
  }

  /**
   * Replaces the reading page altogether, so the camera is unmounted while someone types. The link
   * back to it appears only if there is an active camera.
   */
  renderManual() {
    const { barcode, cameraIsActive } = this.state;
    return (
      <ScrollView contentContainerStyle={this.styles.page} keyboardShouldPersistTaps="handled">
        {!cameraIsActive && <Text style={this.styles.message_text}>{texts.code_verifier_no_camera}</Text>}
        <TextInputComponent
          ref={this.barcodeTextInputComponent}
          value={barcode}
          placeholder={this.getManualInputPlaceholder()}
          required
          autoFocus
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="go"
          submitBehavior="submit"
          onChangeText={text => this.setState({ barcode: text })}
          onSubmitEditing={this.handleOnPressVerify}
          testID="code-verifier-barcode"
        />
        <ButtonComponent
          title={texts.word_continue}
          onPress={this.handleOnPressVerify}
          testID="code-verifier-continue"
        />
        {cameraIsActive && (
          <LinkButtonComponent
            title={texts.code_verifier_use_camera}
            onPress={this.handleOnPressCamera}
            style={this.theme.align_self_center}
            testID="code-verifier-camera"
          />
        )}
      </ScrollView>
    );
  }

  renderReading() {
    const { cameraIsActive, showCodeScanner } = this.state;
    // A device set to its own scanner shows the illustration even if its camera could be used.
    const byCamera = cameraIsActive && !showCodeScanner;
    return (
      <>
        {byCamera && (
          <>
            <View style={this.theme.absolute_fill}>
              <CodeCamera onCodeScanned={this.handleOnCodeScanned} />
            </View>
            <View style={this.styles.aim}>
              <View style={this.styles.aim_frame} />
            </View>
          </>
        )}
        {showCodeScanner && (
          <View style={this.styles.page}>
            <View style={this.styles.illustration}>
              <Icon name="barcode-scan" size={120} color={this.colors.secondaryAccent} />
            </View>
          </View>
        )}
        <View style={this.styles.foot}>
          <View style={this.styles.card}>
            <Text style={this.styles.message_text}>
              {showCodeScanner ? texts.code_verifier_scanner_hint : texts.code_verifier_camera_hint}
            </Text>
            <ButtonComponent
              title={texts.code_verifier_type}
              onPress={this.handleOnPressBarCode}
              inverse
              testID="code-verifier-type"
            />
          </View>
        </View>
      </>
    );
  }

  override render() {
    // Starts out as loading until the permission check is done. The header is drawn last so that
    // it lies above the camera picture, which fills the whole screen.
    return this.frame(
      null,
      <View style={this.styles.container}>
        <PermissionRequestComponent
          ref={this.permissionRequestComponent}
          permission={Permissions.CAMERA}
          onPermissionLoaded={this.handleOnPermissionLoaded}
        />
        <ChoiceSheet ref={this.selector} testID="code-verifier-choice" />
        <MembershipVerificationSelectorComponent ref={this.membershipSelector} />
        {this.state.showBarcode ? this.renderManual() : this.renderReading()}
        {this.renderHeader()}
      </View>,
      LoadingStatus.LOADING,
    );
  }
}

export default withAppearance(CodeVerifierView, styles);
