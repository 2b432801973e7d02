/*
 * Turns stored codes into localized wording. Account types go through a fixed switch, while paper
 * sizes build their text key from the enum member's name.
 */
import { printer } from '@/foundation/texts/printers/printer';
import { ProfessionalType } from '@/models/accounts/User';
import { PrinterSize } from '@/models/devices/Printer';
import { textsOf } from '../texts/Localization';
import { user } from '../texts/user';

const texts = textsOf(printer, user);

export const getPrettyType = (type: string | null | undefined) => {
  switch (type) {
    case ProfessionalType.BUSINESS_MEMBER:
      return texts.user_business_member;
    case ProfessionalType.TEAM_MEMBER:
      return texts.user_team_member;
    case ProfessionalType.INDEPENDENT:
      return texts.user_independent;
    default:
      // Null, undefined and unlisted values end here too, so a new professional type reads as a
      // customer until it gets its own case.
      return texts.user_customer;
  }
};

/** The key is the member's name: SIZE_58MM_EXTENDED has `printer_paper_58mm_extended`. */
export const getPrettyPaperSize = (size: number | null | undefined) =>
  texts.getString(`printer_paper_${PrinterSize[size ?? 0]?.slice('SIZE_'.length).toLowerCase()}`) ?? null;
