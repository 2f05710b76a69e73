import { botsOf } from '../bots';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { looksOf } from '../player';

interface Place {
  x: number;
  y: number;
}

declare module '../core/records' {
  interface Player {
    /** Where he is; without `mapId` on none. Until a moment he is busy, and does not stroll. */
    map: Partial<Place> & { mapId?: number; busyUntil?: number };
  }
}

const entryOf = ({ row }: Context, mapId: number): Place => {
  const entry = row<{ bornPoints: Place[] }>('MapConfig', mapId)?.bornPoints[0];
  if (!entry) throw new Refusal('没有这张地图');
  return entry;
};

const PASSERS_BY = 4;
const STROLL = 0.08;
/** How often a passer-by shows a feeling, in every tick. */
const MOOD = 0.015;

const near = ({ random }: Context, { x, y }: Place, width: number, height: number): Place => ({
  x: x + (random() - 0.5) * width,
  y: y + (random() - 0.5) * height,
});

/** Those whom everybody meets on his map. */
export const passersBy = ({ server, world }: Context) => botsOf(server, world.id).slice(0, PASSERS_BY);

/** The shared maps. */
export const map: Feature = {
  prepare(player) {
    player.map ??= {};
  },
  tick(context) {
    const { push, random } = context;
    const { mapId } = context.player.map;
    if (!mapId) return;
    const entry = entryOf(context, mapId);
    for (const { id, map } of passersBy(context)) {
      if ((map.busyUntil ?? 0) > context.now) continue;
      if (random() < STROLL) push('mapPlayerMoves', { mapId, id, ...near(context, entry, 700, 500), type: 0 });
      if (random() < MOOD) push('mapPlayerEmoji', { mapId, id, index: 1 + Math.floor(random() * 12) });
    }
  },
  requests: {
    enterMap(context, { mapId }) {
      const entry = entryOf(context, mapId);
      const { server, player, push } = context;
      player.map = { mapId, ...entry };
      const looks = { ...looksOf(server, player), name: player.name || '无名修士' };
      push('mapEntered', {
        mapId,
        ...entry,
        selfInfo: { id: player.id, ...entry, speedUp: 0, showInfo: looks },
        players: passersBy(context).map((bot) => ({
          id: bot.id,
          ...near(context, entry, 500, 360),
          speedUp: 0,
          showInfo: looksOf(server, bot),
        })),
      });
      return {};
    },
    leaveMap({ player }) {
      player.map = {};
      return {};
    },
    mapEmoji({ player, push, row }, { index }) {
      if (!player.map.mapId || !row('EmojiConfig', Number(index))) throw new Refusal('没有这个表情');
      push('mapPlayerEmoji', { mapId: player.map.mapId, id: player.id, index });
      return {};
    },
    mapMove({ player }, { x, y }) {
      if (Number.isFinite(x) && Number.isFinite(y)) Object.assign(player.map, { x, y });
      return {};
    },
  },
};
