/*
 * Looks up a taxpayer in a short fixed list by number.
 */
import type { DgiiRncCompany } from '@/models/fiscal/DgiiRncCompany';

/**
 * Keeps the fields that hold text or null and demands text for them, so an entry here has no
 * nulls.
 */
type Company = {
  [Field in keyof DgiiRncCompany as DgiiRncCompany[Field] extends string | null ? Field : never]: string;
};

const company = (rnc: string, legalName: string, commercialName: string, economicActivity: string): Company => ({
  ...{ rnc, legalName, commercialName, economicActivity },
  ...{ registrationDate: '12-03-2014', status: 'ACTIVO (práctica)', regime: 'NORMAL' },
});

/** The taxpayers whom the practice office knows. None of them exists. */
const companies = [
  company('130000002', 'INVERSIONES LAS ATARAZANAS SRL', 'Hotel Las Atarazanas', 'Hoteles'),
  company('131880738', 'CAFE DEL CONDE SRL', 'Café del Conde', 'Cafeterías'),
  company('130000003', 'MOLINOS DEL SUR SA', 'Molinos del Sur', 'Elaboración de harinas'),
  company('00100000018', 'MARIA DEL CARMEN EJEMPLO', '', 'Servicios profesionales'),
];

/**
 * The number must match exactly: '130000002' finds the hotel, '130-000002' gives null.
 */
export const findPracticeCompany = (taxId: string) => companies.find(({ rnc }) => rnc === taxId) ?? null;
