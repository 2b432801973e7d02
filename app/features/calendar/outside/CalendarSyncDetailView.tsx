/*
 * Shows a single outside calendar and creates, changes, reads anew or removes it through
 * DashboardsApi. begin turns the route's params into a draft, which the other methods read as
 * this.record; its direction and whether it is new decide which fields and actions appear. save
 * hands back what the server answered as a fresh draft, so a publish address that comes with it
 * can be shown and shared. Failures go to the inherited dialog, a successful sync to the toast.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import type { ServerError } from '@/foundation/logs/ServerError';
import { type Owner, session } from '@/foundation/session';
import { calendar as calendarTexts } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import { CalendarDirection, type ConnectedCalendar } from '@/models/calendar/externalCalendar';
import { Model } from '@/models/Model';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import ColorPickerComponent from '@/ui/controls/ColorPickerComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HintText from '@/ui/parts/HintText';
import Section from '@/ui/parts/Section';
import { httpsFeedUrl } from './httpsFeedUrl';
import { titleOfDirection } from './titleOfDirection';

const texts = textsOf(calendarTexts);

/** What somebody types of a calendar. */
class CalendarDraft extends Model {
  id: number | null = null;
  direction: CalendarDirection = CalendarDirection.INBOUND;
  name: string | null = null;
  color: string | null = '#2B5FC1';
  feedUrl: string | null = null;
  publishUrl: string | null = null;
  /**
   * Null stands for the whole business, as in the last option of the owner choice.
   */
  professionalUserId: number | null = null;
}

interface Params {
  calendar?: ConnectedCalendar;
  /** Of a new one. */
  direction?: CalendarDirection;
}

const api = () => ConnectionManager.getInstance(DashboardsApi);
const userId = () => session().getUser()?.id ?? null;
const ON_THIS_MACHINE = /^http:\/\/(localhost|127\.|[^/]*\.localhost|\[::1\])/;

/** One calendar: of another one its address, of a published one where others find it. */
class CalendarSyncDetailView extends RecordForm<CalendarDraft, ScreenProps<Params>> {
  private link = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  about() {
    return {
      name: 'CalendarSyncDetailView',
      title: titleOfDirection(this.record.direction),
      testID: 'calendar-sync-detail',
    };
  }

  /**
   * A calendar in the params wins over a direction. Without either the draft is inbound, and a new
   * one belongs to the signed-in user until the owner choice says otherwise.
   */
  begin() {
    const { calendar, direction = CalendarDirection.INBOUND } = this.props.route.params ?? {};
    return new CalendarDraft().deserialize(calendar ?? { direction, professionalUserId: userId() });
  }

  /**
   * A calendar of direction BOTH counts as not published here, so it has the feed address field
   * and, once it exists, the sync action.
   */
  private get isPublished() {
    return this.record.direction === CalendarDirection.OUTBOUND;
  }

  protected override problem({ feedUrl }: CalendarDraft) {
    const needsAddress = this.isNew && !this.isPublished;
    return needsAddress && !httpsFeedUrl(feedUrl ?? '') ? texts.calendar_sync_url_invalid : null;
  }

  /**
   * An update carries the name and color alone. Owner, direction and address are sent once, on
   * creation, which is why their inputs are locked or absent afterwards.
   */
  async save({ businessId }: Owner, { name, color, feedUrl, direction, professionalUserId }: CalendarDraft) {
    // The name goes out trimmed, with an empty string for null, and a cleared color falls back to
    // the default of the draft.
    const looks = { name: name?.trim() ?? '', color: color ?? '#2B5FC1' };
    const saved = this.isNew
      ? await api().createConnectedCalendar(userId(), {
          ...looks,
          ...{ businessId, professionalUserId, direction },
          ...(!this.isPublished && { feedUrl: httpsFeedUrl(feedUrl ?? '') }),
        })
      : await api().updateConnectedCalendar(userId(), this.record.id, looks);
    return new CalendarDraft().deserialize(saved);
  }
  protected override remove(_: Owner, { id }: CalendarDraft) {
    return api().deleteConnectedCalendar(userId(), id);
  }
  protected override removeQuestion() {
    return texts.calendar_sync_remove_confirm;
  }

  /**
   * A missing answer takes precedence over both other titles. The cast checks nothing at run time:
   * a failure with another reference, or with none, gets the general title.
   */
  protected override presentFailure(failure: unknown) {
    const isKnown = (failure as ServerError).reference === 'calendar/exists';
    const title = isKnown ? texts.calendar_sync_duplicate : texts.calendar_sync_error;
    this.dialogComponent.current?.present({ title: hasNoAnswer(failure) ? connectionErrorTitle(failure) : title });
  }

  /**
   * A request that succeeds can still report a failed reading in lastError, so the answer is
   * looked at before the toast says that all went well. As an arrow function it keeps its this
   * when the menu passes it on as onPress.
   */
  private synchronise = () =>
    this.act(
      'CalendarSyncDetailView/syncCalendar',
      () => api().syncConnectedCalendar(userId(), this.record.id),
      ({ lastError }) =>
        lastError
          ? this.dialogComponent.current?.present({ title: texts.calendar_sync_error })
          : this.toastComponent.current?.present(texts.calendar_sync_synced, 'positive'),
    );

  protected override menu(): Action[] {
    const { publishUrl: link, name } = this.record;
    // The assertion on link holds because this action is listed only where link is set.
    const share = () => this.link.current?.present({ title: name ?? '', link: link! });
    // Reading anew needs a calendar that the server already has, since the call goes by its id.
    // One of direction BOTH that has a publish address gets the share and the sync action
    // together.
    const isRead = !this.isNew && !this.isPublished;
    return [
      ...(link ? [{ title: texts.calendar_sync_share, icon: 'share-variant', onPress: share }] : []),
      ...(isRead ? [{ title: texts.calendar_sync_sync, icon: 'sync', onPress: this.synchronise }] : []),
      ...super.menu(),
    ];
  }

  /**
   * The two inputs do not exclude each other: the first depends on the direction, the second on
   * whether there is a publish address. That one is not bound to the draft, as it can only be
   * read.
   */
  private renderAddress() {
    const { publishUrl } = this.record;
    return (
      <>
        {!this.isPublished && (
          <TextInputComponent
            {...this.bind('feedUrl')}
            placeholder={texts.calendar_sync_url}
            editable={this.isNew}
            keyboardType="url"
            autoCapitalize="none"
            autoCorrect={false}
            required
          />
        )}
        {publishUrl && (
          <TextInputComponent
            value={publishUrl}
            placeholder={texts.calendar_sync_publish}
            editable={false}
            testID="calendar-sync-detail-publishUrl"
          />
        )}
      </>
    );
  }

  fields() {
    // With a team of one there is no owner to choose, and the draft keeps the id that begin gave
    // it.
    const team = ApplicationManager.getInstance().getProfessionalUsers();
    const { publishUrl } = this.record;
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.calendar_sync_name} required />
          {this.renderAddress()}
          {this.isNew && team.length > 1 && (
            <ChoiceField
              {...this.bindValue('professionalUserId')}
              placeholder={texts.calendar_sync_owner}
              options={[
                ...team.map(user => ({ value: user.id, title: user.getFullName() })),
                { value: null, title: texts.calendar_sync_scope_business },
              ]}
            />
          )}
          <HintText text={this.isPublished ? texts.calendar_sync_publish_text : texts.calendar_sync_inbound_text} />
          {publishUrl && ON_THIS_MACHINE.test(publishUrl) && <HintText text={texts.calendar_sync_publish_here} />}
        </Section>
        <Section title={texts.calendar_sync_color} fields>
          <ColorPickerComponent
            {...this.bindChoice('color')}
            placeholder={texts.calendar_sync_color}
            problem={texts.word_wrong_value}
          />
        </Section>
        <ShareLinkQRComponent ref={this.link} testIDPrefix="calendar-sync-detail-link" />
      </>
    );
  }
}

export default withAppearance(CalendarSyncDetailView);
