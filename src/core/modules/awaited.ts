import { frame } from '../../engine';

interface Awaited {
  /** Engine time at which the request was sent. All requests of one tap have the same time. */
  readonly sentAt: number;
  /** False if the server may answer with a push only. */
  readonly isReplyDue: boolean;
  readonly followers: (() => void)[];
}

/** Requests that wait for their reply. */
const awaited = new Set<Awaited>();

/** Registers a request. Returns a function to call when its reply arrives, or will not arrive, before the reply is used. */
export function awaitReply(isReplyDue = true): () => void {
  const request: Awaited = { sentAt: frame.now(), isReplyDue, followers: [] };
  awaited.add(request);
  return () => {
    if (awaited.delete(request)) for (const follower of request.followers) follower();
  };
}

/**
 * Whether a request that was sent at this engine time still waits for its reply. `orPush` includes requests that the server may answer with a
 * push only. They can wait for 15 seconds, so limit the time.
 */
export const isAwaited = (sentAt: number, orPush = false): boolean =>
  [...awaited].some((request) => (request.isReplyDue || orPush) && request.sentAt === sentAt);

/** Runs `end` before the reply to the request that the current tap has sent is used. Returns false if it has sent none. */
export function beforeReply(end: () => void): boolean {
  const request = [...awaited].findLast(({ sentAt }) => sentAt === frame.now());
  request?.followers.push(end);
  return !!request;
}
