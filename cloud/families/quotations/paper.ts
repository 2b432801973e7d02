/*
 * Writes an offer as a PDF in the language of the call, publishes it and answers with the result.
 * One answer takes the id from the query and gives what publish returns; the other takes it from
 * the path and gives just the URL. Both go through write, which reads the row with ownRecord
 * before it makes anything.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { paper } from '@/foundation/texts/paper';
import { quotation as quotationTexts } from '@/foundation/texts/quotation';
import { toAmount } from '@/models/amounts';
import { Quotation } from '@/models/documents/Quotation';
import { type Call, ownRecord } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { Answer } from '../../rest/who';
import { writePaper } from '../documents/paper';
import { publish } from '../reports/publish';

const texts = textsOf(paper, quotationTexts);

function write(call: Call, id: unknown) {
  const row = ownRecord(call, 'quotations', id);
  const offer = new Quotation().deserialize(row);
  // The texts are read inside the callback so that they fall under the language inLanguageOf sets.
  const content = inLanguageOf(call, () =>
    writePaper(call, offer, call.records.getOwn(call.owner, 'customers', offer.requestCustomerId), {
      title: texts.quotation_detail_title,
      until: [texts.quotation_valid_until, offer.validUntil],
      due: [texts.word_total, toAmount(offer.total)],
      discount: offer.discountAmount,
      isPayable: false,
    }),
  );
  // An offer without a sequence is named by its id.
  return publish(call, 'quotation-invoice', `${row.sequence ?? row.id}.pdf`, 'application/pdf', content);
}

/** The offer as its customer gets it. */
export const quotationPaper: Answer = call => write(call, call.query.get('quotationId'));
export const quotationPdf: Answer = async call => ({ url: (await write(call, call.params.quotationId)).resourceUrl });
