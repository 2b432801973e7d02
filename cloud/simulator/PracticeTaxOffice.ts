import { validate as checkNif } from 'stdnum/lib/cjs/es/nif';
import { SignedXml } from 'xml-crypto';
import type { TaxOffice, Verdict } from '../families/fiscal/sending';
import { hashOfCancellation, hashOfSale, type SaleLink } from '../families/fiscal/verifactu';
import type { Records, Row } from '../rest/records';

const PAPERS = 'practice-tax-papers';
const SELLERS = 'practice-tax-sellers';
const WAIT_S = 1;

/** Whether it answers, is closed, or takes what comes while its answer is lost on the way. */
export type OfficeMood = 'open' | 'closed' | 'lost-answers';

/**
 * An office to practise with, for shops that are marked so. It stands outside the cloud as a real one would: it believes
 * nothing, and what it has taken stays with it. What it says has no meaning for any tax.
 */
export class PracticeTaxOffice implements TaxOffice {
  mood: OfficeMood = 'open';

  constructor(private readonly records: Records) {
    records.describe(PAPERS, { links: ['number'] });
  }

  async take(papers: readonly Row[]) {
    if (this.mood === 'closed') throw new Error('The tax office cannot be reached');
    if (papers.some(({ isPractice }) => !isPractice)) throw new Error('This office is for practice only');
    const verdicts = this.records.atomically(() => papers.map(paper => this.judge(paper)));
    if (this.mood === 'lost-answers') throw new Error('The tax office has not answered');
    return { verdicts, waitSeconds: WAIT_S };
  }

  private judge(paper: Row): Verdict {
    const recordId = paper.id;
    const number = paper.encf ? `${paper.seller.taxId} ${paper.encf}` : `${paper.issuerTaxId} ${paper.hash}`;
    const [known] = this.records.list(PAPERS, 'system', { number });
    const reference = known?.reference ?? `PRACTICE-${String(recordId).padStart(8, '0')}`;
    if (known) return { recordId, isAccepted: false, code: '3000', message: 'Registro duplicado', reference };
    const problem = paper.encf ? problemOfReceipt(paper) : this.problemOfLink(paper);
    this.records.insert(PAPERS, 'system', { number, reference });
    return { recordId, isAccepted: !problem, reference, ...problem };
  }

  private problemOfLink(link: Row): Partial<Verdict> | null {
    const { issuerTaxId, hash, previousHash, sourceKind, buyer } = link;
    const [seller] = this.records.list(SELLERS, 'system', { taxId: issuerTaxId });
    if (seller) this.records.update(seller, { hash });
    else this.records.insert(SELLERS, 'system', { taxId: issuerTaxId, hash });
    const expected = (sourceKind === 'cancellation' ? hashOfCancellation : hashOfSale)(link as unknown as SaleLink);
    if (hash !== expected) return { code: '2000', message: 'La huella no corresponde al registro' };
    if ((seller?.hash ?? null) !== previousHash)
      return { code: '2007', message: 'El registro no sigue al último recibido' };
    if (buyer && !checkNif(buyer.taxId).isValid)
      return { code: '1239', message: `El NIF ${buyer.taxId} no está identificado`, reasons: ['customer'] };
    return null;
  }
}

/** A receipt counts with the signature of whoever has issued it. */
function problemOfReceipt({ xml, encf }: Row): Partial<Verdict> | null {
  const signature = /<Signature[ >].*<\/Signature>/s.exec(xml ?? '')?.[0];
  const certificate = /<X509Certificate>(.*?)<\/X509Certificate>/s.exec(signature ?? '')?.[1];
  if (!signature || !certificate) return { code: '2', message: 'El e-CF no está firmado' };
  const publicCert = `-----BEGIN CERTIFICATE-----\n${certificate.replace(/\s/g, '').replace(/.{64}/g, '$&\n')}\n-----END CERTIFICATE-----`;
  const reader = new SignedXml({ publicCert });
  reader.loadSignature(signature);
  try {
    if (reader.checkSignature(xml) && xml.includes(`<eNCF>${encf}</eNCF>`)) return null;
  } catch {} // it says why not, which nobody can put right at a till
  return { code: '2', message: 'La firma del e-CF no es válida' };
}
