import { isLiteFocus } from '../base/LitePalette';
import type { ScreenProps } from '../base/ScreenComponent';
import type { Identified } from '../lists/Pages';
import InfoCardComponent from '../parts/InfoCardComponent';
import { PagedList } from './PagedList';

/** What has happened within some days. Nobody adds to it, and the days stay on show over nothing. */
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
    return true;
  }

  /** Something more has happened, perhaps on other days. */
  protected override changed() {
    this.pages.renew();
  }

  override renderNothing() {
    const { empty, emptyText, icon = 'calendar-blank-outline' } = this.about();
    return <InfoCardComponent icon={icon} title={empty} subtitle={emptyText} lite={isLiteFocus()} />;
  }
}
