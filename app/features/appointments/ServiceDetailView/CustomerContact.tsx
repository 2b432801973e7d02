/*
 * Shows a telephone number and an email address for the customer of an appointment, each to be
 * opened or copied. On mount, and when another service comes in, it looks up the customer's
 * records through CustomerManager and keeps those found in its state. Rendering takes the first
 * number and the first address it meets there, before it turns to what the service carries. Where
 * customer information is limited, nothing is looked up and nothing is shown.
 */
import { Linking, Text, View } from 'react-native';
import { phoneOf } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import type { Customer } from '@/models/customers/Customer';
import type { Service } from '@/models/orders/Service';
import { handover } from '@/platform/handover';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(serviceRecords);

interface ContactProps {
  service: Service;
  /**
   * Called once the value has been copied, not when that fails.
   */
  onCopied: () => void;
}

const styles = (colors: Palette) => ({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 16, paddingLeft: 24, paddingRight: 12 },
  value: { flex: 1, minHeight: 44, justifyContent: 'center' },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryAccent },
});

/** Her own record first, then that of whoever booked for her. */
const idsOf = (service: Service) => [
  ...new Set(
    [service.getCustomer()?.id, service.customerId, service.relatedPersonCustomerId].flatMap(id =>
      id ? [Number(id)] : [],
    ),
  ),
];

/** How the customer can be reached: this device knows more of her than an appointment tells. */
class CustomerContact extends ManagedComponent<ContactProps, { known: Customer[] }> {
  override state = { known: [] as Customer[] };

  override componentDidMount() {
    this.load();
  }
  override componentDidUpdate({ service }: ContactProps) {
    // Compared as objects: a fresh copy of the same appointment is looked up again, while other
    // changes of the props are not.
    if (service !== this.props.service) this.load();
  }

  private async load() {
    // Taken before the first wait, so that a load for an earlier service that ends late does not
    // overwrite the newer one.
    const isCurrent = this.turn('load');
    if (isCustomerInformationLimited()) return;
    const known: Customer[] = [];
    // One after the other, because the order of the ids is the order of preference when rendering.
    // The ids are made numbers and freed of repeats: 7, 7 and none give one lookup. A lookup that
    // fails is logged and skipped, and the next is still tried.
    for (const id of idsOf(this.props.service)) {
      const found = await CustomerManager.getInstance()
        .getById(id)
        .catch(failure => error('ServiceDetailView/loadCustomerContact', failure));
      if (found) known.push(found);
    }
    // Set once at the end, so the lines do not change with each record that arrives.
    if (isCurrent()) this.setState({ known });
  }

  /**
   * A failure is logged and goes no further; the person who pressed sees no confirmation.
   */
  private copy = (value: string) =>
    handover
      .copy(value)
      .then(this.props.onCopied)
      .catch(failure => error('ServiceDetailView/copy', failure));

  /**
   * The value is what is read and copied, the address is what is opened. They differ for a
   * telephone: "+12 (34) 56-78" is shown as it is, but opened as "tel:+12345678", since all but
   * digits and plus signs are dropped.
   */
  private renderRow(icon: string, value: string, label: string, address: string, testID: string) {
    return (
      <View style={this.styles.row}>
        <Icon name={icon} color={this.colors.iconSecondary} />
        <Touchable
          style={this.styles.value}
          onPress={() => Linking.openURL(address)}
          accessibilityLabel={fillText(label, { value })}
          testID={testID}
        >
          <Text style={this.styles.text} numberOfLines={1}>
            {value}
          </Text>
        </Touchable>
        <IconButton
          icon="content-copy"
          size={20}
          label={fillText(texts.service_copy, { value })}
          onPress={() => this.copy(value)}
          testID={`${testID}-copy`}
        />
      </View>
    );
  }

  override render() {
    const { service } = this.props;
    // The records looked up come first, then the customer in the service. Until the lookup ends,
    // that last one alone can fill the lines.
    const people = [...this.state.known, service.getCustomer()].filter(person => person !== null);
    // Number and address are searched for separately: if the first record has just an email and
    // the second just a telephone, both lines appear. An empty value is passed over like a missing
    // one.
    const phone = people.map(phoneOf).find(Boolean);
    const email = people.map(person => person.email).find(Boolean) ?? service.requestUser?.email;
    // Asked here too, as the service itself may carry a number or an address that load never
    // touched.
    if (isCustomerInformationLimited()) return null;
    return (
      <>
        {phone &&
          this.renderRow(
            'phone-outline',
            phone,
            texts.service_call,
            `tel:${phone.replace(/[^\d+]/g, '')}`,
            'service-detail-phone',
          )}
        {email &&
          this.renderRow('email-outline', email, texts.service_write, `mailto:${email}`, 'service-detail-email')}
      </>
    );
  }
}

export default withAppearance(CustomerContact, styles);
