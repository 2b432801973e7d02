/*
 * Lets the user answer one requirement of the card processor. The requirement arrives serialized
 * in the route params and becomes the record of the form, and its type decides whether there is an
 * input and of which sort. On saving, the value is sent and a copy marked as submitted is
 * returned. announce then dispatches the event that the list of requirements names as its own.
 */
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { requirements } from '@/foundation/texts/payments/requirements';
import {
  PaymentRequeriment,
  type PaymentRequerimentSerialized,
  ProcessorRequerimentStatus,
  ProcessorRequerimentType,
} from '@/models/payments/PaymentRequeriment';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(requirements);
/**
 * A function rather than a constant, so the manager is looked up when it is needed and not while
 * the module loads.
 */
const application = () => ApplicationManager.getInstance();

const styles = (colors: Palette) => ({
  message: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});

/** One answer for the card processor. */
class PaymentRequerimentDetailView extends RecordForm<
  PaymentRequeriment,
  ScreenProps<{ paymentRequerimentSerialized: PaymentRequerimentSerialized }>
> {
  about() {
    return {
      name: 'PaymentRequerimentDetailView',
      title: texts.payment_requirements,
      testID: 'payment-requeriment',
      save: texts.payment_requirements_send,
    };
  }

  /**
   * Falls back to a blank requirement when no param came, so the other methods can read the record
   * without a null check.
   */
  begin() {
    return this.props.route.params?.paymentRequerimentSerialized?.deserialize() ?? new PaymentRequeriment();
  }

  /** A document cannot be typed. */
  protected override canSave() {
    // fields asks the same question to decide between the input and the hint about files, so the
    // two stay in step.
    return this.record.type !== ProcessorRequerimentType.RESOURCE;
  }

  async save(_: Owner, draft: PaymentRequeriment) {
    const { id, type, fieldValue } = draft;
    // Text inputs deliver strings. For a NUMBER requirement "12.5" is sent as the number 12.5;
    // other types are sent as they were typed.
    const value = type === ProcessorRequerimentType.NUMBER ? Number(fieldValue) : fieldValue;
    // The user comes from the session, not from the owner passed in, which this method ignores. It
    // is null when nobody is signed in.
    const userId = application().getUser()?.id ?? null;
    await ConnectionManager.getInstance(PaymentMethodsApi).submitPaymentRequeriments(userId, id, value);
    // The result is made from the draft, since the reply to the request is not used.
    return draft.copyWith({ status: ProcessorRequerimentStatus.SUBMITTED });
  }

  protected override announce() {
    // The event carries no record, so listeners have to fetch to see the new status.
    EventManager.getInstance().dispatchEvent(EventType.REQUERIMENT_CHANGED);
  }

  private renderParty() {
    // The requirement may concern a business or the user personally. The business found by its id
    // wins for name, picture and initials, and the user fills in when there is none.
    const [user, business] = [application().getUser(), application().getBusinessById(this.record.businessId)];
    const party = business ?? user;
    const name = business?.name ?? user?.getFullName() ?? '';
    return <PersonRow name={name} picture={party?.getImage()} initials={party?.getInitials()} />;
  }

  fields() {
    const { type } = this.record;
    // A requirement for a document shows the general text about files in place of its own message.
    const message = this.canSave() ? this.record.getMessage() : texts.payment_requirements_file;
    return (
      <>
        <Section>{this.renderParty()}</Section>
        <Section title={this.record.getName() ?? ''} fields>
          {!!message && <Text style={this.styles.message}>{message}</Text>}
          {this.canSave() && (
            <TextInputComponent
              {...this.bind('fieldValue')}
              placeholder={texts.payment_requirements_value}
              inputMode={type === ProcessorRequerimentType.NUMBER ? 'decimal' : undefined}
              multiline={type === ProcessorRequerimentType.STRING_MULTILINE}
              required
            />
          )}
        </Section>
      </>
    );
  }
}

export default withAppearance(PaymentRequerimentDetailView, styles);
