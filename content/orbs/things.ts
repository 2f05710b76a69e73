/** Items for summoning, upgrading and exchanging orbs. */
export const [DUST, LAMP, DEW, CORE] = [199, 200, 205, 206];

export const ORBS_COME = 38;
/** Source of dust: the page where orbs are summoned and dismantled. */
export const SUMMONING = 50_571;

export const things = [
  {
    id: DUST,
    name: '珠尘',
    says: '无用的宝珠化成的细尘，可换取宝珠与材料',
    icon: 'item_orb_dust',
    quality: 4,
    itemWay: [SUMMONING],
  },
  { id: LAMP, name: '引星灯', says: '点亮一盏，便有一颗星宿之珠循光而来', icon: 'item_orb_lamp', quality: 6 },
  { id: DEW, name: '月华露', says: '滋养珠位，使其中的宝珠更强', icon: 'item_orb_dew', quality: 5 },
  { id: CORE, name: '凝华晶', says: '珠位突破时所用', icon: 'item_orb_core', quality: 7 },
];
