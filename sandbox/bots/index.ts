import { slots } from '../../content/main/equipment';
import { Context } from '../core/Context';
import type { Feature } from '../core/Feature';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { powerOf } from '../core/strength';
import { choicesOf } from '../equip';
import { makePiece } from '../equip/pieces';
import { FIRST_HEAD, HEAD } from '../looks';
import { systemsOpenTo } from '../unlock';

/** Name, class, woman or man, level, and the number of the head. */
const BOTS: readonly [name: string, kungfuId: number, subJob: number, level: number, head: number][] = [
  ['听雨', 1, 0, 6, 1],
  ['青禾', 2, 1, 9, 2],
  ['阿九', 3, 1, 14, 3],
  ['云岫', 4, 0, 18, 4],
  ['松间月', 1, 1, 27, 5],
  ['半盏茶', 2, 0, 35, 6],
  ['白鹿', 3, 0, 48, 7],
  ['长风', 4, 1, 66, 8],
];

/** The players of a world that nobody plays. */
export const botsOf = (server: Server, worldId: number): Player[] =>
  server.playersOf(server.worlds.get(worldId)!).filter(({ account }) => !account);

/** The wings or companion of the table that it is somebody's turn to have. */
function pickOne({ tables }: Server, table: string, turn: number): number | undefined {
  const rows = Object.values((tables as Record<string, Record<string, { id: number }>>)[table] ?? {});
  return rows[turn % rows.length]?.id;
}

/** A few people in every world, so that nobody is alone. */
export const bots: Feature = {
  prepareWorld(world, server) {
    if (botsOf(server, world.id).length) return;
    for (const [i, [name, kungfuId, subJob, level, head]] of BOTS.entries()) {
      const bot = server.createPlayer(world);
      Object.assign(bot, { name, level });
      Object.assign(bot.role, { kungfuId, subJob, stage: 1 + Math.floor(level / 10) });
      bot.fashion[HEAD] = FIRST_HEAD + head;
      bot.equip.plans[0] = slots.map((_, slot) =>
        makePiece(server.random, slot + 1, level, Math.min(7, 2 + Math.floor(level / 12)), slot + 1),
      );
      const context = new Context(server, bot, new Map());
      bot.unlock.unlocked = systemsOpenTo(context);
      Object.assign(choicesOf(bot), {
        formation: pickOne(server, 'FormationConfig', i),
        spirit: pickOne(server, 'SpiritConfig', i),
      });
      bot.power = powerOf(context);
    }
  },
};
