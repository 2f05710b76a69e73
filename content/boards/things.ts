/*
 * Defines the items for the boards as plain rows and exports their ids, so that other modules can
 * name an item instead of repeating its number. Names and numbers are paired by position in one
 * destructured array, so both lists have to grow at the same place.
 */
import { UseKind } from '../../src/shop/items/rows';

/** Items for the boards, other than links. */
export const [DEW, SAND, INK, SERVANT, CASKET, SEAL, PULSE, GATHER] = [228, 229, 230, 265, 266, 267, 268, 269];

export const things = [
  { id: DEW, name: '凝纹露', says: '合成高等阶阵纹时，用来把纹路凝在一起', icon: 'item_board_dew', quality: 5 },
  { id: SAND, name: '澄心砂', says: '洗练阵眼时所需，越好的阵眼用得越多', icon: 'item_board_sand', quality: 4 },
  { id: INK, name: '化形墨', says: '改画阵纹走向时所需', icon: 'item_board_ink', quality: 5 },
  { id: SERVANT, name: '巡阵灵偶', says: '拥有它便可自动洗练阵眼，不会消耗', icon: 'item_board_servant', quality: 6 },
  {
    id: CASKET,
    name: '阵纹匣',
    says: '打开后随机获得一枚1级阵纹',
    icon: 'item_board_casket',
    quality: 4,
    useType: UseKind.DropBox,
    itemWay: [],
  },
  { id: SEAL, name: '定品符', says: '洗练时使用，阵眼的品质不会降低', icon: 'item_board_seal', quality: 5 },
  { id: PULSE, name: '强脉符', says: '洗练时使用，必定带有强脉加成', icon: 'item_board_pulse', quality: 6 },
  { id: GATHER, name: '聚灵符', says: '洗练时使用，至少带有两条词条', icon: 'item_board_gather', quality: 7 },
];
