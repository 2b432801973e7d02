/*
 * Lists some appointments in a sheet under the day of the first one. Whoever presents it hands
 * over the services; look measures the sheet from them and content draws them, both from the same
 * rows. Pressing a row closes the sheet and passes the service to onPress.
 */
import { Text } from 'react-native';
import ServiceSimpleComponent from '@/features/appointments/ServiceSimpleComponent';
import { formatOrderDate } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { Service } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { heightOfRow } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

/**
 * Used by the style of the title and by the height sum in look, which have to agree.
 */
const TITLE = 48;

const styles = (colors: Palette) => ({
  title: {
    height: TITLE,
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  list: { flex: 1 },
});

/**
 * Reads the first appointment alone, so the list should hold those of one day.
 */
const dayOf = ([first]: readonly Service[]) => formatOrderDate(inShop(first?.getProjectedStartDate()));

/** The appointments that share a card, or a day whose cell is too small for them. */
class AppointmentsSheet extends SheetComponent<{ onPress: (service: Service) => void }, readonly Service[]> {
  private rows(services: readonly Service[]) {
    return services.map(
      service =>
        new ServiceSimpleComponent({
          service,
          showProfessional: true,
          // The sheet is dismissed first, so that it does not lie over whatever onPress opens.
          onPress: chosen => {
            this.dismiss();
            this.props.onPress(chosen);
          },
          testID: 'calendar-view-sheet-service',
        }),
    );
  }

  protected override look(services: readonly Service[]) {
    // Starts with 100 for the title and the space around it. Three rows of 80 would make 340 and
    // the sheet as high as that; above 560 it takes three quarters of the screen and the list
    // scrolls.
    const height = this.rows(services).reduce((sum, row) => sum + heightOfRow(row), 28 + TITLE + 24);
    return {
      snapPoints: [height > 560 ? ('75%' as const) : height],
      label: dayOf(services),
      testID: 'calendar-view-sheet',
    };
  }

  protected override content(services: readonly Service[]) {
    return (
      <>
        <Text style={this.styles.title} numberOfLines={1} accessibilityRole="header">
          {capitalize(dayOf(services))}
        </Text>
        <RowList rows={this.rows(services)} style={this.styles.list} />
      </>
    );
  }
}

export default withAppearance(AppointmentsSheet, styles);
