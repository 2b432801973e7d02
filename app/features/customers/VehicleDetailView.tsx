/*
 * Edits one vehicle, new or existing, and saves or removes it through the CustomersApi. A
 * `customerId` in the route parameters decides the path: with it the calls concern that customer's
 * vehicle within the business, without it the vehicle of the signed-in user. `begin` supplies the
 * draft, `fields` binds the inputs to it, and `save` returns it completed by the server's answer.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { vehicle } from '@/foundation/texts/vehicles/vehicle';
import { UserVehicle, type UserVehicleSerialized } from '@/models/customers/UserVehicle';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(vehicle);

interface Params {
  /** None for a new one. */
  userVehicleSerialized?: UserVehicleSerialized;
  /** Whose it is; without one it belongs to whoever is signed in. */
  customerId?: number | null;
}

const api = () => ConnectionManager.getInstance(CustomersApi);
/**
 * Asked for at each call and not kept, so it follows a change of user; null when there is none.
 */
const currentUserId = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** A vehicle, by which its owner is recognised as she drives in. */
class VehicleDetailView extends RecordForm<UserVehicle, ScreenProps<Params>> {
  about() {
    return {
      name: 'VehicleDetailView',
      title: this.isNew ? texts.vehicle_new : texts.vehicle_edit,
      testID: 'vehicle-detail',
      event: 'VEHICLE_CHANGED',
      key: 'userVehicle',
    } as const;
  }

  /**
   * The route carries the vehicle in serialized form, so it is turned back into a model here.
   */
  begin() {
    return this.props.route.params?.userVehicleSerialized?.deserialize() ?? new UserVehicle();
  }

  private get customerId() {
    return this.props.route.params?.customerId ?? null;
  }

  /**
   * Two questions pick one of four calls: is there a customer, and is the vehicle new? An existing
   * vehicle with customerId 12 goes to `updateCustomerVehicle`. The business matters only on the
   * customer's side.
   */
  async save({ businessId }: Owner, draft: UserVehicle) {
    const { customerId } = this;
    const userId = currentUserId();
    const saved = await (customerId
      ? this.isNew
        ? api().createCustomerVehicle(userId, businessId, customerId, draft)
        : api().updateCustomerVehicle(userId, businessId, customerId, draft)
      : this.isNew
        ? api().createVehicle(userId, draft)
        : api().updateVehicle(userId, draft));
    // Whatever the answer leaves out is as it was sent.
    const told = Object.entries(saved).filter(([, value]) => value !== null);
    // If the draft has the brand "Fiat" and the answer is an id of 5 with a null brand, only the
    // id is copied over and "Fiat" stays.
    return draft.copyWith(Object.fromEntries(told));
  }

  /**
   * Only the customer's path gives the failure 'vehicle/member' a text of its own.
   */
  protected override remove({ businessId }: Owner, { id }: UserVehicle) {
    const { customerId } = this;
    return customerId
      ? inWords(api().deleteCustomerVehicle(currentUserId(), businessId, customerId, id), {
          'vehicle/member': () => texts.vehicle_member,
        })
      : api().deleteVehicle(currentUserId(), id);
  }

  fields() {
    // The year is a number or null in the draft but text in the input, so its value and onChange
    // are taken out and converted by hand. Typing "19a8" stores 198; an empty input gives 0, which
    // becomes null and is shown as empty again.
    const { value: year, onChange, ...field } = this.bindValue('year');
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('licensePlate')}
          placeholder={texts.vehicle_plate}
          autoCapitalize="characters"
          autoCorrect={false}
          required
        />
        <Pair>
          <TextInputComponent {...this.bind('brand')} placeholder={texts.vehicle_brand} />
          <TextInputComponent {...this.bind('model')} placeholder={texts.vehicle_model} />
        </Pair>
        <Pair>
          <TextInputComponent
            {...field}
            value={year ? String(year) : ''}
            onChangeText={text => onChange(Number(text.replace(/\D/g, '')) || null)}
            placeholder={texts.vehicle_year}
            keyboardType="number-pad"
            maxLength={4}
          />
          <TextInputComponent {...this.bind('color')} placeholder={texts.vehicle_color} />
        </Pair>
      </Section>
    );
  }
}

export default withAppearance(VehicleDetailView);
