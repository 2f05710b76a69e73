import { numbered } from '../kit';
import { crops } from './crops';

/** Things, lands, tasks, ways and rules, from here on. */
export const [NAME, DESCRIPTION, LAND, TASK, WAY, HELP] = [
  30_093_100, 30_093_103, 30_093_106, 30_093_115, 30_093_140, 30_093_142,
];

const things: [name: string, description: string][] = [
  ['甘霖', '浇一次地，庄稼就长一截。没用完的可以留到下次五谷丰登'],
  ['五谷头像框', '五块地全部丰收的纪念'],
];

/** What is asked, group by group: the next one comes when the reward of the one before was taken. */
export const tasks = {
  boxes: [40, 120, 240, 400, 600],
  fights: [3, 10, 20, 35],
  bosses: [2, 6, 12, 20],
  sales: [30, 100, 200, 320],
};
const lines = [
  ...tasks.boxes.map((count) => `打开${count}个宝箱`),
  ...tasks.fights.map((count) => `闯关${count}次`),
  ...tasks.bosses.map((count) => `召唤${count}次妖王`),
  ...tasks.sales.map((count) => `出售${count}件装备`),
];

export const texts: Record<number, string> = {
  ...numbered(
    things.map(([name]) => name),
    NAME,
  ),
  ...numbered(
    things.map(([, description]) => description),
    DESCRIPTION,
  ),
  ...numbered(
    Object.values(crops).map(({ name }) => `${name}田`),
    LAND,
  ),
  ...numbered(lines, TASK),
  20073204: '田里的收获',
  20073205: '长到第{0}截',
  20073206: '这块地已经丰收了',
  30099207: '未长成',
};
