/*
 * Maps names of views to functions that build example arguments for them, as one array per view.
 * The values are built only when a function is called, so entries that read `GameModules` see the
 * tables and models of that moment. Views that take the same arguments share one helper, so
 * changing a helper changes the samples of all its views.
 */
import { GameModules } from '../core/modules/GameModules';
import { type Samples, tapped } from '../core/view/samples';

const jade = { id: 1, count: 5 };
const nothing = () => {};
const node = tapped;
const skill = () => [{ skillItemData: { id: 5011, skillType: 1, quality: 2 } }, node()];
/**
 * Takes the first row of the rule table, whichever that is. With an empty table the only argument
 * is undefined.
 */
const help = () => [Object.values(GameModules.Config.RuleConfig ?? {})[0]];
const book = () => [{ name: 30031212, text: 0, pictureShow: [{ icon: 'banner_goods', desc: 30031213 }] }]; // 突破境界 / 每次只能服用一枚丹药
const lines = () => [[{ name: 'a', lv: 1, des: 'b' }]];
const words = 'text';
export const samples: Samples = {
  SkillInfoShowPanel: lines,
  AllianceTempleBuffSkillInfoPanel: lines,
  TableView: () => [{ title: words, heads: [words, words], rows: [{ cells: ['a', 'b'] }] }],
  GalleryEntryPanel: () => [1],
  GalleryShowcase: () => [{ title: words, name: words, lines: [] }],
  Skill2Detail: skill,
  SkillDetailSub: skill,
  BattleSkillDetail: skill,
  ValhallaSkillDetail: { with: skill, after: 'ValhallaModel' },
  ArtifactSkillDetail: () => [1, 2, node()],
  ShowChanceView: () => [1, [{ id: 1, value: 5000 }]],
  ShowChanceView2: () => [[{ quality: 2, value1: 5000, value2: 100 }]],
  UnlockNewSystemView: () => [201],
  CommonSettlementView: () => [{ isWin: true, leftAvatar: {}, leftName: 'a', rightAvatar: {}, rightName: 'b' }],
  GetRewardView: () => [[jade]],
  CommonRewardPreviewPop: () => [[jade], node()],
  PopupTipsPanel: () => ['name', '1', words, node()],
  CommonDescPop: () => [{ descText: words, bindNode: node() }],
  CommonDescPop2: () => [{ descText: words, bindNode: node() }],
  CostTipsView: () => [words, [jade], nothing],
  ExchangeTipsView: () => [words, [jade], [jade], nothing],
  ShowTotalAttrView: () => [GameModules.RoleModel.getAllAttr()],
  SysHelpContent: help,
  SysHelpImageContent: book,
  SysHelpImageContentAndJump: book,
  CommonSellItemPanel: () => [5001],
  // Picks the first shop row with a non-empty cost, so that there is a price to show. If no row
  // has one, the id becomes NaN.
  CommonBuyItemPanel: () => [
    Number(Object.values(GameModules.Config.ShopConfig ?? {}).find((row) => row?.cost.length)?.id),
  ],
  CommonMultipleBuyItemPanel: () => [{ title: 'buy', itemList: [jade], maxCount: 5, oneCost: jade, callback: nothing }],
  // Uses the count that the player owns, and 3 if he has none, so that the count is never 0.
  ItemTipsView: () => [{ id: 5001, count: GameModules.ItemModel.GetItemCount(5001) || 3, isOwner: true }, node()],
  ItemWayView: () => [4],
};
