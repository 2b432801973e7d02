import type { ScreenProps } from '../base/ScreenComponent';
import type { Range } from '../controls/DateRange';
import ListTools from '../lists/ListTools';
import PeriodTools from '../lists/PeriodTools';
import { Overview } from './Overview';

/** An overview of some days, which people choose above it. `fetch` finds them in the state. */
export abstract class PeriodOverview<
  Data,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends Overview<Data, P, { range: Range } & Extra> {
  /** The days that it opens with. */
  protected abstract firstDays(): Range;

  protected override extra() {
    return { range: this.firstDays() } as { range: Range } & Extra;
  }

  protected chooseDays = (range: Range) => this.choose({ range } as Partial<{ range: Range } & Extra>);

  protected override tools() {
    return (
      <ListTools>
        <PeriodTools value={this.state.range} onChange={this.chooseDays} testID={`${this.about().testID}-dates`} />
      </ListTools>
    );
  }
}
