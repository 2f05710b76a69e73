import { type Context, Refusal, type SandboxFeature } from '../core/types';

interface MapRow {
  bornPoints: { x: number; y: number }[];
}

const mapOf = ({ tables }: Context, mapId: number): MapRow => {
  const row = (tables.MapConfig as Record<number, MapRow>)?.[mapId];
  if (!row) throw new Refusal('unknown map');
  return row;
};

const WALKERS = ['听雨', '青禾', '阿九', '云岫'];

/** Passers-by, so that nobody is alone. */
const passersBy = ({ random }: Context, { x, y }: { x: number; y: number }): object[] =>
  WALKERS.map((name, i) => ({
    id: `walker${i}`,
    x: x + (random() - 0.5) * 500,
    y: y + (random() - 0.5) * 360,
    showInfo: { kungfuId: 1, subJob: i % 2, level: 5 + i * 3, name },
  }));

const STROLL = 0.08;

/** The shared maps. */
export const map: SandboxFeature = {
  prepare(player) {
    player.map ??= {};
  },
  tick(context) {
    const { player, push, random } = context;
    if (!player.map.mapId) return;
    const [place] = mapOf(context, player.map.mapId).bornPoints;
    for (const i of WALKERS.keys()) {
      if (random() > STROLL) continue;
      const to = { x: place.x + (random() - 0.5) * 700, y: place.y + (random() - 0.5) * 500 };
      push(1403, { mapId: player.map.mapId, id: `walker${i}`, ...to, type: 0 });
    }
  },
  requests: {
    1400: (context, { mapId }) => {
      const [place] = mapOf(context, mapId).bornPoints;
      const { player, push } = context;
      player.map = { mapId, ...place };
      const showInfo = { ...player.role, level: player.level, name: player.name || '无名修士' };
      const selfInfo = { id: player.id, ...place, speedUp: 0, showInfo };
      push(1400, { mapId, ...place, selfInfo, players: passersBy(context, place) });
      return {};
    },
    1401: ({ player }) => {
      player.map = {};
      return {};
    },
    1402: ({ player }, { x, y }) => {
      if (Number.isFinite(x) && Number.isFinite(y)) Object.assign(player.map, { x, y });
      return {};
    },
  },
};
