/*
 * Lists the appointment settings as titled sections of switches. SettingsPage gets the rows from
 * sections and goes through read and write for their values. Two of the options are flags in the
 * entityMeta of the business or user and are handled here; the others are passed on to
 * SettingsPage, except that the first day of the week is read from ApplicationManager.
 */
import type { Owner } from '@/foundation/session';
import { appointment } from '@/foundation/texts/appointment';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(appointment);
const application = () => ApplicationManager.getInstance();

/** What is asked of whoever books: kept with the account, not among its options. */
const FLAGS = {
  REQUIRE_PHONE_NUMBER: 'requirePhoneNumber',
  REQUIRE_PHONE_VALIDATION: 'requirePhoneValidation',
} as const;
type Flag = keyof typeof FLAGS;
type Option =
  | Flag
  | 'APPOINTMENT_DELAY'
  | 'APPOINTMENT_HIDE'
  | 'INITIAL_MONDAY'
  | 'APPOINTMENT_CLOSE_ORDER'
  | 'SHOW_SERVICE_SURVEY'
  | 'APPOINTMENT_EXTERNAL_AUTO_APPROVE'
  | 'EXTERNAL_CALENDAR_BLOCKS_SCHEDULE';

/**
 * Looks among the keys of FLAGS, not its values, and narrows the type so that FLAGS[option] can be
 * used without a cast.
 */
const isFlag = (option: Option): option is Flag => option in FLAGS;

/** How the appointments of a business, or of whoever works alone, are shown, asked for and finished. */
class AppointmentSettingsView extends SettingsPage<Option> {
  about() {
    return { name: 'AppointmentSettingsView', title: texts.appointment_settings, testID: 'appointment-settings' };
  }

  protected override read(option: Option) {
    // Has to come before the flag check: this option is no flag, so super.read would answer for
    // it.
    if (option === 'INITIAL_MONDAY') return application().isInitialMonday();
    if (!isFlag(option)) return super.read(option);
    // The business comes first, and the user counts where there is none. With neither, the empty
    // object makes the flag read as off.
    const { entityMeta } = application().getBusiness() ?? application().getUser() ?? {};
    // A flag that was never stored, or holds something other than true, shows as off.
    return entityMeta?.[FLAGS[option]] === true;
  }

  protected override write(owner: Owner, option: Option, active: boolean) {
    if (!isFlag(option)) return super.write(owner, option, active);
    // The computed key sends just the flag that was switched: turning on REQUIRE_PHONE_NUMBER
    // sends { requirePhoneNumber: true }.
    return application().updateEntityMetaFlags(owner.userId, owner.businessId, { [FLAGS[option]]: active });
  }

  /**
   * The as const on each option keeps its literal type; as a plain string it would not fit Option.
   */
  sections() {
    return [
      {
        title: texts.appointment_calendar,
        rows: [
          { option: 'INITIAL_MONDAY' as const, title: texts.appointment_initial_monday },
          {
            option: 'APPOINTMENT_DELAY' as const,
            title: texts.appointment_delay,
            subtitle: texts.appointment_delay_text,
          },
          {
            option: 'APPOINTMENT_HIDE' as const,
            title: texts.appointment_hide,
            subtitle: texts.appointment_hide_text,
          },
        ],
      },
      {
        title: texts.appointment_end,
        rows: [
          { option: 'APPOINTMENT_CLOSE_ORDER' as const, title: texts.appointment_close_order },
          { option: 'SHOW_SERVICE_SURVEY' as const, title: texts.appointment_survey },
        ],
      },
      {
        title: texts.appointment_customers,
        rows: [
          { option: 'REQUIRE_PHONE_NUMBER' as const, title: texts.appointment_phone },
          { option: 'REQUIRE_PHONE_VALIDATION' as const, title: texts.appointment_phone_check },
        ],
      },
      {
        title: texts.appointment_outside,
        rows: [
          { option: 'APPOINTMENT_EXTERNAL_AUTO_APPROVE' as const, title: texts.appointment_auto_approve },
          {
            option: 'EXTERNAL_CALENDAR_BLOCKS_SCHEDULE' as const,
            title: texts.appointment_blocks,
            subtitle: texts.appointment_blocks_text,
          },
        ],
      },
    ];
  }
}

export default withAppearance(AppointmentSettingsView);
