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
    return this.props.route.params?.catalogMenuSerialized?.deserialize() ?? new CatalogMenu();
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  protected override problem({ scheduled, startedAt, endedAt }: CatalogMenu) {
    return scheduled && startedAt && endedAt && endedAt < startedAt ? texts.menu_period_wrong : null;
  }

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
    return (
      <>
        <Section title={texts.menu_hours} fields>
          <ScheduleInputComponent
            startHour={dayStartHour}
            endHour={dayEndHour}
            onChange={(start, end) => this.change({ dayStartHour: start, dayEndHour: end })}
            testIDPrefix="catalog-menu-detail-hours"
          />
        </Section>
        <Section title={texts.menu_days}>
          {WEEK.map(day => (
            <SwitchRowComponent
              key={day}
              title={nameFromWeekdaysBitwise(day)[0]}
              active={!days || (days & day) > 0}
              onChange={() => this.change({ days: (days || daysBitwiseIndexesFromWeek([0, 1, 2, 3, 4, 5, 6])) ^ day })}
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
