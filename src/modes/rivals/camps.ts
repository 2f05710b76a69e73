/** Appearance of a camp: colours, pictures, name and map. */
export interface CrossRivalCampRow {
  color: string;
  strokeColor: string;
  campEntranceImg: string;
  campFlagImg: string;
  campName: number;
  campFrame: string;
  frameNameColor: string;
  frameNameStoreColor: string;
  sceneId: number;
}

const row = (
  place: number,
  [color, strokeColor]: readonly string[],
  campName: number,
  [frameNameColor, frameNameStoreColor]: readonly string[],
): CrossRivalCampRow => ({
  color,
  strokeColor,
  campEntranceImg: `xyzf_rk_bm_rk0${place}`,
  campFlagImg: `xyzf_rk_icon_zy0${place}`,
  campName,
  campFrame: `xyzf_frame_zy0${place}`,
  frameNameColor,
  frameNameStoreColor,
  sceneId: 40_000 + place,
});

/** Map of a camp without a row here. */
export const Cross_Rival_MapId = 40_001;

/** The camps by their index, which is their place in the list ordered by camp id. */
export const CrossRivalCampConfig: Readonly<Record<number, CrossRivalCampRow | undefined>> = {
  0: row(1, ['#FFE828', '#2C1100'], 30030520, ['#F9F58E', '#53421C']), // 金阙
  1: row(2, ['#33E5FF', '#001839'], 30030521, ['#87EBEF', '#1C445B']), // 沧澜
  2: row(3, ['#E5C6FF', '#230039'], 30030522, ['#B487FF', '#2B1B54']), // 紫霄
  3: row(4, ['#71FF7B', '#230039'], 30030523, ['#AAFFDC', '#1E5D47']), // 青冥
};
