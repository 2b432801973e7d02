/*
 * Lets the user delete her account for good, after typing her email address and confirming in a
 * dialog. The path runs from handleOnPressContinue, which checks the field, through the dialog to
 * remove, which checks for waiting sales, asks the server and logs out. Failures with a known
 * reason get a dialog with a text of their own, chosen by reasonFor; the others are left to the
 * inherited presentation. The address is judged by the server, not compared here.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LiteCheckoutManager } from '@/features/checkout/LiteCheckoutManager/LiteCheckoutManager';
import { ServerError } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { leaving } from '@/foundation/texts/leaving';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import Section from '@/ui/parts/Section';

const texts = textsOf(leaving);
const application = () => ApplicationManager.getInstance();

const styles = (colors: Palette) => ({
  text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 23, color: colors.primaryText },
});

/** Nobody leaves money behind that the cloud never hears of. */
class SalesWait extends Error {}

/** The way out for good. */
class DeleteAccountView extends ScreenComponent<ScreenProps, { email: string }> {
  override state = { email: '' };
  /**
   * Gives access to the field's own check, which the state with its bare text cannot offer.
   */
  private field = React.createRef<InstanceType<typeof TextInputComponent>>();

  handleOnPressContinue = () => {
    // A field that is not valid, or not mounted, ends it here without a dialog.
    if (!this.field.current?.isValid()) return;
    // Nothing is deleted yet: only the positive button calls remove.
    this.dialogComponent.current?.present({
      title: texts.leaving_question,
      buttonPositiveTitle: texts.leaving_title,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.remove,
    });
  };

  /**
   * An arrow function, because the dialog gets it as a bare value and would call a method without
   * its this.
   */
  private remove = () =>
    this.act('DeleteAccountView/deleteUserAccount', async () => {
      // Checked before the request, since after it the account that these sales belong to is gone.
      // With even one pending, SalesWait is thrown and nothing has been deleted.
      if ((await LiteCheckoutManager.getInstance().getPendingCount()) > 0) throw new SalesWait();
      const userId = application().getUser()?.id ?? null;
      // Spaces around the address are cut off here, so " a@b " is sent as "a@b"; the state keeps
      // what was typed.
      await ConnectionManager.getInstance(AssistanceApi).deleteUserAccount(userId, this.state.email.trim());
      // Only after the server has agreed. If the request fails, this is skipped and the user stays
      // signed in and can try again.
      await application().logout();
    });

  /**
   * A new reason only needs a text in reasonFor; null from there means that the general
   * presentation takes over.
   */
  protected override presentFailure(failure: unknown) {
    const title = this.reasonFor(failure);
    if (title) this.dialogComponent.current?.present({ title });
    else super.presentFailure(failure);
  }

  private reasonFor(failure: unknown) {
    if (failure instanceof SalesWait) return texts.leaving_sales_wait;
    // SalesWait has to be tested before this line, because it is no ServerError and would end here
    // as an unknown failure.
    if (!(failure instanceof ServerError)) return null;
    // The server tells its reasons apart by reference, not by status. This one means the address
    // was not accepted.
    if (failure.reference === 'account/email') return texts.leaving_email_wrong;
    if (failure.reference !== 'account/only_manager') return null;
    // The name comes from the details of the failure; without one the text is filled with nothing
    // in its place rather than failing.
    return fillText(texts.leaving_manager, { name: failure.details?.name ?? '' });
  }

  override render() {
    return this.frame(
      { title: texts.leaving_title, back: true, testIDPrefix: 'delete-account', backTestID: 'delete-account-back' },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView style={this.theme.flex_1} keyboardShouldPersistTaps="handled">
          <View style={[this.theme.tablet_center, this.theme.pb24]}>
            <Section fields>
              <Text style={this.styles.text}>{texts.leaving_goes}</Text>
              <Text style={this.styles.text}>{texts.leaving_stays}</Text>
              <TextInputComponent
                ref={this.field}
                value={this.state.email}
                onChangeText={email => this.setState({ email })}
                placeholder={texts.leaving_email}
                inputMode="email"
                autoCapitalize="none"
                autoCorrect={false}
                required
                testID="delete-account-email"
              />
            </Section>
          </View>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.leaving_title,
            onPress: this.handleOnPressContinue,
            buttonStyle: this.theme.background_destructive,
            testID: 'delete-account-continue',
          }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(DeleteAccountView, styles);
