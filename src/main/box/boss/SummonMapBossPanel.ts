/*
 * Shows how many boss summons the player has left and what they cost, and starts one on request.
 * The figures come from the box model and the configuration, and refresh recalculates them on
 * opening, when the model announces a change and when the player's data changes. Boss, background
 * and event notice are set up outside refresh and stay as they are meanwhile. A tap checks keys,
 * then remaining summons, then whether the opening loop is free, before the summon is handed to
 * that loop.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip, withValues } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CostType } from '../../../ui/currency/CostItem';
import { opens } from '../../../ui/entries/questions';
import { appearanceOf } from '../../../ui/spine/avatarParts';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { LoopState } from '../states';

const NO_SUMMONS = 30020169; // 今天的召唤次数已经用完
const EVENT_DROP = 30020271; // 必定掉落装备，{0}的概率为{1}
const DROP = 30060006; // 有机会得到{0}装备
const STORED = 30060008; // 已积攒 {0}/{1} 次
const FREE = 30060009; // 今日赠送 {0} 次
const BY_CARD = 30060013; // 月卡赠送
const BY_CURIOS = 30060016; // （含特权加成）
const NEEDS_CARD = 30060017; // 激活月卡后可用
const [GOOD, BAD] = ['0ca53b', 'd64e4e'];
const SIZE = 0.7;

const colored = (line: string | number, color: string): string => `<font color=#${color}>${line}</font>`;

export interface SummonMapBossPanel extends SummonMapBossPanelSkin {}
/** Summons a boss that was attracted by opened boxes. */
export class SummonMapBossPanel extends BaseEuiView {
  static override WAITS_FOR_PICTURES = true;

  protected override initUI(): void {
    this._AddClick(this.btnSummon, this.onClickSummonBoss);
    this._AddClick(this.btnMonthCard, () => openWindow('SuperGiftMainView'));
    this.showBoss();
  }

  /** Uses the background of the current map. */
  private showBoss(): void {
    const { mapBossBg } = GameMap.scene ?? {};
    // Without a scene or a background of its own, the picture from the skin stays.
    if (mapBossBg) this.imgBG.source = mapBossBg;
    const { appearance } = appearanceOf(GameModules.BoxLayerModel.bossLook);
    const boss = appearance && registry.get('SpineHelper')?.createAsyncSpine(appearance);
    // The panel works without the figure, for example if the look has no appearance.
    if (!boss) return;
    boss.scaleX = boss.scaleY = SIZE;
    boss.setAnimation(0, 'm_stand_1', true);
    this.spBoss.addChild(boss);
  }

  protected override OnOpen(): void {
    this.showEvent();
    this.observe(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE, this.refresh);
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private get dropName(): string {
    const quality = GameModules.BoxLayerModel.row?.mapBossDropQuality ?? 1;
    return QualityUtil.getQualityFlowStr(
      QualityUtil.getEquipQualityName(quality),
      QualityUtil.getQualityBg(quality),
      true,
    );
  }

  /** The boss of an event map has its own rewards. */
  private showEvent(): void {
    const { mapId, bossDropWeight = 0 } = GameModules.Config.ActivityBaseConfig ?? {};
    // The check for undefined matters: without a configured event and without a map, both ids
    // would be undefined and count as equal.
    const isEvent = mapId !== undefined && GameModules.RaidMgr.mMapRaid?.mMapId === mapId;
    this.groupSpDesc.visible = isEvent;
    if (isEvent)
      this.labSpDesc.textFlow = Util.generateTextFlowByLangId(EVENT_DROP, percent(bossDropWeight), this.dropName);
  }

  private refresh(): void {
    const { BoxLayerModel: model, CuriosModel: curios } = GameModules;
    const { mapBossCallCost = 1, mapBossMaxNum = 0, mapBossFreeNum = 0 } = GameModules.Config.ConstConfig ?? {};
    const { summonExp, summonCount, summonFreeCount } = model.getBoxInfo();
    const byCurios: number = curios?.curiosPilMapBossCount ?? 0;
    // Free summons are used up in a fixed order: first the daily ones including the curios bonus,
    // then those of the monthly card.
    const free = mapBossFreeNum + byCurios;
    this.labDesc.textFlow = Util.generateTextFlowByLangId(DROP, this.dropName);
    this.progressBar.maximum = mapBossCallCost;
    this.progressBar.setValueNow(summonExp);
    const isFull = summonCount >= mapBossMaxNum;
    this.labHint.text = isFull ? say('次数已经攒满，召唤后才会继续积攒') : say('开启宝箱可以积攒召唤次数');
    this.labStoreCount.text = withValues(STORED, summonCount, mapBossMaxNum);
    this.labFreeCount.text = withValues(FREE, Math.max(0, free - summonFreeCount));
    this.curiosPrivilegeCount.text = text(BY_CURIOS);
    Util.setIncludeInLayoutVisible(this.curiosPrivilegeCount, byCurios > 0);
    // What was used beyond the free ones counts against the card. With 3 free, 2 by card and 4
    // used, the line above shows max(0, 3 - 4) = 0, one use goes to the card, and 2 - 1 = 1 is
    // left here.
    this.showCard(Math.max(0, model.getMonthFreeCount() - Math.max(0, summonFreeCount - free)));
    this.costItem.data = { costType: CostType.Prop, costId: Item.BoxKey, costCount: model.row?.mapBossSummonCost };
    // Gray when neither a stored nor a free summon is left. onClickSummonBoss tests the same
    // condition, so both must change together.
    Util.setGray(this.btnSummon, summonCount <= 0 && summonFreeCount >= model.getMaxSummonFreeCount());
  }

  /** Shows the daily bonus of the monthly card. */
  private showCard(left: number): void {
    const { hasMonthCard } = GameModules.BoxLayerModel;
    // The hint appears only if the card would bring something. The count is green when it can be
    // used now, and red when it is zero or the card is missing.
    const note = left && !hasMonthCard ? `(${text(NEEDS_CARD)})` : '';
    const count = colored(left + note, left && hasMonthCard ? GOOD : BAD);
    this.labMonthCardCount.textFlow = TextFlowUtils.generateTextFlow(text(BY_CARD) + count);
    this.btnMonthCard.icon = hasMonthCard ? 'bzh_bm_meiritequan' : 'bzh_bm_huoqutequan';
    Util.setIncludeInLayoutVisible(this.cardGroup, opens('SuperGiftMainView'));
  }

  private onClickSummonBoss(): void {
    const { BoxLayerModel: model, ItemModel: items } = GameModules;
    const { summonCount, summonFreeCount } = model.getBoxInfo();
    // Checked before the summons, so a player without enough keys does not get the message about
    // used summons. A missing price counts as 0.
    if (!items.checkItemEnough(Item.BoxKey, model.row?.mapBossSummonCost ?? 0, true)) return;
    if (summonCount <= 0 && summonFreeCount >= model.getMaxSummonFreeCount()) {
      tip(NO_SUMMONS);
      return;
    }
    // The loop is busy, so nothing is summoned by this tap. The panel makes way only in the
    // equipment state and otherwise stays open.
    if (model.loop.askToWait()) {
      if (model.isInState(LoopState.Equip)) this.CloseSelf();
      return;
    }
    model.loop.summonBoss();
    this.CloseSelf();
  }
}
