import { createRef } from 'react';
import { View } from 'react-native';
import { Country } from '@/models/places/Country';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { Timezone } from '@/models/places/Timezone';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import FilterDateTimeSelectorComponent from '@/ui/controls/FilterDateTimeSelectorComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import ScheduleInputComponent from '@/ui/controls/ScheduleInputComponent';
import SelectorTimezoneComponent from '@/ui/controls/SelectorTimezoneComponent';
import { Kept } from '../Kept';
import Specimen from '../Specimen';

// The gallery has no server to ask for these.
const phoneCodes = { es: '34', us: '1', do: '1', ca: '1', gb: '44', fr: '33', cn: '86', it: '39', br: '55', mx: '52' };
const countries = Object.entries(phoneCodes).map(([isoCode2, phoneCode], at) =>
  new Country().deserialize({ id: at + 1, isoCode2, phoneCode }),
);
const zones = Intl.supportedValuesOf('timeZone').map((code, at) => new Timezone().deserialize({ id: at + 1, code }));
Object.assign(ApplicationManager.getInstance(), {
  getCountries: async () => [...countries],
  getTimezones: async () => zones,
});

const calendar = createRef<InstanceType<typeof CalendarComponent>>();
const phoneOf = (isoCode2: string, digits: string) =>
  new PhoneNumber().deserialize({ digits, country: countries.find(country => country.isoCode2 === isoCode2) });

/** Fields for what has a form of its own: phone numbers, hours, zones. */
export const entries = () => (
  <>
    <CalendarComponent ref={calendar} testIDPrefix="gallery-entries-calendar" />
    <Specimen name="PhoneNumberComponent, empty and filled">
      <View style={{ gap: 20 }}>
        <Kept initial={null as PhoneNumber | null}>
          {(value, keep) => (
            <PhoneNumberComponent phoneNumber={value} onChange={keep} required testID="gallery-phone" />
          )}
        </Kept>
        <Kept initial={phoneOf('es', '612345678')}>
          {(value, keep) => <PhoneNumberComponent phoneNumber={value} onChange={keep} testID="gallery-phone-es" />}
        </Kept>
      </View>
    </Specimen>
    <Specimen name="ScheduleInputComponent of a weekday, and of a day that is always worked">
      {[true, false].map(optional => (
        <Kept key={String(optional)} initial={{ startHour: '09:00', endHour: '17:30', active: true }}>
          {(hours, keep) => (
            <ScheduleInputComponent
              {...hours}
              title={optional ? 'Monday' : 'Special opening'}
              optional={optional}
              onChange={(startHour, endHour, active) => keep({ startHour, endHour, active })}
              onPressCopy={optional ? () => {} : undefined}
              testIDPrefix={`gallery-hours-${optional ? 'weekday' : 'always'}`}
            />
          )}
        </Kept>
      ))}
    </Specimen>
    <Specimen name="FilterDateTimeSelectorComponent">
      <Kept initial={{ date: new Date(2027, 0, 15), hour: '08:00' }}>
        {(value, keep) => (
          <FilterDateTimeSelectorComponent
            label="From"
            {...value}
            onPressDate={() =>
              calendar.current?.present({
                date: value.date,
                minDate: new Date(2020, 0, 1),
                maxDate: new Date(2030, 0, 1),
                onSelectDate: date => keep({ ...value, date }),
              })
            }
            onChange={hour => keep({ ...value, hour })}
            testIDPrefix="gallery-moment"
          />
        )}
      </Kept>
    </Specimen>
    <Specimen name="SelectorTimezoneComponent">
      <Kept initial={null as Timezone | null}>
        {(value, keep) => (
          <SelectorTimezoneComponent timezone={value} onChange={keep} required testID="gallery-timezone" />
        )}
      </Kept>
    </Specimen>
  </>
);
