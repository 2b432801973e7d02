import { error } from '@/foundation/logs/errors';
import { backend } from '@/platform/backend';
import type { HostedDocument, HostedFailure, Query } from '@/platform/backend/contract';

const AGAIN_MS = 5_000;

/** Listens again whenever a listener has ended with an error. Gives how to end it. */
function lasting(tag: string, listen: (onError: (failure: HostedFailure) => void) => () => void): () => void {
  let isOver = false;
  let again: ReturnType<typeof setTimeout> | undefined;
  let stop: () => void;
  const begin = () => {
    stop = listen(failure => {
      if (isOver) return;
      error(tag, failure);
      again = setTimeout(begin, AGAIN_MS);
    });
  };
  begin();
  return () => {
    isOver = true;
    clearTimeout(again);
    stop();
  };
}

/** Follows a live document for as long as somebody wants. */
export const followDocument = (tag: string, path: string, tell: (document: HostedDocument) => void) =>
  lasting(tag, onError => backend.documents.listen(path, tell, onError));

/** The same for all documents that a query finds; it is asked for anew at each beginning. */
export const followQuery = (tag: string, ask: () => Query, tell: (documents: HostedDocument[]) => void) =>
  lasting(tag, onError => backend.documents.listenToQuery(ask(), tell, onError));
