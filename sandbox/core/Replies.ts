import type { Message } from '../../src/net/protocol/packet';

const MOST_REPLIES = 20;
const MOST_PLAYERS = 1000;

/** A reply, and the rewards that the request has brought as pushes. */
interface Result {
  reply: Message;
  rewards: readonly Message[];
}

function hasRewards({ msgUid, data }: Message): boolean {
  const { rewardInfo, rewards } = (data ?? {}) as { rewardInfo?: object; rewards?: object };
  return !msgUid && !!(rewardInfo ?? rewards);
}

/** The last replies that each player was sent. Those that were lost with his connection are sent again after his next login. */
export class Replies {
  /** By player, least recently active first. `page` is the page of the client that has sent the requests. */
  private readonly kept = new Map<string, { page: unknown; replies: Result[] }>();

  /** `sent` contains all messages of the same step. */
  keep(player: string, reply: Message, sent: readonly Message[] = []): void {
    const known = this.kept.get(player);
    if (!known) return;
    known.replies.push({ reply, rewards: sent.filter(hasRewards) });
    if (known.replies.length > MOST_REPLIES) known.replies.shift();
    this.kept.delete(player);
    this.kept.set(player, known);
  }

  /**
   * Begins a new connection. Returns the replies that the client still waits for. They stay, because the new connection may be lost too. A
   * new page, or another device of the player, numbers its requests anew, so it must not receive replies to the old ones.
   */
  resume(player: string, page: unknown, unanswered: unknown): Message[] {
    const before = this.kept.get(player);
    const waits = Array.isArray(unanswered) && page === before?.page ? new Set(unanswered) : undefined;
    const replies = before?.replies.filter(({ reply }) => waits?.has(reply.msgUid)) ?? [];
    this.kept.delete(player);
    this.kept.set(player, { page, replies });
    if (this.kept.size > MOST_PLAYERS) this.kept.delete(this.kept.keys().next().value!);
    return replies.flatMap(({ reply, rewards }) => [...rewards, reply]);
  }
}
