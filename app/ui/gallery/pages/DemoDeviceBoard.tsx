import { EventManager } from '@/foundation/EventManager';
import { DeviceBoard } from '@/ui/archetypes/DeviceBoard';
import { withAppearance } from '@/ui/base/BaseComponent';
import FactRow from '@/ui/lists/FactRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';

interface DemoProgress {
  order: string;
  minutes: number;
}

class DemoDeviceBoard extends DeviceBoard<DemoProgress> {
  about() {
    return {
      name: 'DemoDeviceBoard',
      testID: 'demo-board',
      event: 'WORKSTATION_STATUS_CHANGED',
      key: 'workstationOrderStatuses',
    } as const;
  }
  protected override header() {
    return { title: 'Being prepared', back: true };
  }
  protected async start() {
    const workstationOrderStatuses = [
      { order: '12', minutes: 7 },
      { order: '13', minutes: 2 },
    ];
    EventManager.getInstance().dispatchEvent('WORKSTATION_STATUS_CHANGED', { workstationOrderStatuses });
  }
  protected waiting() {
    return <InfoCardComponent icon="cloud-sync-outline" title="Waiting for orders" />;
  }
  board(orders: readonly DemoProgress[]) {
    return (
      <Section>
        {orders.map(({ order, minutes }) => (
          <FactRow key={order} label={`Order ${order}`} value={`${minutes} min`} strong />
        ))}
      </Section>
    );
  }
}

export default withAppearance(DemoDeviceBoard);
