import { createRef } from 'react';
import { View } from 'react-native';
import { ExpensePaymentStatus, InvoiceStatus, QuotationStatus } from '@/models/documents/values';
import { EventReservationStatus } from '@/models/events/TandrelEventReservation';
import { isLiteFocus } from '@/ui/base/LitePalette';
import CalendarComponent from '@/ui/controls/CalendarComponent';
import FilterDateSelectorComponent from '@/ui/lists/FilterDateSelectorComponent';
import GridComponent from '@/ui/lists/GridComponent';
import StatusHorizontalScrollComponent from '@/ui/lists/StatusHorizontalScrollComponent';
import { Kept } from '../Kept';
import Specimen from '../Specimen';

const calendar = createRef<InstanceType<typeof CalendarComponent>>();
const seasons = ['Spring', 'Summer', 'Autumn', 'Winter'].map(label => ({ label, value: label }));
const statuses = {
  invoice: [null, ...Object.values(InvoiceStatus)],
  quotation: [null, ...Object.values(QuotationStatus)],
  expense: [null, ...Object.values(ExpensePaymentStatus)],
  reservation: [null, ...Object.values(EventReservationStatus)],
};
const half = { flex: 1 } as const;

/** What lists are filtered by. */
export const filters = () => {
  const lite = isLiteFocus();
  const today = new Date();
  const january = new Date(2020, 0, 1);
  return (
    <>
      <CalendarComponent ref={calendar} testIDPrefix="gallery-calendar" />
      <Specimen name="FilterDateSelectorComponent, which opens the CalendarComponent">
        <Kept initial={{ from: new Date(2024, 1, 29), to: today }}>
          {(range, keep) => (
            <View style={{ flexDirection: 'row' }}>
              <FilterDateSelectorComponent
                title="From"
                date={range.from}
                onPress={() =>
                  calendar.current?.present({
                    title: 'From',
                    date: range.from,
                    minDate: january,
                    maxDate: range.to,
                    onSelectDate: from => keep({ ...range, from }),
                  })
                }
                style={half}
                lite={lite}
                testID="gallery-from"
              />
              <FilterDateSelectorComponent
                title="To"
                date={range.to}
                onPress={() =>
                  calendar.current?.present({
                    title: 'To',
                    date: range.to,
                    minDate: range.from,
                    maxDate: new Date(today.getFullYear() + 5, 11, 31),
                    onSelectDate: to => keep({ ...range, to }),
                  })
                }
                style={half}
                lite={lite}
                testID="gallery-to"
              />
            </View>
          )}
        </Kept>
      </Specimen>
      <Specimen name="StatusHorizontalScrollComponent of each mode" wide>
        {(['invoice', 'quotation', 'expense', 'reservation'] as const).map(statusMode => (
          <Kept
            key={statusMode}
            initial={statusMode === 'quotation' ? QuotationStatus.CANCELED : (null as string | null)}
          >
            {(status, keep) => (
              <StatusHorizontalScrollComponent
                statusMode={statusMode}
                statuses={statuses[statusMode]}
                selectedStatus={status}
                onPress={keep}
                testID={`gallery-${statusMode}`}
              />
            )}
          </Kept>
        ))}
      </Specimen>
      <Specimen name="GridComponent">
        <Kept initial="Summer">
          {(season, keep) => (
            <View style={{ height: 120 }}>
              <GridComponent
                data={seasons}
                size={110}
                height={60}
                selected={season}
                onPressItem={({ value }) => keep(value)}
              />
            </View>
          )}
        </Kept>
      </Specimen>
    </>
  );
};
