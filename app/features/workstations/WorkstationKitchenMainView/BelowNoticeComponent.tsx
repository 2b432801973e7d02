/*
 * Asks its owner once a second how many late and canceled cards lie out of sight, and shows a
 * strip that can be pressed while either count is above zero. The counts are copied into state
 * only when they differ, so a quiet second draws nothing.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';

const texts = textsOf(workstationBoards);

const LOOK_MS = 1_000;

/** Cards that nobody sees, since newer ones stand above them. */
interface Below {
  late: number;
  canceled: number;
}

interface BelowNoticeProps {
  find: () => Below;
  /** Leads to the first of them. */
  onPress: () => void;
}

/** Says at the lower edge what waits below it and must not. */
class BelowNoticeComponent extends ManagedComponent<BelowNoticeProps, Below> {
  override state: Below = { late: 0, canceled: 0 };

  override componentDidMount() {
    // Polling is needed because a card can become late merely by time passing, with no new props
    // to tell of it.
    const timer = setInterval(this.look, LOOK_MS);
    this.releases.add(() => clearInterval(timer));
  }

  private look = () => {
    const { late, canceled } = this.props.find();
    // find() may build a new object on each call, so the numbers are compared and not the objects.
    if (late !== this.state.late || canceled !== this.state.canceled) this.setState({ late, canceled });
  };

  override render() {
    const { late, canceled } = this.state;
    // A count of zero leaves false here, which the filter drops: late 2 and canceled 0 give one
    // phrase and no stray comma.
    const what = [
      late > 0 && fillText(texts.workstation_late_below, { count: late }),
      canceled > 0 && fillText(texts.workstation_canceled_below, { count: canceled }),
    ].filter(Boolean);
    if (!what.length) return null;
    return (
      <NoticeStrip
        icon="arrow-down"
        text={fillText(texts.workstation_below, { what: what.join(', ') })}
        onPress={this.props.onPress}
        testID="kitchen-below"
      />
    );
  }
}

export default withAppearance(BelowNoticeComponent);
