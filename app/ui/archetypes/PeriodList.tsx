import type { ScreenProps } from '../base/ScreenComponent';
import type { Identified } from '../lists/Pages';
import { PagedList } from './PagedList';

/** What has happened within some days, which stay on show over nothing. Mostly nobody adds to it. */
export abstract class PeriodList<
  Item extends Identified,
  Filter extends object,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends PagedList<Item, Filter, P, Extra> {
  protected override hasSearch() {
    return false;
  }
  protected override canAdd() {
    return false;
  }
  protected override isFiltered() {
    return false;
  }
  protected override isBare() {
    return false;
  }

  /** Something more has happened, perhaps on other days. */
  protected override changed() {
    this.pages.renew();
  }
}
