import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { GameServer } from '../../../net/clock/GameServer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CommonBuyItemPanel } from '../../../ui/trade';
import { openWindow } from '../../../ui/windows';
import { isFightStage, RivalStage } from '../constants';
import type { CampInfo } from '../messages';

/** Shop entry that sells the orders for a rival map. */
const ORDER_SHOP = 22_000_001;
/** Time in ms before the end of the stage from which the player is warned. */
const LAST_MINUTES = 300_000;

enum Words {
  OwnMap = 30104041, // 回到本域，守护阵眼与本源？
  RivalCores = 30104039, // 进攻{0}仙域？
  RivalFlag = 30104040, // 前往{0}仙域？
  StaysElsewhere = 30104045, // 您还在{0}仙域之中，离开那里吗？
  Closed = 30104048, // 此时不能进入战场
  Cooling = 30104093, // {0}秒后才能再次入侵
  EndsSoon = 30104109, // 本阶段即将结束，仍要进入吗？
}

const event = () => GameModules.CrossRivalModel;
const now = (): number => GameServer.serverTimeMilli;
const nameOf = (camp: number): string => event().getCrossRivalCampName(event().getCrossRivalCampIndex(camp));

/** Whether a shop entry can still be bought. */
export function isOnSale(shopId: number): boolean {
  const row = GameModules.Config.ShopConfig?.[shopId];
  if (!row) return false;
  return !row.limitType || row.limit > (GameModules.RechargeModel?.getBuyCount(shopId) ?? 0);
}

/** Whether the first stage of the day ends within a few minutes. */
function endsSoon(): boolean {
  const season = GameModules.Config.CrossRivalOpenConfig?.[event().getCrossRivalId()];
  if (!season) return false;
  const left = DateUtils.getGMT8TodayStartTime(now()) + 1000 * season.firstStageEnd - now();
  return left >= 0 && left <= LAST_MINUTES;
}

const openMap = (camp: number) => (): void => void openWindow('CrossRivalTransferView', camp, 0, true);

function payForCores(camp: number): void {
  const cost = GameModules.Config.CrossRivalBaseConfig?.rivalCosts;
  const sells = isOnSale(ORDER_SHOP);
  // If the shop sells the order, its dialog opens instead of the usual ways to the item.
  if (cost && !GameModules.ItemModel.checkItemEnough(cost.id, cost.count, !sells)) {
    if (sells) {
      GameModules.ItemModel.tellMissing(cost.id);
      CommonBuyItemPanel.show(ORDER_SHOP, 1);
    }
    return;
  }
  askInTurn([{ text: text(Words.RivalCores, nameOf(camp)), key: 'CrossRivalEnter_1' }], openMap(camp));
}

/** Shows the necessary questions before the player enters the map of a camp. */
function choose(camp: number): void {
  const stage = event().getCrossRivalStage();
  if (camp === event().getCrossRivalCamp())
    askInTurn([{ text: text(Words.OwnMap), key: 'CrossRivalEnterSelf' }], openMap(camp));
  else if (stage === RivalStage.Cores)
    askInTurn([endsSoon() && { text: text(Words.EndsSoon), key: 'CrossRivalEnter_3' }], () => payForCores(camp));
  else if (stage === RivalStage.Flag) {
    const wait = event().getInvasionCd() - now();
    if (event().getInvasionCd() > 0 && wait > 0) tip(Words.Cooling, Math.floor(wait / 1000));
    else askInTurn([{ text: text(Words.RivalFlag, nameOf(camp)), key: 'CrossRivalEnter_2' }], openMap(camp));
  }
}

/** Lets the player enter the map of a camp: at his old position if he is still there, or after choosing one. */
export function enterCamp({ camp }: CampInfo): void {
  const model = event();
  if (!isFightStage(model.getCrossRivalStage())) tip(Words.Closed);
  else if (!model.checkIsFight()) choose(camp);
  else if (model.isSameCrossRival(camp)) model.sendMapEnter(camp, model.getCrossRivalLine(), 1, -1, -1);
  else
    askInTurn([{ text: text(Words.StaysElsewhere, nameOf(model.getCrossRivalMapId())) }], () => {
      model.sendMapLeave();
      choose(camp);
    });
}
