/*
 * Shows the form for signing in or making an account and runs each attempt to its end. A password,
 * a provider's button and a scanned code all go through `enter`, which does the sign-in and then
 * opens the session if the screen is still wanted. Failures meet in `handleLoginError`: most are
 * put into words and mark their fields, while a `CredentialError` leads through a dialog and a
 * sheet to another way in, after which the refused credential is added. What is drawn lives in the
 * state; the private fields hold what steers the flow between these steps.
 */
import React from 'react';
import { Dimensions, ScrollView, Text, View } from 'react-native';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { validateEmail } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { CredentialError } from '@/foundation/logs/ServerError';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { login } from '@/foundation/texts/login';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { backend } from '@/platform/backend';
import { identity } from '@/platform/identity';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import { getLogo } from '@/ui/parts/logos/getLogo';
import { LoginManager } from '../LoginManager';
import { type HeldCredential, type LinkingCredentials, LoginError, LoginProvider } from '../LoginProvider';
import { fieldsToChange, loginErrorText } from '../loginErrorText';
import { openSession } from '../openSession';
import { GOOD_PASSWORD, passwordStrength } from '../passwordStrength';
import ButtonSocialComponent from './ButtonSocialComponent';
import styles from './LoginView.styles';
import PasswordStrengthComponent from './PasswordStrengthComponent';
import TermsComponent from './TermsComponent';

const texts = textsOf(login);

interface State {
  /**
   * As typed. Blanks around it are removed where it is used, not here, so the field does not
   * change under her typing.
   */
  email: string;
  password: string;
  passwordShown: boolean;
  /** What went wrong last, in words. */
  problem: string | null;
}

/**
 * Measured here on the password as typed. LoginManager measures once more after trimming, so
 * blanks at the ends can pass here and still be refused there.
 */
const PASSWORD_LENGTH = 8;
/** On a phone held sideways the fields need all the room. */
const LOW_WINDOW = 480;
/**
 * The order is that of the buttons and of the sheet. Each value also serves as a key of
 * `identity`, as an icon name and as the end of a text key such as `login_google`, so a new
 * provider needs all of these.
 */
const providers = [LoginProvider.GOOGLE, LoginProvider.APPLE, LoginProvider.FACEBOOK] as const;

/** Where people enter: with a password, a provider's account or a code. With `signup` it makes an account. */
class LoginView extends ScreenComponent<ScreenProps<{ signup?: boolean; email?: string }>, State> {
  override state: State = {
    email: this.props.route.params?.email ?? '',
    password: '',
    passwordShown: false,
    problem: null,
  };
  private emailInput = React.createRef<InstanceType<typeof TextInputComponent>>();
  private passwordInput = React.createRef<InstanceType<typeof TextInputComponent>>();
  private linkingCredentialComponent = React.createRef<InstanceType<typeof ActionSheet>>();
  /** What was refused last, for as long as it stands there unchanged. */
  private wrong: Partial<Record<'email' | 'password', string>> = {};
  /** The field that she has gone into. Whoever is in one already writes what she wants, and stays there. */
  private entered: 'email' | 'password' | null = null;
  /** A provider's account to add to hers once she has given her password. */
  private held: HeldCredential | null = null;
  /** Of whoever was here last. */
  private remembered = '';
  /** Other screens scan codes too, whose tokens are not for this one. */
  private awaitsCode = false;

  /**
   * Decided by the route alone. A missing parameter means signing in.
   */
  get signup() {
    return this.props.route.params?.signup === true;
  }

  override async componentDidMount() {
    // Registered before the wait below, so that an event which comes in the meantime is not lost.
    this.listen(EventType.CODE_VERIFIER_CHANGED, this.handleCodeVerifierChanged);
    // Awaited because the choice of the field to focus depends on whether an e-mail was filled in.
    await this.applyLastLoggedEmailFromPreference();
    // On a touch screen the keyboard would cover half of the screen before it has been read.
    if (this.entered || !globalThis.matchMedia?.('(pointer: fine)').matches) return;
    // With a known e-mail only the password is left to type.
    (this.state.email ? this.passwordInput : this.emailInput).current?.focus();
  }

  applyLastLoggedEmailFromPreference = async () => {
    // A new account is for a new address, so `remembered` stays empty on that form.
    if (this.signup) return;
    try {
      const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.LAST_LOGGED_EMAIL);
      this.remembered = stored?.trim() ?? '';
      // Looked at after the read, since she may have gone into the field while it was running.
      if (!this.remembered || this.entered === 'email') return;
      // Decides on the state at the time of the update. An address from the route or already typed
      // wins, and returning null changes nothing.
      this.setState(({ email }) => (email.trim() ? null : { email: this.remembered }));
    } catch (failure) {
      // The form works without the remembered address, so a failed read is only logged.
      error('LoginView/applyLastLoggedEmailFromPreference', failure);
    }
  };

  // Signing in -----------------------------------------------------------------------------------------------------------

  handleOnPressLogin = () => {
    // What can be found out here is reported without asking the service. The problem takes the
    // same way as a failure from there, so it gets its words and marks too.
    const { email, password } = this.state;
    const problem = this.findProblem(email.trim(), password);
    if (problem) this.handleLoginError(problem);
    else this.handleOnPressSocial(LoginProvider.CREDENTIAL);
  };

  /** Only a new password must be hard to guess; whoever has a weak one still has to get in. */
  private findProblem(email: string, password: string): LoginError | null {
    // The first problem wins, so a bad e-mail hides a short password. With a good e-mail, seven
    // characters give the length error on both forms; eight that are easy to guess give
    // `WEAK_PASSWORD` only when signing up.
    if (!validateEmail(email)) return LoginError.INVALID_EMAIL;
    if (password.length < PASSWORD_LENGTH) return LoginError.PASSWORD_LENGTH_INCORRECT;
    return this.signup && passwordStrength(password) < GOOD_PASSWORD ? LoginError.WEAK_PASSWORD : null;
  }

  /**
   * Serves the password as well as the providers. For a password, `previous` comes from `heldFor`
   * and the argument is not used; for a provider it is what the sheet passed, or undefined after a
   * plain press.
   */
  handleOnPressSocial = (provider: LoginProvider, previous?: HeldCredential) => {
    const { email, password } = this.state;
    const request: LinkingCredentials =
      provider === LoginProvider.CREDENTIAL
        ? { provider, email: email.trim(), password, createUserIfNotExists: this.signup, previous: this.heldFor(email) }
        : { provider, previous };
    return this.enter('handleOnPressSocial', async () => {
      opsLog(LogAction.AUTH, 'handleonpresssocial', { value: provider });
      await LoginManager.getInstance().signInOrLinkWithProvider(request);
      opsLog(LogAction.AUTH, 'handleonpresssocial', { message: 'success' });
    });
  };

  /**
   * The held credential belongs to one address. If she changes the e-mail after choosing the
   * password way, it is left out of the request instead of being tried on another account.
   */
  private heldFor = (email: string) => (this.held?.email === email.trim() ? this.held : null);

  /** Marks the fields that must change, and leads to the first of them. */
  private markFields(...names: ('email' | 'password')[]) {
    // Keeps the refused texts themselves. The `onValidate` of each field compares its text with
    // them, so a refused 'abc' stays marked until it becomes, say, 'abcd'. Without names the
    // record is empty and the old marks no longer apply.
    this.wrong = Object.fromEntries(names.map(name => [name, this.state[name]]));
    const fields = { email: this.emailInput.current, password: this.passwordInput.current };
    // Called for its effect, a fresh check by the field, and so only after `wrong` has been
    // replaced.
    for (const name of names) fields[name]?.isValid();
    // The order of the names decides where she lands.
    if (names.length) fields[names[0]]?.focus();
  }

  private enter(tag: string, signIn: () => Promise<void>) {
    // Taken before anything is awaited, so that it stands for this attempt.
    const isWanted = this.turn('enter'); // until she goes back
    // The last problem would otherwise still be read while the new attempt is running.
    this.setState({ problem: null });
    return this.act(tag, async () => {
      await signIn();
      // Asked only now, because a sign-in can take long and she may have left. `openSession` gets
      // the same question, as it takes time as well.
      if (isWanted()) await openSession(isWanted, this.signup);
    });
  }

  /**
   * Sends failures that the base class would present to the same place as the problems found by
   * this form.
   */
  protected override presentFailure(failure: unknown) {
    this.handleLoginError(failure);
  }

  /**
   * A `CredentialError` is not shown as a problem in the form, because there is a way on from it.
   * For the others the fields are marked after the words are set, and a failure that concerns no
   * field marks none.
   */
  handleLoginError = (failure: unknown) => {
    if (failure instanceof CredentialError) this.handleAccountLinking(failure, texts.login_link_message);
    else {
      this.setState({ problem: loginErrorText(failure, this.signup) });
      this.markFields(...fieldsToChange(failure));
    }
  };

  // A code instead of a password -----------------------------------------------------------------------------------------

  handleOnPressAccessCode = () => {
    // Set before leaving, so that it already holds when the scanner reports.
    this.awaitsCode = true;
    navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.EXTERNAL_LOGIN_VERIFIER });
  };

  handleCodeVerifierChanged = ({ customToken }: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    // An event without a token is passed over and leaves the flag set, so that a later one can
    // still be used.
    if (!customToken || !this.awaitsCode) return;
    // Cleared before the sign-in starts: one request for a code accepts one token, and a second
    // event is ignored.
    this.awaitsCode = false;
    this.enter('handleCodeVerifierChanged', () => backend.auth.signInWithCustomToken(customToken));
  };

  // Another way into the same account ------------------------------------------------------------------------------------

  messageSignTypeSanitation = (message: string) =>
    fillText(message, {
      loginv1: this.signup ? texts.login_word_signup_v1 : texts.login_word_signin_v1,
      loginv2: this.signup ? texts.login_word_signup_v2 : texts.login_word_signin_v2,
    });

  handleAccountLinking = (collision: CredentialError, message: string) =>
    this.dialogComponent.current?.present({
      title: this.messageSignTypeSanitation(message),
      buttonPositiveTitle: texts.word_continue,
      buttonNegativeTitle: texts.word_cancel,
      // The methods are fetched only after she has agreed. Cancelling drops the collision, and
      // nothing is held.
      buttonPositiveOnPress: () => this.offerMethods(collision),
    });

  /** The service may keep the methods of an e-mail to itself; then all but the refused one could be hers. */
  private offerMethods = ({ code, credential, email }: CredentialError) => {
    opsLog(LogAction.AUTH, 'handleaccountlinking', { value: code });
    return this.act(
      'handleAccountLinking',
      () => LoginManager.getInstance().fetchMultipleAccountWithCredential(email ?? ''),
      methods => {
        // The same pair is later passed as `previous`, and LoginManager compares its e-mail with
        // that of the account she signs in to.
        const previous = { credential, email } as HeldCredential;
        // An empty list tells nothing, so each method then counts as possible. The beginning is
        // compared because a method can be longer than the name used here, as google.com is for
        // google.
        const isHers = (method: string) => !methods.length || methods.some(known => known.startsWith(method));
        // Leaves out providers that are not set up and the one just refused. If Google was refused
        // and the list is empty, Apple and Facebook remain, as far as they are set up; if the list
        // has only 'password', none does.
        const others = providers.filter(
          provider => identity[provider] && provider !== previous.credential.providerId && isHers(provider),
        );
        const password = {
          title: texts.login_password,
          icon: 'lock-outline',
          onPress: () => this.awaitPassword(previous),
        };
        // The password is offered as well when no provider is left, so that the sheet is never
        // empty. That happens, for example, when the only known method belongs to a provider that
        // is not set up here.
        const actions = [
          ...(isHers('password') || !others.length ? [password] : []),
          ...others.map(provider => ({
            title: texts[`login_${provider}`],
            icon: provider,
            // Signs in at once, so the credential travels with the call and need not be held.
            onPress: () => this.handleOnPressSocial(provider, previous),
          })),
        ];
        this.linkingCredentialComponent.current?.present({ title: texts.login_link_title, actions });
      },
    );
  };

  /**
   * The password still has to be typed, so the credential waits in `held` until the form is sent.
   */
  private awaitPassword(previous: HeldCredential) {
    this.held = previous;
    // The form gets the very address that `heldFor` will compare, and loses a password that may
    // belong to another attempt.
    this.setState({ email: previous.email ?? '', password: '' });
  }

  // Elsewhere ------------------------------------------------------------------------------------------------------------

  handleOnPressSignUp = async () => {
    const application = ApplicationManager.getInstance();
    // Only the lite focus is changed here; any other mode stays. It is awaited, so the sign-up
    // form opens after the switch.
    if (application.getApplicationFocus() === ApplicationFocus.LITE)
      await application.setApplicationMode(ApplicationMode.PROFESSIONAL);
    const email = this.state.email.trim();
    // Pushed, as this screen is itself `Screens.LOGIN`: the sign-up form lies above it and going
    // back returns here. An address that equals the remembered one is not taken along, since it is
    // from whoever was here last and not from a newcomer.
    push(this.props.navigation, Screens.LOGIN, { signup: true, email: email === this.remembered ? '' : email });
  };

  handleOnPressForgotten = () =>
    navigate(this.props.navigation, Screens.PASSWORD_RECOVERY, { email: this.state.email.trim() });

  renderHeaderRightButton = () => (
    <Touchable
      style={this.theme.menu_header_button}
      accessibilityLabel={texts.login_access_code}
      onPress={this.handleOnPressAccessCode}
      testID="login-access-code"
    >
      <Icon name="qrcode-scan" size={24} color={this.colors.primaryText} />
    </Touchable>
  );

  renderPassword() {
    const { password, passwordShown } = this.state;
    return (
      <>
        <View style={this.styles.password}>
          <TextInputComponent
            ref={this.passwordInput}
            value={password}
            placeholder={texts.login_password}
            required=""
            onValidate={text => ({ value: text === this.wrong.password, text: '' })}
            secureTextEntry={!passwordShown}
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete={this.signup ? 'new-password' : 'current-password'}
            textContentType={this.signup ? 'newPassword' : 'password'}
            returnKeyType="go"
            textStyle={this.styles.password_text}
            onFocus={() => {
              // A plain field and not state, because nothing drawn depends on it. It keeps
              // `componentDidMount` from moving the focus away.
              this.entered = 'password';
            }}
            onChangeText={text => this.setState({ password: text })}
            onSubmitEditing={this.handleOnPressLogin}
            testID="login-password"
          />
          <Touchable
            style={this.styles.eye}
            accessibilityLabel={passwordShown ? texts.login_password_hide : texts.login_password_show}
            onPress={() => this.setState({ passwordShown: !passwordShown })}
            testID="login-password-eye"
          >
            <Icon name={passwordShown ? 'eye-off-outline' : 'eye-outline'} color={this.colors.iconSecondary} />
          </Touchable>
        </View>
        {this.signup && <PasswordStrengthComponent value={passwordStrength(password)} style={this.styles.strength} />}
      </>
    );
  }

  /** It has its place also while there is nothing to say, so that no button moves away from a finger. */
  renderProblem() {
    // A problem takes the place of the password hint, which only the sign-up form has; when
    // signing in, the box stays empty.
    const { problem } = this.state;
    return (
      <View style={this.styles.notice}>
        {problem ? (
          <View style={this.theme.row} role="alert" testID="login-problem">
            <Icon name="alert-circle-outline" color={this.styles.problem_color.color} />
            <Text style={this.styles.problem_text}>{problem}</Text>
          </View>
        ) : (
          this.signup && <Text style={this.styles.hint_text}>{texts.login_password_hint}</Text>
        )}
      </View>
    );
  }

  renderProviders() {
    // With no provider set up, the line with the "or" goes too, as there would be nothing below
    // it.
    const offered = providers.filter(provider => identity[provider]);
    if (!offered.length) return null;
    return (
      <>
        <View style={this.styles.or}>
          <View style={this.styles.or_line} />
          <Text style={this.styles.or_text}>{texts.login_or}</Text>
          <View style={this.styles.or_line} />
        </View>
        {offered.map(provider => (
          <ButtonSocialComponent
            key={provider}
            loginProvider={provider}
            onPress={this.handleOnPressSocial}
            style={this.styles.social}
            testID={`login-${provider}`}
          />
        ))}
      </>
    );
  }

  renderForm() {
    const { email, password } = this.state;
    const { signup } = this;
    const { width, height } = Dimensions.get('window');
    // A window of 390 by 844 is upright and has the logo. Turned to 844 by 390 it is neither
    // upright nor higher than 480, so the logo gives way; 1280 by 800 is wide but high enough. The
    // size is read on each render and not listened to here.
    const Logo = width < height || height > LOW_WINDOW ? getLogo(this.colors) : null;
    return (
      // In the browser this becomes a real form, which password managers look for.
      <View style={this.styles.container} role="form">
        {Logo && (
          <View style={this.styles.logo}>
            <Logo width={72} height={72} />
          </View>
        )}
        <Text style={this.styles.title_text} accessibilityRole="header">
          {signup ? texts.login_signup_title : texts.login_title}
        </Text>
        <Text style={this.styles.subtitle_text}>{signup ? texts.login_signup_subtitle : texts.login_subtitle}</Text>
        <TextInputComponent
          ref={this.emailInput}
          value={email}
          placeholder={texts.login_email}
          required=""
          onValidate={text => ({ value: text === this.wrong.email, text: '' })}
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          textContentType="username"
          returnKeyType="next"
          submitBehavior="submit"
          onFocus={() => {
            // From now on the remembered address is not filled in, even if its read ends later.
            this.entered = 'email';
          }}
          onChangeText={text => this.setState({ email: text })}
          onSubmitEditing={() => (password ? this.handleOnPressLogin() : this.passwordInput.current?.focus())}
          testID="login-email"
        />
        {this.renderPassword()}
        {this.renderProblem()}
        <ButtonComponent
          title={signup ? texts.login_signup_action : texts.login_action}
          onPress={this.handleOnPressLogin}
          style={this.styles.action}
          testID="login-action"
        />
        {signup ? (
          <TermsComponent navigation={this.props.navigation} />
        ) : (
          <LinkButtonComponent
            title={texts.login_forgotten}
            onPress={this.handleOnPressForgotten}
            style={this.styles.forgotten}
            titleStyle={this.styles.forgotten_text}
            testID="login-forgotten"
          />
        )}
        {this.renderProviders()}
        {!signup && (
          <View style={this.styles.other}>
            <Text style={this.styles.other_text}>{texts.login_no_account}</Text>
            <LinkButtonComponent
              title={texts.login_signup_action}
              onPress={this.handleOnPressSignUp}
              style={this.styles.other_link}
              titleStyle={this.styles.other_link_text}
              testID="login-signup"
            />
          </View>
        )}
      </View>
    );
  }

  override render() {
    // A code signs in to an account that exists, so the sign-up form has no scanner; nor has an
    // application that cannot open that screen.
    const scans = !this.signup && canOpen(Screens.CODE_VERIFIER);
    // Inside the frame, `keyboardShouldPersistTaps` lets a button take the first tap while the
    // keyboard is open; otherwise that tap would only close it. The sheet stands beside the scroll
    // view, so it does not scroll with the form.
    return this.frame(
      {
        back: this.props.navigation.canGoBack(),
        backTestID: 'login-back',
        rightButton: scans ? this.renderHeaderRightButton : undefined,
        testIDPrefix: 'login',
      },
      <KeyboardAvoidingViewWrapper style={this.theme.flex}>
        <ScrollView contentContainerStyle={this.styles.scroll_content} keyboardShouldPersistTaps="handled">
          {this.renderForm()}
        </ScrollView>
        <ActionSheet ref={this.linkingCredentialComponent} testID="login-link" />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(LoginView, styles);
