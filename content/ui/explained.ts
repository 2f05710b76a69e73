import { words } from '../kit';
import { TO_BOX } from '../tasks/guides';

const FIRST = 990001;
const byId = <T>(rows: readonly T[]): Record<number, T> =>
  Object.fromEntries(rows.map((row, i) => [FIRST + i, { id: FIRST + i, ...row }]));

const skill = (name: string, icon: string, desc: string) => ({ skillName: words(name), icon, desc: words(desc) });

const SkillConfig = byId([
  skill(
    '流云剑气',
    'item_sword',
    '向前方挥出一道剑气，对命中的敌人造成 |C:0xf6da92&T:180%| 攻击的伤害，并使其减速 2 秒。',
  ),
  skill('回春诀', 'item_elixir', '每隔 3 秒恢复 |C:0x93c9b8&T:5%| 最大生命。'),
  skill('金刚护体', 'item_armour', '受到的伤害降低 |C:0xf6da92&T:12%|，持续 6 秒。'),
]);

/** Sample offers: with a fixed price, with rising prices, with a limit of three, and free. */
const ShopConfig = byId([
  { limit: 0, cost: [{ id: 2, count: 100 }], rewards: [{ id: 4, count: 5 }] },
  {
    limit: 0,
    cost: [{ id: 1, count: 10 }],
    costAgain: [[{ id: 1, count: 20 }], [{ id: 1, count: 30 }]],
    rewards: [{ id: 6, count: 1 }],
  },
  { limit: 3, limitType: 1, cost: [{ id: 1, count: 50 }], rewards: [{ id: FIRST + 9, count: 1 }] },
  { limit: 1, limitType: 2, isSoldOut: true, cost: [{ id: 1, count: 50 }], rewards: [{ id: FIRST + 8, count: 1 }] },
]);

const ItemWayConfig = byId([
  { name: words('开启宝箱'), systemId: 107, sceneId: TO_BOX },
  { name: words('挑战妖王'), systemId: 301, sceneId: 1 },
]);

const page = (icon: string, text: string) => ({ icon, desc: words(text) });
const pictureShow = [
  page('poster_dungeon_png', '收集钥匙，开启宝箱，获得装备。'),
  page('poster_temple_png', '品质越高的装备，|C:0xa26f1d&T:属性|越强。'),
  page('poster_island_png', '战力提升后，就能挑战更远的关卡。'),
];

/** Sample help pages: a text, pictures, and one with a link. */
const RuleConfig = byId([
  {
    name: words('宝箱说明'),
    text: words(
      Array.from(
        { length: 12 },
        (_, i) => `${i + 1}. 消耗钥匙开启宝箱，可随机获得一件装备；宝箱等级越高，装备品质越高。`,
      ).join('\n'),
    ),
  },
  { name: words('图文说明'), text: 0, pictureShow },
  { name: words('前往说明'), text: 0, pictureShow, jumpId: TO_BOX },
]);

/** Without conditions it is never unlocked: it only serves as a sample. */
const SystemConfig = byId([{ name: words('灵宠'), icon: 'entry_pets_png' }]);

/** Samples for the windows that explain and sell items. */
export const explained = { SkillConfig, ShopConfig, ItemWayConfig, RuleConfig, SystemConfig };
