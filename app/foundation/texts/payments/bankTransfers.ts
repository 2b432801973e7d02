import type { Texts } from '@/foundation/texts/Texts';

/** The accounts to which customers transfer money. */
export const bankTransfers = {
  bank_transfer_information_title: {
    es: 'Cuentas para transferencias',
    en: 'Accounts for transfers',
    zh: '转账收款账户',
    ca: 'Comptes per a transferències',
  },
  bank_transfer_information_subtitle: {
    es: 'A dónde transfieren tus clientes',
    en: 'Where your customers transfer to',
    zh: '顾客转账时使用的账户',
    ca: 'On transfereixen els teus clients',
  },
  bank_transfer_information_all: {
    es: 'Todas las cuentas',
    en: 'All accounts',
    zh: '全部账户',
    ca: 'Tots els comptes',
  },
  bank_transfer_information_empty_title: {
    es: 'Aún no hay cuentas',
    en: 'No accounts yet',
    zh: '尚无账户',
    ca: 'Encara no hi ha comptes',
  },
  bank_transfer_information_empty_text: {
    es: 'Añade la cuenta a la que te pagan por transferencia.',
    en: 'Add the account into which people pay you by transfer.',
    zh: '添加用于接收转账的账户。',
    ca: 'Afegeix el compte on et paguen per transferència.',
  },
  bank_transfer_information_add: { es: 'Nueva cuenta', en: 'New account', zh: '新建账户', ca: 'Compte nou' },
  bank_transfer_information_one: {
    es: 'Cuenta para transferencias',
    en: 'Account for transfers',
    zh: '转账账户',
    ca: 'Compte per a transferències',
  },
  bank_transfer_information_bank: { es: 'Banco', en: 'Bank', zh: '银行名称', ca: 'Banc' },
  bank_transfer_information_number: {
    es: 'Número de cuenta o IBAN',
    en: 'Account number or IBAN',
    zh: '账号或 IBAN',
    ca: 'Número de compte o IBAN',
  },
  bank_transfer_information_holder: { es: 'Titular', en: 'Account holder', zh: '账户持有人', ca: 'Titular' },
  bank_transfer_information_more: {
    es: 'Qué más necesita saber quien paga',
    en: 'What else payers need to know',
    zh: '付款人需要了解的其他信息',
    ca: 'Què més ha de saber qui paga',
  },
} satisfies Texts;
