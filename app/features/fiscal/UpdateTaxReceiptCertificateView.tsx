/*
 * Sends a certificate file, its password and the switch for electronic receipts to the server in
 * one request. The `ecf` route parameter sets the switch at the start and also tells whether a
 * certificate is already held, in which case a new file is optional. After a successful save the
 * screen announces the change before it goes back, so that the settings page can load its list
 * again.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import Section from '@/ui/parts/Section';
import { pickFile } from '@/ui/sheets/pickFile';

const texts = textsOf(ncf);

interface Params {
  /** Whether each sale gets an electronic receipt, once the shop has a certificate. */
  ecf?: boolean | null;
}

/**
 * What the form holds until it is saved. `certificate` is null until a file is picked, even when
 * the shop already has one.
 */
interface State {
  certificate: Upload | null;
  password: string;
  ecf: boolean;
}

const styles = (colors: Palette) => ({
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  file_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  none_text: { color: colors.secondaryText },
});

/** Uploads what signs electronic receipts. Its password leaves with it, and stays nowhere here. */
class UpdateTaxReceiptCertificateView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * Null and undefined both turn the switch on, while an explicit false stays off. The parameter
   * is read once, so later changes to it do not move the switch.
   */
  override state: State = { certificate: null, password: '', ecf: this.props.route.params?.ecf ?? true };
  private passwordField = React.createRef<InstanceType<typeof TextInputComponent>>();

  /** Then the switch can change without it. */
  private get isKept() {
    // True and false both count as kept, which is why the type is tested and not the value: a shop
    // that has switched electronic receipts off still has its certificate.
    return typeof this.props.route.params?.ecf === 'boolean';
  }

  handleOnPressFile = async () => {
    // Nothing comes back when no file was chosen, and the one picked earlier then stays.
    const certificate = await pickFile();
    if (certificate) this.setState({ certificate });
  };

  /**
   * The checks run in order: a missing file opens a dialog, then a missing owner or an invalid
   * password ends the attempt without a request. With `ecf` false in the route and no new file,
   * the first check passes, so the switch can be saved by itself.
   */
  handleOnPressContinue = () => {
    const owner = session().getOwner();
    const { certificate, password, ecf } = this.state;
    if (!certificate && !this.isKept)
      return this.dialogComponent.current?.present({ title: texts.ncf_certificate_missing });
    // A field that is not mounted has no `isValid` to call, and this counts as invalid.
    if (!owner || !this.passwordField.current?.isValid()) return;
    this.act(
      'UpdateTaxReceiptCertificateView/handleOnPressContinue',
      () => {
        const api = ConnectionManager.getInstance(FiscalRecordsApi);
        // Where the old certificate is kept, `certificate` is null here, and the request carries
        // the switch and whatever the password field holds.
        return api.updateTaxReceiptCertificate(owner.userId, owner.businessId, { ecf, password, certificate });
      },
      () => {
        // Dispatched only after the request has succeeded. `TaxSettingsView` lies beneath this
        // screen and listens for it, since going back does not by itself make that page load
        // again.
        EventManager.getInstance().dispatchEvent(EventType.TAX_RECEIPT_CERTIFICATE_UPDATED);
        this.props.navigation.goBack();
      },
    );
  };

  override render() {
    // The line for the file shows the picked name first, else whether a certificate is kept or
    // there is none. The main button follows the same facts: it says save while the old
    // certificate stays, and upload when a file is picked or still needed.
    const { certificate, password, ecf } = this.state;
    return this.frame(
      {
        title: texts.ncf_certificate,
        back: this.props.navigation.canGoBack(),
        testIDPrefix: 'ncf-certificate',
        backTestID: 'ncf-certificate-back',
      },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView style={this.theme.flex_1} keyboardShouldPersistTaps="handled">
          <View style={[this.theme.tablet_center, this.theme.pb24]}>
            <Section fields>
              <View style={this.styles.file}>
                <Text style={[this.styles.file_text, !certificate && this.styles.none_text]} numberOfLines={1}>
                  {certificate?.name ?? (this.isKept ? texts.ncf_certificate_kept : texts.ncf_certificate_none)}
                </Text>
                <OrderActionButtonComponent
                  icon="file-upload-outline"
                  title={texts.ncf_certificate_file}
                  onPress={this.handleOnPressFile}
                  testID="ncf-certificate-file"
                />
              </View>
              <TextInputComponent
                ref={this.passwordField}
                value={password}
                onChangeText={text => this.setState({ password: text })}
                placeholder={texts.ncf_certificate_password}
                secureTextEntry
                autoCapitalize="none"
                autoCorrect={false}
                testID="ncf-certificate-password"
              />
            </Section>
            <Section>
              <SwitchRowComponent
                title={texts.ncf_certificate_ecf}
                subtitle={texts.ncf_certificate_ecf_text}
                active={ecf}
                onChange={active => this.setState({ ecf: active })}
                testID="ncf-certificate-ecf"
              />
            </Section>
          </View>
        </ScrollView>
        <ActionBar
          main={{
            title: this.isKept && !certificate ? texts.word_save : texts.ncf_certificate_upload,
            onPress: this.handleOnPressContinue,
            testID: 'ncf-certificate-save',
          }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(UpdateTaxReceiptCertificateView, styles);
