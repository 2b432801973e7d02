/*
 * Edits when something holds: hours of the day, days of the week and a period of dates. The
 * component keeps no state; it draws the draft it is given and reports changed hours and days
 * through onChange, while the two date fields bring their own bindings. The helpers beside it
 * translate between the draft, where missing hours are null, and the stored form, where they are
 * empty texts and missing days are 0.
 */
import type { ComponentProps } from 'react';
import { daysBitwiseIndexesFromWeek, titleOfWeekday } from '@/foundation/format/weekdays';
import { textsOf } from '@/foundation/texts/Localization';
import { validity as validityTexts } from '@/foundation/texts/validity';
import SwitchRowComponent from '../lists/SwitchRowComponent';
import Pair from '../parts/Pair';
import Section from '../parts/Section';
import DateField from './DateField';
import ScheduleInputComponent from './ScheduleInputComponent';

const texts = textsOf(validityTexts);

/** The hours are null while they are switched off, and may be empty while somebody types them. */
interface Draft {
  scheduled?: boolean | null;
  startedAt: Date | null;
  endedAt: Date | null;
  /**
   * A bit mask with one bit for each weekday. Null and 0 both stand for every day.
   */
  days: number | null;
  dayStartHour: string | null;
  dayEndHour: string | null;
}

interface ValidityFieldsProps {
  validity: Draft;
  /** As the form binds them. */
  hours: object;
  start: ComponentProps<typeof DateField>;
  end: ComponentProps<typeof DateField>;
  onChange: (changes: Partial<Pick<Draft, 'days' | 'dayStartHour' | 'dayEndHour'>>) => void;
  testID: string;
}

/** From Monday on. */
const WEEK = Array.from({ length: 7 }, (_, index) => daysBitwiseIndexesFromWeek([index]));

/**
 * The full mask, written out so that a single day can be taken from it.
 */
export const ALL_DAYS = daysBitwiseIndexesFromWeek([0, 1, 2, 3, 4, 5, 6]);

/** Stored as an empty text, no hours are the whole day. */
export const openHours = ({ dayStartHour, dayEndHour }: Pick<Draft, 'dayStartHour' | 'dayEndHour'>) => ({
  dayStartHour: dayStartHour || null,
  dayEndHour: dayEndHour || null,
});

/**
 * The way back from openHours: null hours become empty texts and null days become 0. An unset
 * `scheduled` is stored as false.
 */
export const storedValidity = ({ scheduled, days, dayStartHour, dayEndHour }: Draft) => ({
  scheduled: scheduled === true,
  days: days ?? 0,
  dayStartHour: dayStartHour ?? '',
  dayEndHour: dayEndHour ?? '',
});

/**
 * A missing date sets no limit, so the answer is then false. Two equal moments are accepted as
 * well, since the end has to be strictly earlier.
 */
export const endsBeforeItStarts = ({ startedAt, endedAt }: Pick<Draft, 'startedAt' | 'endedAt'>) =>
  !!startedAt && !!endedAt && endedAt < startedAt;

/** The hours, days and dates within which something holds. */
export default function ValidityFields({ validity, hours, start, end, onChange, testID }: ValidityFieldsProps) {
  const { days, dayStartHour, dayEndHour } = validity;
  // Of the form's binding just the ref is used, by which the form reaches the hours field; values
  // and changes go through `validity` and onChange.
  const { ref } = hours as { ref: never };
  // Pressing a day flips its bit. With no days stored the flip starts from ALL_DAYS, so the first
  // press takes one day away and leaves the other six. Once the last bit is gone the mask is 0,
  // and all seven show as active again.
  return (
    <>
      <Section fields>
        <ScheduleInputComponent
          ref={ref}
          title={texts.validity_hours}
          startHour={dayStartHour}
          endHour={dayEndHour}
          active={dayStartHour !== null}
          optional
          onChange={(from, to, active) =>
            onChange({ dayStartHour: active ? from : null, dayEndHour: active ? to : null })
          }
          testIDPrefix={`${testID}-hours`}
        />
      </Section>
      <Section title={texts.validity_days}>
        {WEEK.map(day => (
          <SwitchRowComponent
            key={day}
            title={titleOfWeekday(day)}
            active={!days || (days & day) > 0}
            onChange={() => onChange({ days: (days || ALL_DAYS) ^ day })}
            useChecks
            testID={`${testID}-day-${day}`}
          />
        ))}
      </Section>
      <Section title={texts.validity_period} fields>
        <Pair>
          <DateField {...start} placeholder={texts.validity_start} />
          <DateField {...end} placeholder={texts.validity_end} />
        </Pair>
      </Section>
    </>
  );
}
