/*
 * Shows a form with one field, the name of a proxy device, and saves or deletes the record behind
 * it. The record comes from the route, or starts from the brand and model of the device when the
 * route carries none. Saving and removing first settle whose record it is: the device's own goes
 * through ProxyDeviceManager, another one through the displays API under the id of the business.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { proxy } from '@/foundation/texts/proxy';
import { ProxyDevice } from '@/models/devices/ProxyDevice';
import { device } from '@/platform/device';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { ProxyDeviceManager } from './ProxyDeviceManager';

const texts = textsOf(proxy);

/** The name under which colleagues choose a device that prints for them. Without a record this device takes the job. */
class ProxyDeviceSettingsView extends RecordForm<ProxyDevice, ScreenProps<{ proxyDevice?: object }>> {
  about() {
    return {
      name: 'ProxyDeviceSettingsView',
      title: texts.proxy_title,
      testID: 'proxy-device-settings',
      event: 'PROXY_DEVICE_CHANGED',
      key: 'proxyDevice',
      save: this.isNew ? texts.proxy_start : undefined,
    } as const;
  }

  begin() {
    const { brand, model } = device.profile();
    // Brand or model may be missing; filter drops the empty one, so that no stray space gets into
    // the suggested name.
    const record = this.props.route.params?.proxyDevice ?? { name: [brand, model].filter(Boolean).join(' ') };
    return new ProxyDevice().deserialize(record);
  }

  /**
   * Asks afresh at each call. Where no proxy device is held the left side is undefined, which no
   * record with an id equals.
   */
  private isOwn = async ({ id }: ProxyDevice) => (await ApplicationManager.getInstance().getProxyDevice())?.id === id;

  async save({ businessId }: Owner, draft: ProxyDevice) {
    // The assertion leans on the field being required: a draft without a name would throw here.
    const name = draft.name!.trim();
    const saved =
      this.isNew || (await this.isOwn(draft))
        ? await ProxyDeviceManager.getInstance().enable(name)
        : await ConnectionManager.getInstance(DisplaysApi).updateProxyDevice(businessId, draft.id, name);
    return new ProxyDevice().deserialize(saved);
  }

  protected override async remove({ businessId }: Owner, record: ProxyDevice) {
    if (await this.isOwn(record)) return ProxyDeviceManager.getInstance().disable();
    return ConnectionManager.getInstance(DisplaysApi).deleteProxyDevice(businessId, record.id);
  }

  fields() {
    return (
      <Section fields title={texts.proxy_text}>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.proxy_name}
          autoCapitalize="words"
          autoComplete="off"
          maxLength={100}
          required
        />
      </Section>
    );
  }
}

export default withAppearance(ProxyDeviceSettingsView);
