/*
 * Connects an account to Azul for online card payments. The form begins empty each time, collects
 * a merchant number and two keys, and save sends them as the configuration of the owner's online
 * card collector. The user is then loaded again, and announce tells the rest of the app that
 * profile and merchants have changed. Nothing is read back into the inputs, so the form serves to
 * enter the details anew, not to look them up.
 */
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { getPrettyProcessorProvider } from '@/foundation/captions/documentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { isNotConnected } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { login } from '@/foundation/texts/login';
import { azulAccount } from '@/foundation/texts/payments/azulAccount';
import { merchants } from '@/foundation/texts/payments/merchants';
import { Model } from '@/models/Model';
import { PaymentCollectorMode, PaymentCollectorType } from '@/models/payments/PaymentCollector';
import { ProcessorProvider } from '@/models/payments/ProcessorMerchant';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { resolveCollectors } from './changeCollector';

const texts = textsOf(azulAccount, login, merchants);

const styles = (colors: Palette) => ({
  note: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});

/** What Azul has given the business to charge cards online. It is asked for each time, and shown to nobody afterwards. */
class AzulAccount extends Model {
  /**
   * Nothing in this form sets the id; save sends the three values below and takes the collector's
   * id from elsewhere.
   */
  id: number | null = null;
  mid: string | null = null;
  auth1: string | null = null;
  auth2: string | null = null;
}

/** Has Azul charge the cards that customers use online. */
class PaymentConfigurationAzulView extends RecordForm<AzulAccount, ScreenProps, { isShown: boolean }> {
  about() {
    return {
      name: 'PaymentConfigurationAzulView',
      title: getPrettyProcessorProvider(ProcessorProvider.AZUL),
      testID: 'azul-account',
      save: texts.azul_connect,
    };
  }

  begin() {
    // The route params are not consulted, so there is no stored account to edit.
    return new AzulAccount();
  }

  protected override extra() {
    return { isShown: false };
  }

  async save(owner: Owner, account: AzulAccount) {
    // The owner may lack either id; the API call is given null rather than undefined.
    const { userId = null, businessId = null } = owner;
    const { CARD } = PaymentCollectorType;
    const { ONLINE } = PaymentCollectorMode;
    // Resolving creates the basic collectors that are missing, the online card one among them, so
    // an account that never had one gets it before it is configured. If none is found all the
    // same, null goes out as its id.
    const online = (await resolveCollectors(owner)).find(({ type, mode }) => type === CARD && mode === ONLINE);
    const { mid, auth1, auth2 } = account;
    // Spaces around pasted values are cut off: " 123 " is sent as "123". The draft itself is not
    // changed by this.
    await ConnectionManager.getInstance(PaymentMethodsApi).updatePaymentCollectorConfiguration(
      userId,
      businessId,
      online?.id ?? null,
      { processor: ProcessorProvider.AZUL, mid: mid?.trim(), auth1: auth1?.trim(), auth2: auth2?.trim() },
    );
    // Awaited, so save ends only when the user has been loaded again. If this step fails, save
    // fails too, although the configuration has already been sent.
    await ApplicationManager.getInstance().loadUser(true);
    return account;
  }

  /**
   * Takes the place of the base announcement, which is not called: about names no event or key
   * here. Two events go out because both the profile and the merchants are affected.
   */
  protected override announce() {
    EventManager.getInstance().dispatchEvent(EventType.PROFILE_CHANGED);
    EventManager.getInstance().dispatchEvent(EventType.MERCHANT_CHANGED);
  }

  protected override presentFailure(failure: unknown) {
    // Only this kind of failure gets its own message; the others are left to the base form.
    if (isNotConnected(failure)) this.dialogComponent.current?.present({ title: texts.azul_not_connected });
    else super.presentFailure(failure);
  }

  /**
   * Both keys share one isShown flag, so pressing either eye shows or hides the two together. The
   * name serves the binding and also keeps the test ids of the two buttons apart.
   */
  private renderKey(name: 'auth1' | 'auth2', placeholder: string) {
    const { isShown } = this.state;
    return (
      <TextInputComponent
        {...this.bind(name)}
        placeholder={placeholder}
        secureTextEntry={!isShown}
        autoCapitalize="none"
        autoComplete="off"
        autoCorrect={false}
        maxLength={100}
        required
        end={
          <IconButton
            icon={isShown ? 'eye-off-outline' : 'eye-outline'}
            label={isShown ? texts.login_password_hide : texts.login_password_show}
            onPress={() => this.setState({ isShown: !isShown })}
            testID={`azul-account-${name}-eye`}
          />
        }
      />
    );
  }

  fields() {
    // The merchant number is limited to 20 characters and each key to 100, and all three are
    // required. The numeric input mode chooses a keyboard and does not itself refuse letters.
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('mid')}
          placeholder={texts.merchant_mid}
          inputMode="numeric"
          maxLength={20}
          required
        />
        {this.renderKey('auth1', texts.azul_first_key)}
        {this.renderKey('auth2', texts.azul_second_key)}
        <Text style={this.styles.note}>{texts.azul_keys_text}</Text>
      </Section>
    );
  }
}

export default withAppearance(PaymentConfigurationAzulView, styles);
