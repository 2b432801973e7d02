/*
 * Creates, edits or deletes a menu together with the times at which it holds, by filling in the
 * steps of a record form. The menu from the route, or an empty one, becomes the draft; the fields
 * change it, problem judges its schedule, and save converts it and sends it to the server. The
 * validity helpers work as a pair: openHours on the way into the draft, storedValidity on the way
 * out.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import { validity } from '@/foundation/texts/validity';
import { CatalogMenu, type CatalogMenuSerialized } from '@/models/catalog/CatalogMenu';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import ValidityFields, { ALL_DAYS, endsBeforeItStarts, openHours, storedValidity } from '@/ui/controls/ValidityFields';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceMenus } from '../catalog/catalogChanges';

const texts = textsOf(menuTexts, validity);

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
    // Unlike a category, a new menu needs nothing from the route: without params an empty one is
    // begun.
    const menu = this.props.route.params?.catalogMenuSerialized?.deserialize() ?? new CatalogMenu();
    // The fields work on the hours as openHours gives them, not as the menu brought them. A change
    // to this form of the draft concerns storedValidity in save as well.
    return menu.copyWith(openHours(menu));
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  /**
   * Gives the text of what is wrong with the schedule, or null. The period is checked first, so of
   * two faults that one is told.
   */
  protected override problem({ scheduled, startedAt, endedAt, days, dayStartHour }: CatalogMenu) {
    // Dates or days left over from an earlier schedule raise no complaint while it is switched
    // off.
    if (!scheduled) return null;
    if (endsBeforeItStarts({ startedAt, endedAt })) return texts.validity_period_wrong;
    // It would take the place of the catalog for good.
    const isAlways = dayStartHour === null && (!days || days === ALL_DAYS) && !startedAt && !endedAt;
    // At least one limit is needed. No hour, all days and no dates gives the complaint; the same
    // with a start date passes. An hour of 0 is a limit too, since it is compared with null and
    // not merely tested for being empty.
    return isAlways ? texts.menu_when_missing : null;
  }

  save({ userId, businessId }: Owner, draft: CatalogMenu) {
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    // The name is trimmed and the validity converted for sending only; the fields go on working
    // with the draft's own form.
    const menu = draft.copyWith({
      name: draft.name?.trim(),
      ...storedValidity(draft),
    });
    // The whole menu is sent either way. An update names its id besides, which a new one does not
    // have yet.
    return this.isNew
      ? client.createCatalogMenu(userId, businessId, menu)
      : client.updateCatalogMenu(userId, businessId, menu.id, menu);
  }

  protected override remove({ userId, businessId }: Owner, { id }: CatalogMenu) {
    return ConnectionManager.getInstance(CatalogMenusApi).deleteCatalogMenu(userId, businessId, id);
  }
  /**
   * Deleting a menu is asked about in words of its own.
   */
  protected override removeQuestion() {
    return texts.menu_delete_question;
  }

  protected override announce() {
    announceMenus();
  }

  protected override leave(menu: CatalogMenu, action: EventAction) {
    const { navigation } = this.props;
    // The summary needs a menu to show, so after deletion the way leads to the list of menus,
    // which gets no params. After saving, the summary receives the menu handed in and not the
    // older one from the route.
    if (action === EventAction.DELETE) navigate(navigation, Screens.CATALOG_MENU, {});
    else leaveFor(navigation, Screens.CATALOG_MENU_SUMMARY, { catalogMenuSerialized: menu.getSerialized() });
  }

  /**
   * The validity fields are there only while the draft is scheduled. Hour, start and end are bound
   * one by one; the days have no binding here, so a change to them has to come through onChange.
   */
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
            title={texts.validity_scheduled}
            subtitle={texts.menu_scheduled_text}
          />
        </Section>
        {this.state.draft.scheduled && (
          <ValidityFields
            validity={this.state.draft}
            hours={this.bindValue('dayStartHour')}
            start={this.bindValue('startedAt')}
            end={this.bindValue('endedAt')}
            onChange={changes => this.change(changes)}
            testID="catalog-menu-detail"
          />
        )}
      </>
    );
  }
}

export default withAppearance(CatalogMenuDetailView);
