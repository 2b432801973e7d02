import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { EventAction } from '@/foundation/EventManager';
import { daysBitwiseIndexesFromWeek, nameFromWeekdaysBitwise } from '@/foundation/format/weekdays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import { CatalogMenu, type CatalogMenuSerialized } from '@/models/catalog/CatalogMenu';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import DateField from '@/ui/controls/DateField';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceMenus } from '../catalog/catalogChanges';

const texts = textsOf(menuTexts);

/** From Monday on. */
const WEEK = Array.from({ length: 7 }, (_, index) => daysBitwiseIndexesFromWeek([index]));

const ALL_DAYS = daysBitwiseIndexesFromWeek([0, 1, 2, 3, 4, 5, 6]);

/** What a menu is called, and when tills sell from it by themselves. */
class CatalogMenuDetailView extends RecordForm<
  CatalogMenu,
  ScreenProps<{ catalogMenuSerialized?: CatalogMenuSerialized }>
> {
  about() {
    return {
      name: 'CatalogMenuDetailView',
      title: this.isNew ? texts.menu_add : texts.menu_edit,
      testID: 'catalog-menu-detail',
    };
  }

  begin() {
    const menu = this.props.route.params?.catalogMenuSerialized?.deserialize() ?? new CatalogMenu();
    // Stored as an empty text, no hours are the whole day.
    return menu.copyWith({ dayStartHour: menu.dayStartHour || null, dayEndHour: menu.dayEndHour || null });
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  protected override problem({ scheduled, startedAt, endedAt, days, dayStartHour }: CatalogMenu) {
    if (!scheduled) return null;
    if (startedAt && endedAt && endedAt < startedAt) return texts.menu_period_wrong;
    // It would take the place of the catalog for good.
    const isAlways = dayStartHour === null && (!days || days === ALL_DAYS) && !startedAt && !endedAt;
    return isAlways ? texts.menu_when_missing : null;
  }

  private handleOnSchedule = (scheduled: boolean) => {
    const { dayStartHour, dayEndHour } = this.state.draft;
    this.change({ scheduled, ...(scheduled && { dayStartHour: dayStartHour ?? '', dayEndHour: dayEndHour ?? '' }) });
  };

  save({ userId, businessId }: Owner, draft: CatalogMenu) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    const menu = draft.copyWith({
      name: draft.name?.trim(),
      days: draft.days ?? 0,
      dayStartHour: draft.dayStartHour ?? '',
      dayEndHour: draft.dayEndHour ?? '',
      scheduled: draft.scheduled === true,
    });
    return this.isNew
      ? client.createCatalogMenu(userId, businessId, menu)
      : client.updateCatalogMenu(userId, businessId, menu.id, menu);
  }

  protected override remove({ userId, businessId }: Owner, { id }: CatalogMenu) {
    return ConnectionManager.getInstance(CatalogMenusApi).deleteCatalogMenu(userId, businessId, id);
  }
  protected override removeQuestion() {
    return texts.menu_delete_question;
  }

  protected override announce() {
    announceMenus();
  }

  protected override leave(menu: CatalogMenu, action: EventAction) {
    const { navigation } = this.props;
    if (action === EventAction.DELETE) navigate(navigation, Screens.CATALOG_MENU, {});
    else leaveFor(navigation, Screens.CATALOG_MENU_SUMMARY, { catalogMenuSerialized: menu.getSerialized() });
  }

  renderSchedule() {
    const { days, dayStartHour, dayEndHour } = this.state.draft;
    const { ref } = this.bindValue('dayStartHour');
    return (
      <>
        <Section fields>
          <ScheduleInputComponent
            ref={ref as never}
            title={texts.menu_hours}
            startHour={dayStartHour}
            endHour={dayEndHour}
            active={dayStartHour !== null}
            optional
            onChange={(start, end, active) =>
              this.change({ dayStartHour: active ? start : null, dayEndHour: active ? end : null })
            }
            testIDPrefix="catalog-menu-detail-hours"
          />
        </Section>
        <Section title={texts.menu_days}>
          {WEEK.map(day => (
            <SwitchRowComponent
              key={day}
              title={nameFromWeekdaysBitwise(day)[0]}
              active={!days || (days & day) > 0}
              onChange={() => this.change({ days: (days || ALL_DAYS) ^ day })}
              useChecks
              testID={`catalog-menu-detail-day-${day}`}
            />
          ))}
        </Section>
        <Section title={texts.menu_period} fields>
          <Pair>
            <DateField {...this.bindValue('startedAt')} placeholder={texts.menu_start} />
            <DateField {...this.bindValue('endedAt')} placeholder={texts.menu_end} />
          </Pair>
        </Section>
      </>
    );
  }

  fields() {
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.menu_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('scheduled')}
            onChange={this.handleOnSchedule}
            title={texts.menu_scheduled}
            subtitle={texts.menu_scheduled_text}
          />
        </Section>
        {this.state.draft.scheduled && this.renderSchedule()}
      </>
    );
  }
}

export default withAppearance(CatalogMenuDetailView);
