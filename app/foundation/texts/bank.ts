/*
 * Holds the words for entering the bank account that receives card sales. They cover the country
 * and the bank, the numbers that different countries use to name an account, and the complaints
 * about a number that cannot be right. IBAN, routing number, and transit with institution number
 * are separate ways to say where an account is, so each has its own label and its own complaint.
 */
import type { Texts } from './Texts';

/**
 * `%last4%` must be spelled the same in all four languages, because `fillText` leaves a name it
 * does not know standing in the text. The digits should come as a string: '0042' reads "ends in
 * 0042", while the number 42 would lose its zeros. The complaints name fixed lengths, nine digits
 * for routing, five for transit and three for institution, so a check that shows them has to agree
 * with these.
 */
export const bank = {
  bank_account_details: { es: 'Cuenta bancaria', en: 'Bank account', zh: '银行账户', ca: 'Compte bancari' },
  bank_account_words: { es: 'IBAN pagos cobro', en: 'IBAN payout', zh: 'IBAN 收款', ca: 'IBAN pagaments cobrament' },
  bank_account_known: {
    es: 'Ahora te pagamos en la cuenta que acaba en %last4%.',
    en: 'You are paid into the account that ends in %last4% now.',
    zh: '目前款项汇入尾号为 %last4% 的账户。',
    ca: 'Ara et paguem al compte que acaba en %last4%.',
  },
  bank_account_purpose: {
    es: 'Aquí te llega lo que cobras con tarjeta.',
    en: 'This is where your card sales are paid out.',
    zh: '刷卡收款将汇入此账户。',
    ca: 'Aquí t’arriba el que cobres amb targeta.',
  },
  bank_country: { es: 'País de la cuenta', en: 'Country of the account', zh: '账户所在国家', ca: 'País del compte' },
  bank_select: { es: 'Banco', en: 'Bank', zh: '银行', ca: 'Banc' },
  bank_none: { es: 'No hay ningún banco', en: 'There is no bank', zh: '暂无银行', ca: 'No hi ha cap banc' },
  bank_account: { es: 'Número de cuenta', en: 'Account number', zh: '账号', ca: 'Número de compte' },
  bank_iban: { es: 'IBAN', en: 'IBAN', zh: 'IBAN', ca: 'IBAN' },
  bank_routing: { es: 'Número de ruta', en: 'Routing number', zh: '路由号码', ca: 'Número de ruta' },
  bank_transit: { es: 'Número de tránsito', en: 'Transit number', zh: '分行号码', ca: 'Número de trànsit' },
  bank_institution: {
    es: 'Número de institución',
    en: 'Institution number',
    zh: '机构号码',
    ca: "Número d'institució",
  },
  bank_wrong_iban: {
    es: 'Este IBAN no existe: revisa cada cifra',
    en: 'There is no such IBAN: check each digit',
    zh: '该 IBAN 不存在，请逐位核对',
    ca: 'Aquest IBAN no existeix: revisa cada xifra',
  },
  bank_wrong_account: {
    es: 'Faltan o sobran cifras',
    en: 'Some digits are missing or too many',
    zh: '位数不正确',
    ca: 'Hi falten o hi sobren xifres',
  },
  bank_wrong_routing: {
    es: 'No existe: son las nueve cifras de abajo del cheque',
    en: 'There is none: it is the nine digits at the foot of a check',
    zh: '号码不存在：请填写支票底部的九位数字',
    ca: 'No existeix: són les nou xifres de sota del xec',
  },
  bank_wrong_transit: { es: 'Cinco cifras', en: 'Five digits', zh: '五位数字', ca: 'Cinc xifres' },
  bank_wrong_institution: { es: 'Tres cifras', en: 'Three digits', zh: '三位数字', ca: 'Tres xifres' },
  bank_account_invalid: {
    es: 'El banco no conoce esta cuenta. Revisa los números.',
    en: 'The bank does not know this account. Check the numbers.',
    zh: '银行查无此账户，请核对号码。',
    ca: 'El banc no coneix aquest compte. Revisa els números.',
  },
} satisfies Texts;
