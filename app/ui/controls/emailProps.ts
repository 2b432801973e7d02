import { validateEmail } from '@/foundation/format/names';
import { email } from '@/foundation/texts/email';
import { textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(email);

const onValidate = (text: string) => ({
  value: !validateEmail(text.trim()),
  text: texts.email_verification_invalid_text,
});

/** What makes a text field one for an e-mail address. */
export const emailProps = () =>
  ({ placeholder: texts.email_address, keyboardType: 'email-address', autoCapitalize: 'none', onValidate }) as const;
