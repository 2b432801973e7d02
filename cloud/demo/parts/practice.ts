import { keepCertificate } from '../../families/fiscal/certificate';
import { openPractice } from '../../families/fiscal/document';
import { RANGES } from '../../families/fiscal/ranges';
import type { Tools } from '../../rest/call';
import type { OwnerPath } from '../../rest/records';
import { practiceCertificate } from '../../simulator/practiceCertificate';
import type { Shop } from '../Shop';

const PASSWORD = 'practice';
/** Consumers, companies, and what goes back. */
const GRANTED = { 'do-32': 50_000, 'do-31': 2000, 'do-34': 2000, 'do-02': 1000 };

/** From today on the practice office hears of what the shop sells; what it has sold before is nobody's business. */
export function createPractice(tools: Tools, owner: OwnerPath, { name, practice }: Shop) {
  if (!practice) return;
  const { records } = tools;
  openPractice(records, owner, practice);
  if (practice === 'es') return;
  const expiredAt = `${new Date().getFullYear() + 1}-12-31`;
  for (const [type, lastSequence] of Object.entries(GRANTED))
    records.insert(RANGES, owner, { type, sequence: 1, lastSequence, expiredAt, given: 0 });
  keepCertificate(tools, owner, { ecf: true, file: practiceCertificate(name, PASSWORD), password: PASSWORD });
}
