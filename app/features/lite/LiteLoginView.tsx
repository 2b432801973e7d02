import { ScrollView, Text, View } from 'react-native';
import { LoginManager } from '@/features/signIn/LoginManager';
import { LoginError, LoginProvider } from '@/features/signIn/LoginProvider';
import { loginErrorText } from '@/features/signIn/loginErrorText';
import { openSession } from '@/features/signIn/openSession';
import { validateEmail } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { liteLogin } from '@/foundation/texts/lites/liteLogin';
import { login } from '@/foundation/texts/login';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import { LitePayButton } from './LitePayButton';

const texts = textsOf(login, liteLogin);

interface State {
  step: 'email' | 'password';
  email: string;
  password: string;
  problem: string | null;
}

const styles = () => ({
  page: { flex: 1, backgroundColor: LitePalette.tint },
  content: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    justifyContent: 'center',
    gap: 16,
    padding: 24,
  } as const,
  title: { fontFamily: LitePalette.fontBold, fontSize: 28, color: LitePalette.title },
  text: { marginTop: 4, fontFamily: LitePalette.fontRegular, fontSize: 16, color: LitePalette.muted },
  field: { fontSize: 18 },
  problem: { fontFamily: LitePalette.fontMedium, fontSize: 15, color: LitePalette.destructive },
  links: { alignItems: 'center', gap: 4 } as const,
});

/** Opens the simple till: one question at a time, so that a small screen has room for the keyboard. */
class LiteLoginView extends ScreenComponent<ScreenProps, State> {
  override state: State = { step: 'email', email: '', password: '', problem: null };
  /** Of whoever was here last. */
  private remembered = '';
  /** Whoever stands in the field already is about to type. */
  private hasEntered = false;

  override componentDidMount() {
    this.fillEmail();
  }

  /** Mostly the same person comes back. */
  private async fillEmail() {
    try {
      const known = await DatabaseManager.getInstance().getPreference(ApplicationPreference.LAST_LOGGED_EMAIL);
      this.remembered = known?.trim() ?? '';
      if (!this.hasEntered) this.setState({ email: this.remembered });
    } catch (failure) {
      error('LiteLoginView/fillEmail', failure);
    }
  }

  private handleOnPressContinue = () => {
    if (validateEmail(this.state.email.trim())) this.setState({ step: 'password', problem: null });
    else this.setState({ problem: loginErrorText(LoginError.INVALID_EMAIL) });
  };

  private handleOnPressLogin = () => {
    const { email, password } = this.state;
    const isWanted = this.turn('enter');
    this.setState({ problem: null });
    return this.act('LiteLoginView/handleOnPressLogin', async () => {
      const { CREDENTIAL } = LoginProvider;
      const credentials = { provider: CREDENTIAL, email: email.trim(), password, createUserIfNotExists: false };
      await LoginManager.getInstance().signInOrLinkWithProvider(credentials);
      if (isWanted()) await openSession(isWanted);
    });
  };

  protected override presentFailure(failure: unknown) {
    this.setState({ problem: loginErrorText(failure) });
  }

  private goBack = () => {
    this.turn('enter');
    this.setState({ step: 'email', password: '', problem: null });
  };

  /** Whoever makes an account at a till wants to sell. */
  private handleOnPressSignUp = async () => {
    await ApplicationManager.getInstance().setApplicationMode(ApplicationMode.PROFESSIONAL);
    const email = this.state.email.trim();
    push(this.props.navigation, Screens.LOGIN, { signup: true, email: email === this.remembered ? '' : email });
  };

  private renderEmail() {
    return (
      <TextInputComponent
        key="email"
        value={this.state.email}
        onFocus={() => {
          this.hasEntered = true;
        }}
        onChangeText={email => this.setState({ email, problem: null })}
        onSubmitEditing={this.handleOnPressContinue}
        placeholder={texts.login_email}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        returnKeyType="next"
        textStyle={this.styles.field}
        testID="lite-login-email"
      />
    );
  }

  private renderPassword() {
    return (
      <TextInputComponent
        key="password"
        value={this.state.password}
        onChangeText={password => this.setState({ password, problem: null })}
        onSubmitEditing={this.handleOnPressLogin}
        placeholder={texts.login_password}
        secureTextEntry
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="current-password"
        returnKeyType="go"
        textStyle={this.styles.field}
        testID="lite-login-password"
      />
    );
  }

  private renderLinks(isEmail: boolean) {
    const { navigation } = this.props;
    const email = this.state.email.trim();
    const links = isEmail
      ? [
          { title: texts.lite_login_signup, onPress: this.handleOnPressSignUp, testID: 'lite-login-signup' },
          {
            title: texts.lite_login_other,
            onPress: () => push(navigation, Screens.LOGIN, {}),
            testID: 'lite-login-other',
          },
        ]
      : [
          {
            title: texts.login_forgotten,
            onPress: () => navigate(navigation, Screens.PASSWORD_RECOVERY, { email }),
            testID: 'lite-login-forgotten',
          },
          { title: texts.word_back, onPress: this.goBack, testID: 'lite-login-back' },
        ];
    return (
      <View style={this.styles.links}>
        {links.map(link => (
          <LinkButtonComponent key={link.testID} {...link} lite />
        ))}
      </View>
    );
  }

  override render() {
    const { step, email, password, problem } = this.state;
    const isEmail = step === 'email';
    return this.frame(
      null,
      <View style={this.styles.page}>
        <BottomSheetSafeAreaMarginComponent type="top" />
        <ScrollView contentContainerStyle={this.styles.content} keyboardShouldPersistTaps="handled" role="form">
          <View>
            <Text style={this.styles.title} accessibilityRole="header">
              {isEmail ? texts.lite_login_email_title : texts.lite_login_password_title}
            </Text>
            <Text style={this.styles.text}>{isEmail ? texts.lite_login_email_text : email.trim()}</Text>
          </View>
          {isEmail ? this.renderEmail() : this.renderPassword()}
          <LitePayButton
            title={isEmail ? texts.word_continue : texts.lite_login_open}
            disabled={!(isEmail ? email : password).trim()}
            onPress={isEmail ? this.handleOnPressContinue : this.handleOnPressLogin}
            testID="lite-login-press"
          />
          {problem && (
            <Text style={this.styles.problem} role="alert" testID="lite-login-problem">
              {problem}
            </Text>
          )}
          {this.renderLinks(isEmail)}
        </ScrollView>
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>,
    );
  }
}

export default withAppearance(LiteLoginView, styles);
