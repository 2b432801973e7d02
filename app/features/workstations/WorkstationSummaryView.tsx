/*
 * Shows one workstation: its name, kind and state, the tunnel's connection if it is one, and a row
 * that leads to what it has shown. The station comes as JSON in the route parameters; fetch then
 * looks it up by id in the list of the whole business. The type decides both the captions of that
 * row and the screen it opens, so the two choices must agree.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { type Workstation, WorkstationStatus, WorkstationType } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { describeStation } from './stationTypes';

const texts = textsOf(workstationDevices);

/**
 * Narrows the id to a number, which fetch relies on when it compares ids strictly.
 */
type Station = Workstation & { id: number };

/** A screen of the business, with the way to what it has shown. */
class WorkstationSummaryView extends RecordSummary<Station, ScreenProps<{ workstationSerialized: string }>> {
  about() {
    return {
      name: 'WorkstationSummaryView',
      title: texts.workstation_title,
      testID: 'workstation-summary',
      event: 'WORKSTATION_CHANGED',
      key: 'workstation',
    } as const;
  }

  protected override begin(): Station | null {
    // Without the parameter the text 'null' is parsed, so the result is null and not an exception.
    return JSON.parse(this.props.route.params?.workstationSerialized ?? 'null');
  }

  override componentDidMount() {
    // With no record to show, the base class's mounting is skipped and the screen closes. That is
    // also why fetch may assume that begin gives a station.
    if (this.state.data) super.componentDidMount();
    else this.props.navigation.goBack();
  }

  async fetch({ businessId }: Owner) {
    // Only the id is taken from the parameters; the rest may have changed since the screen was
    // opened.
    const { id } = this.begin()!;
    const all = await ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstations(businessId);
    // The API is asked for all workstations and the one is picked here. If its id is not among
    // them, the record already held stays on the screen.
    return (all.find(one => one.id === id) as Station | undefined) ?? this.state.data!;
  }

  protected override actions(workstation: Station) {
    return [
      {
        title: texts.word_edit,
        icon: 'pencil-outline',
        // Here the station goes as an object, unlike the list screens, which get it as JSON text.
        onPress: () => navigate(this.props.navigation, Screens.WORKSTATION_DETAIL, { workstation }),
      },
    ];
  }

  /**
   * An arrow function in a field, so that "this" still holds when it is passed to the row as
   * onPress.
   */
  handleOnPressViewTasks = () => {
    const { data } = this.state;
    // Only a status display leads to the list of orders; every other type, also a tunnel, leads to
    // the list of tasks.
    const isBoard = data?.type === WorkstationType.STATUS_DISPLAY;
    navigate(
      this.props.navigation,
      isBoard ? Screens.WORKSTATION_STATUS_TRAY_LIST : Screens.WORKSTATION_TASK_TRAY_LIST,
      { workstationSerialized: JSON.stringify(data) },
    );
  };

  renderTunnelInfo({ type, tunnel }: Station) {
    // A tunnel display that has no tunnel data gets no section, rather than four undefined values.
    if (type !== WorkstationType.TUNNEL_DISPLAY || !tunnel) return null;
    // An empty host reads as undefined because of ||, while ?? lets a port of 0 through as "0";
    // only null or undefined gives the word there.
    const { host, port, address, channels } = tunnel;
    return (
      <Section title={texts.workstation_tunnel_title}>
        <FactRow label={texts.tunnel_host} value={host || texts.word_undefined} />
        <FactRow label={texts.tunnel_port} value={String(port ?? texts.word_undefined)} />
        <FactRow label={texts.tunnel_address} value={String(address ?? texts.word_undefined)} />
        <FactRow label={texts.tunnel_channels} value={String(channels ?? texts.word_undefined)} />
      </Section>
    );
  }

  sections(station: Station) {
    const { type, name, status } = station;
    const { title } = describeStation(type);
    // The same test as in handleOnPressViewTasks. If a type is added to one, the other has to
    // follow, or the row's title will not match the screen it opens.
    const isBoard = type === WorkstationType.STATUS_DISPLAY;
    // Any status but ACTIVE, a missing one included, reads as inactive.
    const isActive = status === WorkstationStatus.ACTIVE;
    return [
      {
        side: true,
        body: (
          <>
            <Section>
              <FactRow label={texts.workstation_name} value={name ?? ''} strong />
              <FactRow label={texts.workstation_kind} value={title} />
              <FactRow
                label={texts.workstation_device}
                value={isActive ? texts.workstation_active : texts.workstation_inactive}
              />
            </Section>
            {this.renderTunnelInfo(station)}
          </>
        ),
      },
      {
        body: (
          <Section>
            <OptionRowComponent
              title={isBoard ? texts.workstation_status_title : texts.workstation_task_title}
              subtitle={isBoard ? texts.workstation_status_text : texts.workstation_task_text}
              icon={isBoard ? 'view-dashboard' : 'clipboard-list-outline'}
              onPress={this.handleOnPressViewTasks}
              testID="workstation-summary-tasks"
            />
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(WorkstationSummaryView);
