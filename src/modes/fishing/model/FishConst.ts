import { Escape, RELICS } from '../rules';

/** Actions for a caught fish. */
export enum FishDealType {
  putIn = 0,
  submit = 1,
  shell = 2,
}
/** Animations of a cast, for small and for large catches. */
export enum FishBodyType {
  small = 0,
  big = 1,
}
export enum FishMiniGameType {
  Chest = 1,
  HideAndSeek = 2,
  FishFight = 3,
}
/** Owner of the fish shown in `FishInfoPanel`. */
export enum FishItemPanleType {
  equip = 0,
  atlas = 1,
  otherPlayer = 2,
}
export enum FishAttrType {
  HaiShen = 101,
}
/** Look of an attribute line. */
export enum FishAttrStatu {
  normal = 0,
  fall = 1,
  rise = 2,
  lock = 3,
  notShowValue = 4,
}

/** A seat relative to the centre of the scene. `scale` -1 faces left. */
export interface Seat {
  x: number;
  y: number;
  scale: 1 | -1;
}

/** Animation names of a rod, also used for the sounds. */
export interface CastAnimations {
  xianzhi: string;
  huigan: string;
  wait: string;
  /** Animations of the bite and of the pull. */
  have: readonly [bite: string, reel: string];
  scuess: string;
  fail: string;
  konggan: string;
  paoganSound: string;
  shouganSound: string;
  fishSound: string;
  jinyulouSound: string;
}

const COMMON = {
  xianzhi: 'a_1',
  huigan: 'a_2',
  wait: 'a_3',
  konggan: 'a_12',
  paoganSound: 'fish_paogan',
  jinyulouSound: 'fish_jinyulou',
};

/** Constants shared by all parts of fishing. */
export const FishConst = {
  FishDealType,
  FishEscapeState: { Scuess: Escape.Landed, konggan: Escape.Empty, Taotuo: Escape.Escaped },
  FishBodyType,
  FishMiniGameType,
  FishItemPanleType,
  FishAttrType,
  /** Maximum number of baits in the bait list. */
  MaxFiahBaitBagCount: 5,
  /** Types of relics. */
  TruckConfig: RELICS,
  /** Relics whose price the golden rod does not increase. */
  NotShowShellTipConfig: [106, 107, 108, 109] as readonly number[],
  /** Result of `getFishingRecord` → its badge. */
  RecordIconConfig: { [-1]: '', 0: 'dy_txt_schd', 1: 'dy_txt_xjl' } as Readonly<Record<number, string>>,
  PosConfig: [
    { x: -228, y: -80, scale: 1 },
    { x: 228, y: -80, scale: -1 },
    { x: -228, y: 121, scale: 1 },
    { x: 228, y: 121, scale: -1 },
  ] as readonly Seat[],
  /** Picture of an order for any fish of a quality. */
  OrderQualitityConfig: { 2: 'icon_5001', 3: 'icon_5002', 4: 'icon_5003' } as Readonly<Record<number, string>>,
  FishScaleConfig: { 2: 0.8, 3: 0.8, 4: 1.2, 6: 2, 7: 3, 9: 3.5 } as Readonly<Record<number, number>>,
  /** Event scene → picture on the button that leads there. */
  FishActivityIconConfig: {
    101: 'dy_txt_xwyc',
    201: 'dy_txt_bcyc',
    301: 'dy_txt_ymhd',
    401: 'dy_txt_bhxt',
    501: 'dy_txt_lcfp',
  } as Readonly<Record<number, string>>,
  Fish_AnimConfig: {
    [FishBodyType.small]: {
      ...COMMON,
      have: ['a_4', 'a_5'],
      scuess: 'a_6',
      fail: 'a_10',
      shouganSound: '',
      fishSound: 'fish_xiaoyu',
    },
    [FishBodyType.big]: {
      ...COMMON,
      have: ['a_7', 'a_8'],
      scuess: 'a_9',
      fail: 'a_11',
      shouganSound: 'fish_shougan',
      fishSound: 'fish_dayu',
    },
  } as Readonly<Record<number, CastAnimations>>,
};
