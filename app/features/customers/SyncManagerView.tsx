/*
 * Shows how many customers are kept and how many changes wait, both counted by the
 * CustomerManager, and offers a button that has everybody read anew. `fetch` gets the counts and
 * `sections` turns them into rows; news of received customers and a finished press load them
 * again.
 */
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { sync } from '@/foundation/texts/sync';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { SyncManager } from './SyncManager';

const texts = textsOf(sync);

interface Kept {
  customers: number;
  waiting: number;
}

/** How many customers this device knows, whether all changes have been sent, and a way to read everything anew. */
class SyncManagerView extends Overview<Kept> {
  about() {
    return {
      name: 'SyncManagerView',
      title: texts.sync_short,
      testID: 'sync-manager',
      event: 'CUSTOMER_CHANGED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // The SyncManager sends this at most once a second while it loads, so the count climbs without
    // a query for each step.
    this.listen(EventType.CUSTOMERS_RECEIVED, () => this.loadData(true));
  }

  fetch() {
    return CustomerManager.getInstance().count();
  }

  /**
   * Being forced, it drops the stored progress and does not stop at customers already read. A
   * failed load is logged and tried again later by the SyncManager, so its promise resolves all
   * the same.
   */
  handleOnPressAgain = () =>
    this.act(
      'SyncManagerView/handleOnPressAgain',
      () => SyncManager.getInstance().performInitialSync(true),
      () => this.loadData(true),
    );

  protected override floating() {
    return { title: texts.sync_again, icon: 'refresh', onPress: this.handleOnPressAgain };
  }

  sections({ customers, waiting }: Kept) {
    return [
      {
        body: (
          <Section>
            <FactRow label={texts.sync_kept} value={String(customers)} strong testID="sync-manager-kept" />
            <FactRow label={texts.sync_waiting} value={String(waiting)} testID="sync-manager-waiting" />
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(SyncManagerView);
