/*
 * Form for creating, renaming or deleting a payment device. It supplies the hooks of DeviceForm:
 * begin makes the first record, read turns plain data into the model, write and erase send it to
 * the server, and fields draws the single input. Whether the record has an id decides between
 * creating and updating.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import type { Owner } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { device } from '@/foundation/texts/device';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentDevices } from '@/foundation/texts/payments/paymentDevices';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { PaymentDevice } from '@/models/devices/PaymentDevice';
import { DeviceForm } from '@/ui/archetypes/DeviceForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(device, paymentDevices);

/**
 * A function rather than a constant, so the manager is asked at the time of a call and not while
 * the module loads.
 */
const api = () => ConnectionManager.getInstance(DisplaysApi);

/** A device that takes payments for the tills. Only its name is chosen; it finds its terminal by itself. */
class PaymentDeviceDetailView extends DeviceForm<PaymentDevice, ScreenProps<{ paymentDevice?: object }>> {
  about() {
    return {
      name: 'PaymentDeviceDetailView',
      title: texts.payment_device,
      testID: 'payment-device-detail',
      event: 'PAYMENT_DEVICE_CHANGED',
      key: 'paymentDevice',
      save: this.isNew ? texts.device_use : undefined,
    } as const;
  }

  /**
   * Opened without a device, the form starts from a record that has a default name and no id,
   * which write later takes as new.
   */
  begin() {
    return this.read(this.props.route.params?.paymentDevice ?? { name: texts.payment_device });
  }
  protected read(record: object) {
    return new PaymentDevice().deserialize(record);
  }

  /**
   * The role that belongs to this kind of device: the payment focus, and the preference under
   * which it is stored.
   */
  protected job() {
    return { focus: ApplicationFocus.PAYMENT, preference: ApplicationPreference.PAYMENT_DEVICE };
  }
  protected write(businessId: Owner['businessId'], { id, name }: PaymentDevice) {
    // The assertion relies on the name field being required; a null name would throw here. Nothing
    // but the trimmed name is sent, so other fields of the record cannot be changed from this
    // form.
    const named = { name: name!.trim() };
    return id ? api().updatePaymentDevice(businessId, id, named) : api().createPaymentDevice(businessId, named);
  }
  protected erase(businessId: Owner['businessId'], { id }: PaymentDevice) {
    return api().deletePaymentDevice(businessId, id);
  }

  fields() {
    return (
      <Section fields title={texts.payment_device_text}>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.payment_device_name}
          autoCapitalize="words"
          autoComplete="off"
          maxLength={100}
          required
        />
      </Section>
    );
  }
}

export default withAppearance(PaymentDeviceDetailView);
