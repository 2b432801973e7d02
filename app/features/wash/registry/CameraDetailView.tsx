/*
 * Edits one camera record and whether this device uses that camera. The form works on a
 * CameraDraft, whose port and channel are text; toDraft and toCamera convert at its edges. The
 * binding is no part of the saved camera: fetch reads it from ApplicationManager, and save and
 * remove bring it up to date after the server has answered.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import { type EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { equipment } from '@/foundation/texts/vehicles/equipment';
import { Model } from '@/models/Model';
import { Camera, type CameraSerialized } from '@/models/workstations/Camera';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent, { type TextInputComponentProps } from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(equipment);

/** The record as people type it. */
class CameraDraft extends Model {
  id: number | null = null;
  name: string | null = null;
  ip: string | null = null;
  port: string | null = null;
  channel: string | null = null;
  username: string | null = null;
  password: string | null = null;
  /** This device takes its pictures with it. */
  binded: boolean | null = null;
}

/**
 * A missing or zero port is shown as 80 and a missing or zero channel as 101, so a new camera
 * opens with both filled in.
 */
const toDraft = ({ port, channel, ...camera }: Camera, binded = false) =>
  new CameraDraft().deserialize({ ...camera, port: String(port || 80), channel: String(channel || 101), binded });

/**
 * Takes binded out, trims the address and turns the texts into numbers. Entries that give no
 * number, or zero, become 80 and 101.
 */
const toCamera = ({ binded, port, channel, ip, ...draft }: CameraDraft) =>
  new Camera().deserialize({ ...draft, ip: ip?.trim(), port: Number(port) || 80, channel: Number(channel) || 101 });

/**
 * Limits renderField to names that draft and camera share, without the id and what Model brings
 * along; binded drops out because it is a switch.
 */
type TextField = Exclude<keyof CameraDraft & keyof Camera, 'id' | keyof Model>;

/** A name or an address, and nothing that leads further. */
const isHost = (text: string) => /^([a-z\d]([a-z\d.-]*[a-z\d])?|[a-f\d]*:[a-f\d:.]+)$/i.test(text.trim());
/**
 * Digits only, so with a limit of 65535 the text "65535" passes, while "65536", "80a" and an empty
 * field do not.
 */
const isWithin = (most: number) => (text: string) => /^\d+$/.test(text.trim()) && Number(text) <= most;

/** A camera that reads licence plates. Each device uses one at most. */
class CameraDetailView extends RecordForm<CameraDraft, ScreenProps<{ cameraSerialized?: CameraSerialized }>> {
  about() {
    return {
      name: 'CameraDetailView',
      title: this.isNew ? texts.cameras_add : texts.cameras_edit,
      testID: 'camera-detail',
      event: 'CAMERA_CHANGED',
      key: 'camera',
    } as const;
  }

  begin() {
    return toDraft(this.props.route.params?.cameraSerialized?.deserialize() ?? new Camera());
  }

  protected override async fetch() {
    const binded = await ApplicationManager.getInstance().getBindedCamera();
    // Two missing ids must not count as a match, hence the check that the bound camera has one.
    return this.record.copyWith({ binded: !!binded?.id && binded.id === this.record.id });
  }

  async save({ userId, businessId }: Owner, draft: CameraDraft) {
    const api = ConnectionManager.getInstance(WorkstationsApi);
    // The id comes from this.record and not from the draft, so it is the one that the last
    // successful save left there.
    const camera = toCamera(draft).copyWith({ id: this.record.id });
    const saved = this.isNew
      ? await api.createCamera(userId, businessId, camera)
      : await api.updateCamera(userId, businessId, camera);
    // The server's answer does not carry the switch, so it is taken over from the draft; null
    // becomes false.
    const record = toDraft(saved, draft.binded === true);
    // Should the rest fail, the next try must not add a second one.
    this.record = record;
    // Binding comes after saving because it needs the saved camera, with the id it has by then.
    if (draft.binded) await ApplicationManager.getInstance().setBindedCamera(saved);
    else await this.unbind(saved.id);
    return record;
  }

  private async unbind(id: Camera['id']) {
    const application = ApplicationManager.getInstance();
    // Only this camera's own binding is cleared; otherwise saving an unbound camera would release
    // another one that the device uses.
    if ((await application.getBindedCamera())?.id === id) await application.clearBindedCamera();
  }

  protected override async remove({ userId, businessId }: Owner, { id }: CameraDraft) {
    // If deleting fails, the error leaves the method here and the binding stays.
    await ConnectionManager.getInstance(WorkstationsApi).deleteCamera(userId, businessId, id);
    await this.unbind(id);
  }

  protected override announce(draft: CameraDraft, action: EventAction) {
    // Listeners get a Camera with numeric port and channel, not the draft. The tunnel's main view
    // checks for its camera again on this event.
    EventManager.getInstance().dispatchEvent(EventType.CAMERA_CHANGED, { action, camera: toCamera(draft) });
  }

  private renderField(name: TextField, placeholder: string, more: TextInputComponentProps = {}) {
    // The extra props are spread last so that they win: the password field replaces autoComplete
    // "off" with "new-password".
    return (
      <TextInputComponent
        {...this.bind(name)}
        placeholder={placeholder}
        required
        maxLength={100}
        autoCapitalize="none"
        autoComplete="off"
        autoCorrect={false}
        returnKeyType="done"
        {...more}
      />
    );
  }

  private renderNumber(name: TextField, placeholder: string, most: number) {
    const isRight = isWithin(most);
    return this.renderField(name, placeholder, {
      keyboardType: 'number-pad',
      // Here value true means that the text is wrong, so the check is negated.
      onValidate: text => ({ value: !isRight(text), text: texts.cameras_wrong_number }),
    });
  }

  fields() {
    return (
      <>
        <Section fields>
          {this.renderField('name', texts.cameras_name)}
          {this.renderField('ip', texts.cameras_ip, {
            // A plain name such as camera-1 passes, camera/1 does not because of the slash.
            onValidate: text => ({ value: !isHost(text), text: texts.cameras_wrong_ip }),
          })}
          <Pair>
            {this.renderNumber('port', texts.cameras_port, 65_535)}
            {this.renderNumber('channel', texts.cameras_channel, 99_999)}
          </Pair>
        </Section>
        <Section title={texts.cameras_access} fields>
          {this.renderField('username', texts.cameras_username)}
          {this.renderField('password', texts.cameras_password, {
            secureTextEntry: true,
            autoComplete: 'new-password',
          })}
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('binded')}
            title={texts.cameras_bind}
            subtitle={texts.cameras_bind_text}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(CameraDetailView);
