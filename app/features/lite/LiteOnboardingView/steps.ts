import type { DocumentSeries, LiteVerifactuState, VerifactuMode } from '@/api/fiscalRecords';
import { writePhone } from '@/foundation/format/phones';
import { isNifOfPerson, isSpanishNif } from '@/foundation/format/taxNumbers';
import { Address } from '@/models/places/Address';
import { PhoneNumber } from '@/models/places/PhoneNumber';

// What a shop says before it registers its sales, step by step.

export type Step = 'ventajas' | 'mode' | 'fiscal' | 'qr' | 'authorize' | 'series' | 'done';

/** Those that are counted, in their order. */
export const COUNTED: readonly Step[] = ['mode', 'fiscal', 'qr', 'authorize', 'series'];

/** A permission that was given cannot be taken back. Before it, whoever sees a wrong name sends another certificate. */
export const backFrom: { [S in Step]?: Step } = { mode: 'ventajas', fiscal: 'mode', qr: 'fiscal', authorize: 'qr' };

const reached: Record<string, Step> = {
  mode: 'fiscal',
  fiscal: 'qr',
  credential_uploaded: 'authorize',
  authorized: 'series',
  active: 'done',
};
/** Where somebody goes on whom the server knows already. */
export const stepForStatus = (activationStatus: string | null | undefined): Step =>
  reached[activationStatus ?? 'none'] ?? 'ventajas';

export interface SeriesEntry extends Pick<DocumentSeries, 'kind' | 'series'> {
  /** As it is typed. */
  nextNumber: string;
}

const kinds = ['sale', 'refund', 'rectification', 'summary'] as const;
export const emptySeries = (): SeriesEntry[] => kinds.map(kind => ({ kind, series: '', nextNumber: '1' }));

export const seriesFromState = ({ series }: LiteVerifactuState): SeriesEntry[] =>
  emptySeries().map(entry => {
    const known = series?.find(({ kind }) => kind === entry.kind);
    return known ? { ...entry, series: known.series, nextNumber: String(known.nextNumber) } : entry;
  });

/** No number may stand on two documents, so each kind has a series of its own. */
export const isSeriesFree = (all: readonly SeriesEntry[], { kind }: SeriesEntry, series: string) =>
  all.every(other => other.kind === kind || other.series.trim() !== series.trim());

export const areSeriesValid = (all: readonly SeriesEntry[]) =>
  all.every(one => !!one.series.trim() && Number(one.nextNumber) >= 1 && isSeriesFree(all, one, one.series));

export interface Fiscal {
  mode: VerifactuMode | null;
  taxId: string;
  legalName: string;
  address: Address | null;
  representativeName: string;
  representativeTaxId: string;
  representativeAddress: Address | null;
}

/** All that the steps ask and show. */
export interface Said extends Fiscal {
  externalReference: string;
  commercialName: string;
  phone: string;
  accepted: boolean;
  series: SeriesEntry[];
}

export interface StepProps {
  said: Said;
  change: (changes: Partial<Said>) => void;
}

const addressOf = (record: LiteVerifactuState['address']) => (record ? new Address().deserialize(record) : null);
const phoneOf = (record: LiteVerifactuState['phoneNumber']) =>
  writePhone(record && new PhoneNumber().deserialize(record));

/** What the server knows already. */
export const readState = (state: LiteVerifactuState): Omit<Said, 'accepted'> => ({
  mode: state.verifactuMode ?? null,
  externalReference: state.externalReference ?? '',
  commercialName: state.businessName ?? '',
  phone: phoneOf(state.phoneNumber),
  taxId: state.taxId ?? '',
  legalName: state.legalName ?? '',
  address: addressOf(state.address),
  representativeName: state.legalRepresentativeName ?? '',
  representativeTaxId: state.legalRepresentativeTaxId ?? '',
  representativeAddress: addressOf(state.legalRepresentativeAddress),
  series: seriesFromState(state),
});

export const isPlaced = (address: Address | null) => !!address?.firstLine && !!address.latitude;

/** Whoever sells in her own name is registered under it and answers for it herself, so she says it once. */
export function withSeller(said: Said, taxId: string, name: string): Partial<Said> {
  if (!isNifOfPerson(taxId)) return { taxId };
  const { legalName, commercialName, representativeName, representativeTaxId, representativeAddress, address } = said;
  return {
    taxId,
    legalName: legalName === commercialName ? name : legalName,
    representativeName: representativeName || name,
    representativeTaxId: representativeTaxId || taxId,
    representativeAddress: representativeAddress ?? address,
  };
}

/** Most people who stand for a small shop live or work there. */
export const withAddress = (said: Said, address: Address): Partial<Said> => ({
  address,
  ...(isNifOfPerson(said.taxId) && !isPlaced(said.representativeAddress) && { representativeAddress: address }),
});

/** A business that sends under its own name is known by its certificate: only its address is asked. */
export function fiscalReady(fiscal: Fiscal): boolean {
  if (!fiscal.mode || !isPlaced(fiscal.address)) return false;
  if (fiscal.mode === 'business') return true;
  return (
    isSpanishNif(fiscal.taxId) &&
    !!fiscal.legalName.trim() &&
    !!fiscal.representativeName.trim() &&
    isSpanishNif(fiscal.representativeTaxId) &&
    isPlaced(fiscal.representativeAddress)
  );
}
