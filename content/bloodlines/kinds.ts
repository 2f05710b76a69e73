/** There is no eighth quality: the ninth is two steps better than the seventh. */
export const QUALITIES = [3, 4, 5, 6, 7, 9];
export const ELEMENTS = ['金', '木', '水', '火', '土'];

/** By quality: the ancestors of metal, wood, water, fire and earth. */
const names: Record<number, string[]> = {
  3: ['霜牙狼', '翠羽雀', '溪影蛟', '赤翎雉', '砂角犀'],
  4: ['啸月狼', '碧霄鸾', '寒潭蛟', '流火雉', '裂石犀'],
  5: ['贪狼', '扶桑青鸾', '沧浪虬', '朱雀', '镇山兕'],
  6: ['破军天狼', '长生青鸾', '覆海虬龙', '焚天朱雀', '负岳神兕'],
  7: ['太白天狼', '东华青凰', '北溟苍龙', '涅槃凤凰', '后土麒麟'],
  9: ['昊天啸星', '建木圣凰', '太初应龙', '九曜火凤', '混元麒麟'],
};

const natures = [
  '狼族先祖，一击必中要害',
  '青鸾先祖，羽落之处生机复苏',
  '蛟龙先祖，吐息成冰',
  '凤鸟先祖，烈焰不熄',
  '瑞兽先祖，稳如山岳',
];

export interface Kind {
  id: number;
  quality: number;
  /** The element, starting at 1. */
  type: number;
  name: string;
  says: string;
}

const FIRST = 28_000;
export const idOf = (quality: number, type: number): number => FIRST + quality * 10 + type;

export const kinds: Kind[] = QUALITIES.flatMap((quality) =>
  names[quality].map((name, i) => ({ id: idOf(quality, i + 1), quality, type: i + 1, name, says: natures[i] })),
);
