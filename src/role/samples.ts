/*
 * Supplies example arguments for windows, keyed by window name. Each entry is a function that
 * returns the argument list, or a promise of it where the details come from the server. Config
 * tables and models are read only when an entry is called, so they need not be ready when this
 * module loads.
 */
import { records } from '../core/config/rows';
import { GameModules } from '../core/modules/GameModules';
import type { Samples } from '../core/view/samples';

const equip = { uid: 1, id: 80101, type: 1, quailty: 2, lv: 3, attrs: { 1: 20, 2: 5 } };
/**
 * Counter for sample uids. It is raised before use, so the first call of EquipMatrixView takes
 * 1001 and 1002, the next 1003 and 1004, and no two pieces share a uid.
 */
let pieces = 1000;
const attrs = { 1: 100, 2: 10, 3: 5, 4: 5 };
const nothing = () => {};
const [TITLE, ROBE, MOUNT] = [10101, 303001, 22231];
const SUIT_OF_TWO = 28301;
/** In seconds. */
const NEW_YEAR = 1_798_761_600;

/** Loads the player's own details from the server. */
const myself = () =>
  new Promise<unknown[]>((told) =>
    GameModules.PlayerInfoModel.sendGetPlayerDetail(GameModules.ActorModel.actorID, (detail) => told([detail])),
  );

export const samples: Samples = {
  EquipDataPanel: () => [equip],
  EquipObtainView: () => [equip],
  EquipMatrixView: () => {
    // This window gets no arguments; its two pieces are handed over through the model's list
    // instead.
    GameModules.EquipModel.addEquipToOpenList({ ...equip, uid: ++pieces }, { ...equip, uid: ++pieces });
    return [];
  },
  EquipReplaceView: () => [equip, nothing, nothing, nothing],
  FashionGetView: () => [TITLE],
  FashionInfoView: () => [ROBE],
  FashionInfoView1: () => [ROBE],
  DisguiseSuitPairView: () => [SUIT_OF_TWO],
  DisguiseSuitScoreInfoView: () => [3],
  EquipSkinWin: () => [[{ id: MOUNT, state: 'lock', select: true }], nothing],
  ChatGloryDetailPanel() {
    const { GloryAchievementConfig: results, GloryTotalConfig: totals } = GameModules.Config;
    // Needs at least one row with deeds, since destructuring throws when find returns undefined.
    const { funcType: systemId, gloryID, deeds = {} } = records(results).find((row) => row.deeds)!;
    // Integer keys of an object come in ascending order, so the reversal puts the highest first:
    // deeds with the keys 1, 2 and 3 give [3, 2, 1]. The first element then serves as the achieved
    // record below.
    const record = Object.keys(deeds).map(Number).reverse();
    const gloryTotal = records(totals).map((row) => ({ id: row.gloryID, record: 12_345 }));
    // The three arrays belong together by index: textId[i] and recordTime[i] describe record[i].
    const gloryRecord = { record, textId: record.map((rank) => deeds[rank]), recordTime: record.map(() => NEW_YEAR) };
    return [{ systemId, gloryTotal, gloryAch: [{ id: gloryID, record: record[0] }], gloryRecord }];
  },
  GloryRewardPop: () => [[{ id: 3015, record: 5 }]],
  PresetRenameView: () => [0, 'plan', 5, nothing],
  HeroInfoAttrView: () => [attrs],
  RealmBreakthroughView: () => [true, 1, { items: [{ id: 1, count: 5 }] }, nothing],
  RealmPropChoosePanel: () => [nothing],
  OtherPlayerInfoPanel: myself,
  OtherPlayerReportPanel: () => ['1'],
  OtherPlayerElfDetailPanel: () => {
    const elf = (id: number, awake = 0) => ({ id, awake, star: 1, skillLevel: {}, weapon: {}, curInsert: 0 });
    return [{ attrMap: attrs, setMap: { 1: elf(156_101, 1), 3: elf(156_203) } }];
  },
  OtherPlayerFormationDetailPanel: () => [GameModules.FormationModel.formationInfo],
  OtherPlayerSpiritDetailPanel: () => [{ id: 24001, rank: 1 }],
  OtherPlayerNewFateDetailPanel: () => [[1, 2, 3, 4, 5, 6, 7], attrs, 0],
  OtherPlayerAlchemyDetailPanel: () => [attrs],
  OtherPlayerGemDetailPanel: () => [attrs],
  OtherPlayerCuriosDetailPanel: () => [attrs],
  OtherPlayerFishDetailPanel: () => [{ fishSlot: {}, attrs }],
  OtherPlayerValhallaDetailPanel: () => [
    { skillShowInfo: [{ skillId: 5011, heroId: 126_131 }], totalAttr: attrs },
    { attr: attrs, skills: { 1001: 0, 1011: 12, 1021: 28, 2001: 80, 4031: 90 } },
  ],
};
