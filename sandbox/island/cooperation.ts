import type { WorldContext } from '../core/Context';
import { sendLetter } from '../mail/letters';
import { here, type Live } from './live';

/** Chance per second that a bot of a camp buys a pack. */
const BUYS = 1 / 120;

/** Counts packs bought for a camp, and rewards all its players for each goal reached. */
export function buyTogether(context: WorldContext, known: Live, camp: number, count: number): void {
  const { war } = known;
  const state = war.camp(camp);
  const before = state.packs ?? 0;
  const packs = before + count;
  state.packs = packs;
  const online = here(context, known).filter(({ id }) => war.find(id)!.camp === camp);
  context.tell(online, 'islandCooperation', { count: packs });
  const goals = Object.values(context.tables.IslandCooperationConfig ?? {}).flatMap((row) =>
    row && row.counts > before && row.counts <= packs ? row : [],
  );
  for (const { counts, rewards } of goals)
    for (const { id, isBot } of war.membersOf(camp)) {
      const player = isBot ? undefined : context.server.players.get(id);
      const text = `全营协作达到${counts}次，这是你的奖励。`;
      if (player) sendLetter(context.of(player), { title: '海岛争夺', text, goods: [rewards].flat() });
    }
}

export function letBotsBuy(context: WorldContext, known: Live): void {
  for (const { id, isOut } of known.war.state.camps)
    if (!isOut && context.random() < BUYS) buyTogether(context, known, id, 1);
}
