/*
 * Edits one special offer of a plan: its name, a rate or an amount off, the number of following
 * periods and, if it is scheduled, its dates, hours and weekdays. The form starts from the offer
 * handed over or from a blank one, and the fields write to the draft from there on. The schedule
 * is drawn only while its switch is on, and only then are its dates checked.
 */
import { daysBitwiseIndexesFromWeek, titleOfWeekday } from '@/foundation/format/weekdays';
import { textsOf } from '@/foundation/texts/Localization';
import { plan } from '@/foundation/texts/plan';
import { SubscriptionSpecial, type SubscriptionSpecialSerialized } from '@/models/subscriptions/Subscription';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { PartForm, type PartParams } from './PartForm';

const texts = textsOf(plan);

/** From Monday on. */
const WEEK = Array.from({ length: 7 }, (_, index) => daysBitwiseIndexesFromWeek([index]));
/**
 * Where a press on a weekday starts from when no days are stored.
 */
const ALL = daysBitwiseIndexesFromWeek([0, 1, 2, 3, 4, 5, 6]);

interface Params extends PartParams<SubscriptionSpecial> {
  /** None for a new one. */
  subscriptionSpecialSerialized?: SubscriptionSpecialSerialized;
}

/** An offer for those who join: what it takes off the price, when, and for how long. */
class SubscriptionSpecialDetailView extends PartForm<SubscriptionSpecial, Params> {
  about() {
    return {
      name: 'SubscriptionSpecialDetailView',
      title: texts.plan_special,
      testID: 'subscription-special-detail',
      save: texts.word_done,
    };
  }

  begin() {
    return this.props.route.params?.subscriptionSpecialSerialized?.deserialize() ?? new SubscriptionSpecial();
  }

  protected override problem({ scheduled, startedAt, endedAt }: SubscriptionSpecial) {
    // Only a schedule with both ends can be wrong. One open end passes, and so does the same
    // moment for both; with the switch off, dates left in the draft are not looked at.
    return scheduled && startedAt && endedAt && endedAt < startedAt ? texts.plan_dates_wrong : null;
  }

  renderSchedule() {
    // The days are one number with a bit for each weekday. Null or 0 reads as every day, so all
    // seven are ticked. The first press then starts from ALL and takes that one bit out with ^,
    // which leaves six; pressing it again puts the bit back.
    const { days, dayStartHour, dayEndHour } = this.state.draft;
    // Tested against null, so that a start of 0 still counts as set. Switching the hours off
    // writes null to both ends together.
    const hasHours = dayStartHour !== null;
    const { ref } = this.bindValue('dayStartHour');
    return (
      <>
        <Section title={texts.plan_dates} fields>
          <Pair>
            <DateField {...this.bindValue('startedAt')} placeholder={texts.word_from} />
            <DateField {...this.bindValue('endedAt')} placeholder={texts.word_to} />
          </Pair>
          <ScheduleInputComponent
            ref={ref as never}
            title={texts.plan_hours}
            startHour={dayStartHour}
            endHour={dayEndHour}
            active={hasHours}
            optional
            onChange={(start, end, active) =>
              this.change({ dayStartHour: active ? start : null, dayEndHour: active ? end : null })
            }
            testIDPrefix="subscription-special-detail-hours"
          />
        </Section>
        <Section title={texts.plan_days}>
          {WEEK.map(day => (
            <SwitchRowComponent
              key={day}
              title={titleOfWeekday(day)}
              active={!days || (days & day) > 0}
              onChange={() => this.change({ days: (days || ALL) ^ day })}
              useChecks
              testID={`subscription-special-detail-day-${day}`}
            />
          ))}
        </Section>
      </>
    );
  }

  fields() {
    const { rate, value, scheduled } = this.state.draft;
    // One of the two is enough: a rate of 10 makes this false for both fields. With neither, or
    // with 0 in both, each field gets the text that something is missing.
    const required = !rate && !value && texts.plan_off_missing;
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.plan_name} required autoFocus={this.isNew} />
          <Pair>
            <AmountField {...this.bindValue('rate')} kind="rate" placeholder={texts.plan_off} required={required} />
            <AmountField {...this.bindValue('value')} placeholder={texts.plan_amount_off} required={required} />
          </Pair>
          <AmountField
            {...this.bindValue('followingPeriods')}
            kind="count"
            placeholder={texts.plan_special_following}
          />
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('scheduled')}
            title={texts.plan_special_scheduled}
            subtitle={texts.plan_special_scheduled_text}
          />
        </Section>
        {scheduled && this.renderSchedule()}
      </>
    );
  }
}

export default withAppearance(SubscriptionSpecialDetailView);
