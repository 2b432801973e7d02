/*
 * Edits the record of a workstation, or makes the device in hand a new one. The form works on a
 * `StationDraft`, in which the tunnel's controller lies flat and as text; `toDraft` and
 * `toStation` translate on the way in and out. After mounting, tags are loaded for kitchen and
 * tunnel screens, and a new station is offered a free name or a tunnel that is already known.
 * `write` saves the station first, because the tags and tunnel commands that follow need the
 * record that comes back.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TaxesApi } from '@/api/taxes';
import { WorkstationsApi } from '@/api/workstations';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { device } from '@/foundation/texts/device';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tag as tagTexts } from '@/foundation/texts/tags/tag';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import type { Item } from '@/models/catalog/Item';
import { isCommand, type Tag, TagType } from '@/models/catalog/Tag';
import { Model } from '@/models/Model';
import { NEW_TUNNEL, type Workstation, WorkstationStatus, WorkstationType } from '@/models/workstations/Workstation';
import { DeviceForm } from '@/ui/archetypes/DeviceForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { findWalkIn } from './findWalkIn';
import KioskFields from './KioskFields';
import { canWorkAs, describeStation } from './stationTypes';
import { findNewWashes, tellTunnel } from './tunnelProgrammes';

const texts = textsOf(device, tagTexts, workstationDevices);

interface Params {
  /** Of a new one, which this device becomes. */
  workstationType?: WorkstationType;
  /**
   * A saved one to edit; it wins over `workstationType`.
   */
  workstation?: Workstation;
}

/** The record as people change it. What this screen does not show goes back as it came. */
class StationDraft extends Model {
  /**
   * Null for a station that has not been saved.
   */
  id: number | null = null;
  name: string | null = null;
  type: WorkstationType | null = null;
  status: WorkstationStatus | null = null;
  terminalId: number | null = null;
  kiosk: Workstation['kiosk'] = null;
  // The controller of a wash tunnel, as people type it.
  host: string | null = null;
  /**
   * Text while people type; `toStation` makes the number.
   */
  port: string | null = null;
  address: string | null = null;
  channels: string | null = null;
}

function toDraft({ tunnel, ...station }: Workstation) {
  // Lifts the tunnel's fields out as text, so port 8080 becomes "8080". A missing value stays null
  // and does not turn into the word "null".
  const typed = Object.entries(tunnel ?? {}).map(([name, value]) => [name, value == null ? null : String(value)]);
  return new StationDraft().deserialize({ ...station, ...Object.fromEntries(typed) });
}

function toStation({ id, name, type, status, terminalId, kiosk, host, ...typed }: StationDraft): Workstation {
  // An empty text has to become null here, since `Number('')` would be 0. The text "0" is not
  // empty and stays 0, which is a valid address.
  const numberOf = (text: string | null) => (text ? Number(text) : null);
  const { port, address, channels } = typed;
  const tunnel = { host, port: numberOf(port), address: numberOf(address), channels: numberOf(channels) };
  const isTunnel = type === WorkstationType.TUNNEL_DISPLAY;
  // Other kinds of station send no tunnel, even though every new draft begins with the fields of
  // `NEW_TUNNEL`.
  return { id, name, type, status, terminalId, kiosk, tunnel: isTunnel ? tunnel : null };
}

interface Extra {
  /** What decides which items come here; none before they are read. */
  tags: Tag[];
  /** Tags that somebody has switched, and where to. */
  switched: ReadonlyMap<Tag['id'], boolean>;
  /** What the tunnel could do and no tag tells it how, with what somebody has typed about that. */
  washes: Item[];
  /**
   * Holds an entry only for items whose field somebody has typed in.
   */
  outputs: ReadonlyMap<Item['id'], string>;
}

const api = () => ConnectionManager.getInstance(WorkstationsApi);

/** Two stations of one name could not be told apart. */
function nameBeside(known: Workstation[], usual: string | null = null) {
  // Names are compared letter by letter, so "Bar" and "bar" count as two. With no known stations
  // any name is free.
  const isFree = (wanted: string | null) => known.every(({ name }) => name !== wanted);
  // Counting begins at 2: with "Kitchen" and "Kitchen 2" taken, the result is "Kitchen 3".
  let [name, number] = [usual, 2];
  while (!isFree(name)) name = `${usual} ${number++}`;
  return name;
}

/**
 * Without a host nothing is the same, so two empty tunnels do not match. The number of channels is
 * left out: a change there still means the same tunnel.
 */
const isSameTunnel = (one: Workstation['tunnel'], other: Workstation['tunnel']) =>
  !!one?.host && one.host === other?.host && one.port === other.port && one.address === other.address;

/**
 * The largest number that fits into 16 bits; it bounds both the port and the address.
 */
const MOST_PORTS = 65_535;
type TunnelField = 'host' | 'port' | 'address' | 'channels';
/** A name or an address in the network, and nothing that leads further. */
const isHost = (text: string) => /^[a-z\d]([a-z\d.-]*[a-z\d])?$/i.test(text);
/**
 * Builds a check for whole numbers, both ends included. The digits are tested first, so an empty
 * text, "-1" and "1.5" fail before `Number` sees them.
 */
const numberWithin = (from: number, to: number) => (text: string) =>
  /^\d+$/.test(text) && Number(text) >= from && Number(text) <= to;

/** A screen of the business with one job, new or saved. A new one is the device in hand. */
class WorkstationDetailView extends DeviceForm<StationDraft, ScreenProps<Params>, Extra> {
  about() {
    return {
      name: 'WorkstationDetailView',
      title: describeStation(this.record.type).title,
      testID: 'workstation-detail',
      event: 'WORKSTATION_CHANGED',
      key: 'workstation',
      save: this.isNew ? texts.device_use : undefined,
    } as const;
  }

  /**
   * A saved station is taken as it is. A new one is a kitchen display unless the route names a
   * type, and it bears the title of that type as its first name.
   */
  begin() {
    const { workstation, workstationType } = this.props.route.params ?? {};
    if (workstation) return toDraft(workstation);
    const type = workstationType ?? WorkstationType.KITCHEN_DISPLAY;
    const { title: name } = describeStation(type);
    return toDraft({ type, name, status: WorkstationStatus.ACTIVE, tunnel: NEW_TUNNEL });
  }

  protected override extra(): Extra {
    return { tags: [], switched: new Map(), washes: [], outputs: new Map() };
  }

  /**
   * Neither load is awaited: both log their own failures, and the form can be used meanwhile.
   */
  override componentDidMount() {
    super.componentDidMount();
    const { type } = this.record;
    if (type === WorkstationType.KITCHEN_DISPLAY || type === WorkstationType.TUNNEL_DISPLAY) void this.loadTags();
    if (this.isNew) void this.propose();
  }

  /** Somebody is about to type, and what she types would join whatever came into the field by then. */
  private isTouched = false;
  /**
   * Never taken back: once a field with this handler has had the focus, no proposal replaces the
   * draft.
   */
  private touch = () => {
    this.isTouched = true;
  };

  /** Whoever has one tunnel needs no second one for another screen before it. */
  private async propose() {
    const { name: usual, type } = this.record;
    try {
      const known = await api().retrieveWorkstations(session().getOwner()?.businessId);
      // The type is checked inside the search, so stations of other kinds find nothing and get a
      // free name instead. Of several tunnels the last in the list is offered.
      const tunnel = known.findLast(one => type === WorkstationType.TUNNEL_DISPLAY && one.type === type);
      // Without its ID the copy still counts as new. Saving it leads to `create`, which recognises
      // the tunnel and updates the known station.
      const proposal = tunnel ? this.taken(toDraft({ ...tunnel, id: null })) : { name: nameBeside(known, usual) };
      // Asked when it is drawn: until then somebody can still begin to type.
      this.setState(({ draft }) => (this.isTouched ? null : { draft: draft.copyWith(proposal) }));
    } catch (failure) {
      error('WorkstationDetailView/propose', failure);
    }
  }

  /** Without them the rest of the form still works. */
  private async loadTags() {
    const owner = session().getOwner();
    try {
      // All tags are read because `findNewWashes` gets the whole list, while the switches show
      // only those of type `ITEMS`. They are set first and do not wait for the washes.
      const all = await ConnectionManager.getInstance(TaxesApi).retrieveTags(null, owner?.businessId ?? null);
      this.setState({ tags: all.filter(({ type }) => type === TagType.ITEMS) });
      if (owner && this.record.type === WorkstationType.TUNNEL_DISPLAY)
        this.setState({ washes: await findNewWashes(owner, all) });
    } catch (failure) {
      error('WorkstationDetailView/loadTags', failure);
    }
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected async write(businessId: Owner['businessId'], draft: StationDraft) {
    const station = toStation(draft);
    // A kiosk may be saved before `KioskFields` has found a customer, or without any, so one is
    // looked up here.
    if (station.type === WorkstationType.KIOSK_DISPLAY && !station.kiosk?.customerId)
      station.kiosk = { ...station.kiosk, customerId: await findWalkIn(businessId) };
    const answer = this.isNew
      ? await this.create(businessId, station)
      : await api().updateWorkstation(businessId, station);
    // Works with the answer and not with the draft, since a new station has its ID only there. If
    // this step or the next fails, `write` fails too, although the station is already stored.
    await this.saveTags(businessId, toDraft(answer));
    await this.saveOutputs(businessId, answer);
    return answer;
  }

  /** Two screens before one tunnel are one station: each shows all the cars that wait. */
  private async create(businessId: Owner['businessId'], station: Workstation) {
    // Only tunnels need the list. For other stations it stays empty, so nothing matches and the
    // name is kept as typed.
    const known = station.tunnel ? await api().retrieveWorkstations(businessId) : [];
    const same = known.find(({ tunnel }) => isSameTunnel(tunnel, station.tunnel));
    const { status, tunnel } = station;
    // The known station keeps its ID, its name and everything else; only status and tunnel come
    // from the form.
    if (same) return api().updateWorkstation(businessId, { ...same, status, tunnel });
    const named = { ...station, name: nameBeside(known, station.name) };
    return api().withKey(this.creationKey).createWorkstation(businessId, named);
  }

  protected read(station: Workstation) {
    return toDraft(station);
  }

  private async saveTags(businessId: Owner['businessId'], { id, name }: StationDraft) {
    for (const tag of this.state.tags) {
      // Undefined means that nobody has touched this switch.
      const wanted = this.state.switched.get(tag.id);
      // A switch that was moved and moved back is skipped: for a tag of station 7, on again at
      // station 7 equals what is stored, and no call is made.
      if (wanted === undefined || wanted === (tag.workstationId === id)) continue;
      // Switching on takes the tag over even from another station; switching off clears ID and
      // details together.
      const place = { workstationId: wanted ? id : null, workstationDetails: wanted ? { id, name } : null };
      await ConnectionManager.getInstance(TaxesApi).updateTag(null, businessId, tag.copyWith(place));
    }
  }

  private async saveOutputs(businessId: Owner['businessId'], station: Workstation) {
    // The loop runs over the list as it was at the start, so removing finished washes from the
    // state does not disturb it.
    const { washes, outputs } = this.state;
    for (const wash of washes) {
      // A field left blank is no command: the wash is passed over and stays in the form.
      const command = outputs.get(wash.id)?.trim();
      if (!command) continue;
      await tellTunnel(businessId, station, wash, command);
      // Whoever has to save again makes it once.
      this.setState(({ washes }) => ({ washes: washes.filter(({ id }) => id !== wash.id) }));
    }
  }

  protected job({ type }: StationDraft) {
    return { focus: describeStation(type).focus, preference: ApplicationPreference.WORKSTATION_DEVICE };
  }
  /**
   * Also used by `propose`, so a tunnel taken over from a known station is active again.
   */
  protected override taken(station: StationDraft) {
    return station.copyWith({ status: WorkstationStatus.ACTIVE });
  }
  protected override canConvert({ type }: StationDraft) {
    return canWorkAs(type);
  }
  protected erase(businessId: Owner['businessId'], { id }: StationDraft) {
    return api().deleteWorkstation(businessId, id);
  }
  protected override removeQuestion() {
    return texts.workstation_delete_question;
  }
  protected override facesCustomers({ type }: StationDraft) {
    return type === WorkstationType.KIOSK_DISPLAY;
  }
  protected override hasAds({ type }: StationDraft) {
    return type === WorkstationType.KIOSK_DISPLAY;
  }
  protected override reloadAds(businessId: Owner['businessId'], { id }: StationDraft) {
    return api().reloadWorkstationAds(businessId, id);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderTag = (tag: Tag) => {
    const { switched } = this.state;
    // A new station has no ID yet, and a tag without a station may have none either; without the
    // check on `isNew` the two could pass for a match.
    const isHere = !this.isNew && tag.workstationId === this.record.id;
    // The subtitle names the station that would lose the tag, and is left out when there is none.
    const other = !isHere && tag.workstationDetails?.name;
    return (
      <SwitchRowComponent
        key={tag.id}
        title={tag.name ?? ''}
        subtitle={other ? fillText(texts.workstation_tags_other, { name: String(other) }) : undefined}
        active={switched.get(tag.id) ?? isHere}
        onChange={active => this.setState({ switched: new Map(switched).set(tag.id, active) })}
        testID={`workstation-detail-tag-${tag.name}`}
      />
    );
  };

  /**
   * `onValidate` reports true for a wrong value, hence the negation of `isRight`.
   */
  private renderTunnelField(name: TunnelField, placeholder: string, isRight: (text: string) => boolean) {
    return (
      <TextInputComponent
        {...this.bind(name)}
        onFocus={this.touch}
        placeholder={placeholder}
        required
        keyboardType={name === 'host' ? 'url' : 'number-pad'}
        onValidate={text => ({ value: !isRight(text.trim()), text: texts.word_wrong_value })}
      />
    );
  }

  /**
   * These texts live in `outputs` and not in the draft, so the field is registered under a name of
   * its own and gets value and handler by hand. Each change makes a new map, since the one in the
   * state is read-only.
   */
  private renderOutputs = ({ id, name }: Item) => {
    const { outputs } = this.state;
    return (
      <TextInputComponent
        key={id}
        {...this.register(`outputs-${id}`)}
        value={outputs.get(id) ?? ''}
        onChangeText={text => this.setState({ outputs: new Map(outputs).set(id, text) })}
        placeholder={name ?? ''}
        onValidate={text => ({ value: !isCommand(text), text: texts.tag_command_error })}
        testID={`workstation-detail-outputs-${name}`}
      />
    );
  };

  /**
   * Tunnel and kiosk sections follow the draft's type, while those for washes and tags appear only
   * once something has been loaded. A kiosk change is merged into the draft as it is when the
   * change arrives, not as it was when this was drawn.
   */
  fields() {
    const { draft, tags, washes } = this.state;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            onFocus={this.touch}
            placeholder={texts.workstation_name}
            required={texts.workstation_name_missing}
          />
        </Section>
        {draft.type === WorkstationType.TUNNEL_DISPLAY && (
          <Section title={texts.workstation_tunnel_title} fields>
            <Pair>
              {this.renderTunnelField('host', texts.tunnel_host, isHost)}
              {this.renderTunnelField('port', texts.tunnel_port, numberWithin(1, MOST_PORTS))}
            </Pair>
            <Pair>
              {this.renderTunnelField('address', texts.tunnel_address, numberWithin(0, MOST_PORTS))}
              {this.renderTunnelField('channels', texts.tunnel_channels, numberWithin(1, 1968))}
            </Pair>
          </Section>
        )}
        {washes.length > 0 && (
          <Section title={texts.tag_command} fields>
            {washes.map(this.renderOutputs)}
          </Section>
        )}
        {draft.type === WorkstationType.KIOSK_DISPLAY && (
          <KioskFields
            kiosk={draft.kiosk ?? {}}
            onChange={change => this.change({ kiosk: { ...this.state.draft.kiosk, ...change } })}
          />
        )}
        {tags.length > 0 && <Section title={texts.workstation_tags}>{tags.map(this.renderTag)}</Section>}
      </>
    );
  }
}

export default withAppearance(WorkstationDetailView);
