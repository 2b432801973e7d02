/*
 * Holds what the screens for a verification code share: it gets a code under way, collects the
 * digits, has them checked and moves on. A subclass says through about and request which kind of
 * code it is and how a first one is sent, and may add content with more. The number pad and the
 * cells do not know each other; this class passes each key from one to the other through refs.
 * Full cells send the code without a button, and a refusal empties them again.
 */
import React, { type ReactNode } from 'react';
import { ScrollView, Text } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { supportButton } from '@/features/chats/supportButton';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { byReference, noneIfNotFound } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { verification } from '@/foundation/texts/verification';
import type { VerificationCode, VerificationCodeType } from '@/models/accounts/VerificationCode';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { theme } from '@/ui/base/theme';
import NumberPadComponent from '@/ui/controls/NumberPadComponent/NumberPadComponent';
import CodeElementsComponent from '@/ui/parts/CodeElementsComponent';
import ResendComponent from './ResendComponent';
import { goOn, wayOut } from './steps';

const texts = textsOf(verification);
const api = () => ConnectionManager.getInstance(AccountsApi);

/**
 * The number of cells. The code is sent as soon as they are complete, so this has to match the
 * length of the codes that the server gives out.
 */
const LENGTH = 6;

/** What the server says to a code that it does not take. */
const refusals: Record<string, keyof typeof verification> = {
  'verification/wrong_code': 'verification_wrong',
  'verification/expired': 'verification_expired',
  'auth/too-many-requests': 'verification_too_many',
};

export const codeStyles = (colors: Palette) => ({
  content: { ...theme(colors).tablet_center, paddingBottom: 24 },
  text: {
    marginHorizontal: 24,
    marginTop: 12,
    marginBottom: 24,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  resend: { marginTop: 30, marginBottom: 16 },
});

interface About {
  type: VerificationCodeType;
  title: string;
  text: string;
  testID: string;
}

interface State {
  /** The last one that was sent. */
  verificationCode: VerificationCode | null;
}

/** Takes the code that shows that an e-mail or a phone is hers. */
export abstract class CodeScreen<Params = object> extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * Stays null until a code has been found or sent, and the resend part is not drawn before that.
   */
  override state: State = { verificationCode: null };
  private cells = React.createRef<InstanceType<typeof CodeElementsComponent>>();
  private pad = React.createRef<InstanceType<typeof NumberPadComponent>>();

  /**
   * Called on every render and again for each request, so it must stay cheap and free of side
   * effects. Its testID also begins the names under which the actions run.
   */
  protected abstract about(): About;
  /** Has a first code sent, where there is none to wait for. */
  protected abstract request(): Promise<VerificationCode>;
  /**
   * May be left out by a subclass; render then adds nothing below the resend part.
   */
  protected more?(): ReactNode;

  override componentDidMount() {
    this.loadData();
    // Another address may have been given meanwhile, and another code have gone there.
    const comeBack = () => {
      this.listenToKeys();
      // On the first focus the state is still null and the load from mounting is on its way.
      // Without this test two loads could run at once and each ask for a code of its own.
      if (this.state.verificationCode) this.loadData();
    };
    this.releases.add(this.props.navigation.addListener('focus', comeBack));
  }

  loadData = () =>
    this.load(`${this.about().testID}/loadData`, this.retrieve, verificationCode =>
      this.setState({ verificationCode }),
    );

  /** One on its way is waited for: opening the screen again must not make it worthless. */
  private retrieve = async () => {
    // Only the failure that noneIfNotFound turns into nothing leads on to a first request. Others
    // reject and end the load, so a broken connection does not send a new code.
    const last = await api().retrieveVerificationCode(null, this.about().type).catch(noneIfNotFound);
    // A code that is unused and not expired is kept and nothing is sent. If it is missing, used or
    // expired, request has a new one sent.
    return last && !last.usedAt && !last.isExpired() ? last : this.request();
  };

  private listenToKeys = () => this.pad.current?.requestFocus();

  handleOnPressContinue = (code: string) =>
    this.act(`${this.about().testID}/handleOnPressContinue`, async () => {
      // The check must come first: a refused code rejects here, and goOn is not reached.
      await api().verifyVerificationCode(null, code, this.about().type);
      await goOn();
    });

  /**
   * The new code replaces the old one in the state, which hands it to the resend part. If sending
   * fails, the old one stays.
   */
  handleOnPressResend = () =>
    this.act(
      `${this.about().testID}/handleOnPressResend`,
      () => api().resendVerificationCode(null, this.about().type),
      verificationCode => this.setState({ verificationCode }),
    );

  handleOnPressBack = () => {
    const { navigation } = this.props;
    // As the first screen of the stack there is nothing to go back to, so a dialog with the way
    // out is shown instead.
    if (navigation.canGoBack()) navigation.goBack();
    else this.dialogComponent.current?.present(wayOut());
  };

  protected override presentFailure(failure: unknown) {
    // Emptied before the dialog appears, so that the next digit starts a new code and does not
    // meet full cells.
    this.cells.current?.clear();
    // A reference listed in refusals gets its own words, such as 'verification/expired'; anything
    // else gets the general title for connection errors.
    const known = byReference(failure, refusals);
    this.dialogComponent.current?.present({ title: known ? texts[known] : connectionErrorTitle(failure) });
  }

  override render() {
    // The number pad stands outside the scroll view, so it keeps its place while the text and the
    // cells scroll.
    const { title, text, testID } = this.about();
    const { verificationCode } = this.state;
    return this.frame(
      {
        back: true,
        title,
        onPressClose: this.handleOnPressBack,
        rightButton: supportButton(this.props.navigation),
        testIDPrefix: `${testID}-back`,
        backTestID: `${testID}-back`,
      },
      <>
        <ScrollView contentContainerStyle={this.styles.content} keyboardShouldPersistTaps="handled">
          <Text style={this.styles.text}>{text}</Text>
          <CodeElementsComponent
            ref={this.cells}
            size={LENGTH}
            onCodeCompleted={this.handleOnPressContinue}
            onPressCursor={this.listenToKeys}
            testIDPrefix={`${testID}-continue`}
          />
          {verificationCode && (
            <ResendComponent
              verificationCode={verificationCode}
              onPressResend={this.handleOnPressResend}
              style={this.styles.resend}
              testID={`${testID}-resend`}
            />
          )}
          {this.more?.()}
        </ScrollView>
        <NumberPadComponent
          ref={this.pad}
          type="soft-numeric"
          textContentType="oneTimeCode"
          autoComplete="one-time-code"
          onValuePress={value => this.cells.current?.addCode(value)}
          onBackPress={() => this.cells.current?.removeCode()}
          testID={`${testID}-control-2`}
        />
      </>,
    );
  }
}
