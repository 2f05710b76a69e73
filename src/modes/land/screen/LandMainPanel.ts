/*
 * Runs the farm screen for the player's own land and for a visited one. On opening it registers
 * with LandModel, observes the farm's messages and draws everything; later messages redraw only
 * the parts they concern, and updatePanel redraws the whole after a change of farm. Plot
 * animations take their effects from pools and hold back a request until they end, while OnClose
 * sends what is still held back. The static red dot check works from the models alone and needs no
 * open panel.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { closeClouds, openClouds } from '../../../core/view/CloudTransition';
import { holdScreen } from '../../../core/view/holdScreen';
import type { DisplayObject } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { settings } from '../../../launcher/settings';
import { Card } from '../../../shop/shop/rows';
import { SkeletonAnimation } from '../../../ui/spine';
import { isOpen, openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';
import { BLOCKS, BUILDINGS, FarmItem, FIRST_MAGIC, isMagic, isRipe, MAGIC_BLOCKS } from '../rules';
import type { BlockInfo, LandBlockItem } from './LandBlockItem';
import { LandSeedResultEff } from './LandSeedResultEff';
import { resultOf } from './results';

const OWNER = 30031925; // {0}的灵田
const MICE = 30031964; // 灵鼠{0}/{1}
const TOP_LEVEL = 30032111; // 已满级
const HELP = 6;
const GUIDE = 201;
/**
 * Entry i is sent together with settings.feedContents.farm[i], so the order of both lists has to
 * match.
 */
const FEEDS = [1, 1, 3];

/** Types of plot animations. */
enum Effect {
  Seeds = 1,
  Fertilizer = 2,
  Crop = 3,
}
const files: Record<Effect, string> = {
  [Effect.Seeds]: 'sp_ui_lingtian_bozhong',
  [Effect.Fertilizer]: 'sp_ui_lingtian_shifei',
  [Effect.Crop]: 'sp_ui_lingtian_zuowu',
};

interface EffectLook {
  name?: string;
  x?: number;
  y?: number;
  scale?: number;
  speed?: number;
}

/**
 * These counters are visible only on the player's own farm; updatePanel hides them during a visit.
 */
const OWN_ITEMS = [
  FarmItem.DailySeed,
  FarmItem.Seed,
  FarmItem.GoodSeed,
  FarmItem.RareSeed,
  FarmItem.Fertilizer,
  FarmItem.GoodFertilizer,
  FarmItem.BuildingPoints,
] as const;
/**
 * Delay that stands in for the animation of a crop without a picture.
 */
const UNKNOWN_RESULT = 500;

export interface LandMainPanel extends LandMainPanelSkin {}
/** The farm of the player, or the one that he visits. */
export class LandMainPanel extends BaseEuiView {
  static override IS_FULL = true;
  static redPointEventList = [
    MessageDef.Land_Block_Update,
    `${MessageDef.SYSTEM_CLICK_UPDATE}${System.Farm}`,
    MessageDef.Land_Info_Update,
    MessageDef.Land_Build_Update,
  ];

  /** Requests that follow the running plot animations. The player cannot leave before. */
  private readonly waiting = new Set<() => void>();
  /**
   * The position in this list is the plot index, while magicBlocks starts again from 0;
   * getBlockItem converts between them.
   */
  private blocks: LandBlockItem[] = [];
  private magicBlocks: LandBlockItem[] = [];
  private readonly results: LandSeedResultEff[] = [];
  /**
   * Holds idle animations only. One that plays is taken out, so two plots animated at the same
   * time never share an object.
   */
  private readonly effects: Record<Effect, SkeletonAnimation[]> = { 1: [], 2: [], 3: [] };

  static override openCheck(showTip: unknown = true): boolean {
    // Only the exact value false silences the tip; any other argument leaves it on.
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Farm, showTip !== false);
  }

  private get model() {
    return GameModules.LandModel;
  }

  protected override initUI(): void {
    const part = <One>(name: string) => (this as unknown as Record<string, One>)[name];
    this.blocks = BLOCKS.map((i) => part<LandBlockItem>(`blockItem_${i}`));
    this.magicBlocks = MAGIC_BLOCKS.map((_, i) => part<LandBlockItem>(`blockItem2_${i}`));
    this._AddClick(this.returnBtn, this.goBack);
    this._AddClick(this.levelHelpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.logBtn, () => openWindow('LandLogMainWin'));
    this._AddClick(this.stealBtn, () => openWindow('LandStealPanel'));
    this._AddClick(this.shopBtn, () => openWindow('LandShopPanel'));
    this._AddClick(this.alchemyBtn, this.openAlchemy);
    this._AddClick(this.cardBtn, this.openCard);
    this._AddClick(this.mouseBtn, () => openWindow('LandMousePanel'));
    this._AddClick(this.offlineGr, () => openWindow('LandCuriosRewardPanel'));
  }

  protected override initRedTarget(): void {
    const tree = RedTrees.FarmRedTree;
    this.bindRedNode(tree, 'FarmLandLog', this.logBtn);
    this.bindRedNode(tree, 'FarmMouse', this.mouseBtn);
    this.bindRedNode(tree, 'FarmLandCard', this.cardBtn);
  }

  protected override OnOpen(): void {
    // The model gets the panel and the observers are set up before the first drawing, so a message
    // that arrives from then on finds a panel ready to redraw.
    this.model.setMainPanel(this);
    this.observeFarm();
    this.initCurrencyItems();
    this.updatePanel();
    void this.playClouds();
    this.model.showLoot();
    if (this.model.isLandCardAuto) this.model.sendGetCacheReward();
    GameModules.SettingModel?.onSubscribeRequest([1, 2]);
    if (AppInfo.ckState) this.cardBtn.visible = false;
  }

  protected override playerChanged(): void {
    // The card unlocks the second steamer and decides the privilege label, so both are drawn
    // again.
    this.drawSteamers();
    this.showCard();
  }

  private observeFarm(): void {
    this.observe(`${MessageDef.ITEM_UPDATE}${FarmItem.Experience}`, this.refreshLandLv);
    this.observe(MessageDef.Land_Level_Update, this.refreshLandLv);
    this.observe(`${MessageDef.ITEM_UPDATE}${FarmItem.Fertilizer}`, this.showFertilizerTime);
    // The message carries the plot index, so only that plot is redrawn.
    this.observe(MessageDef.Land_Block_Update, this.drawBlock);
    this.observe(MessageDef.Land_Change_Dbid, this.updatePanel);
    this.observe(MessageDef.Land_Info_Update, this.updatePanel);
    this.observe(MessageDef.Land_Global_Time_Update, (elapsed) => {
      for (const block of [...this.blocks, ...this.magicBlocks]) block.onUpdate(elapsed);
    });
    this.observe(MessageDef.Land_Build_Update, () => {
      this.drawBuildings();
      this.drawBlocks();
      // The limits were copied into the item data, so they must be read again or the counters
      // would keep the old ones.
      this.initCurrencyItems();
    });
    this.observe(`${MessageDef.ITEM_UPDATE}${FarmItem.BuildingPoints}`, this.drawBuildings);
    for (const event of [
      MessageDef.Land_Rob_Update,
      `${MessageDef.ITEM_UPDATE}${FarmItem.Mouse}`,
      MessageDef.Land_Rat_Skin_Update,
    ])
      this.observe(event, this.showMice);
    this.observe(MessageDef.Land_Dumpling_Update, this.drawSteamers);
    this.observe(MessageDef.LAND_CARD_UPDATE, () => {
      this.showCard();
      // The card also raises the harvest.
      this.drawBlocks();
    });
    this.observe(MessageDef.Land_Offline_Reward_Update, this.showOffline);
  }

  /** Plays the opening cloud animation. */
  private async playClouds(): Promise<void> {
    const { cloudSp, maskGr, contentGr } = this;
    maskGr.visible = cloudSp.visible = true;
    // The guide is told that the screen is still entering; the timer below or OnClose takes this
    // back.
    GameModules.GuideUtil?.setEntering(this, true);
    // The clouds close over the screen as it was.
    const uncover = holdScreen(this, this.getChildIndex(cloudSp.parent!));
    // If the panel closes while the clouds are still moving, the held picture is released all the
    // same.
    this.onceClosed(uncover);
    // The real content stays transparent until the clouds have met. Showing it earlier would
    // reveal the farm before it is covered.
    contentGr.alpha = 0;
    await closeClouds(cloudSp);
    uncover();
    contentGr.alpha = 1;
    cloudSp.play('a_2', 0);
    this.AddTimer(300, 1, async () => {
      await openClouds(cloudSp);
      maskGr.visible = cloudSp.visible = false;
      GameModules.GuideUtil?.setEntering(this, false);
    });
  }

  // ---- drawing

  static createBlockInfoData(index: number): BlockInfo {
    const { LandModel: model } = GameModules;
    // A plot without a record is drawn as empty, with no crop and a count of 0.
    const block = model.getCurLandBlockInfo(index) ?? { index, rewardId: 0, curCount: 0, finishTime: 0 };
    // The order of the spread matters: the first two fields are only defaults that the block may
    // replace, while isUnlock comes last and wins over anything in the block.
    return { ratSkin: 0, oldRewardId: 0, ...block, isUnlock: model.checkCurLandBlockUnlock(index) };
  }

  static checkSeedResultInfo = resultOf;

  getBlockItem(index: number): LandBlockItem {
    // Magic plots are numbered on from FIRST_MAGIC without gaps, so plot FIRST_MAGIC + 1 is
    // magicBlocks[1].
    return isMagic(index) ? this.magicBlocks[index - FIRST_MAGIC] : this.blocks[index];
  }

  private drawBlock(index: number): void {
    // An index without an item on the screen is ignored.
    this.getBlockItem(index)?.init(LandMainPanel.createBlockInfoData(index));
  }
  private drawBlocks(): void {
    for (const index of [...BLOCKS, ...MAGIC_BLOCKS]) this.drawBlock(index);
  }
  private drawBuildings(): void {
    for (const type of BUILDINGS) this[`buildItem_${type}`].init(type);
  }
  private drawSteamers(): void {
    this.cookGr.visible = this.model.checkIsSelfLand();
    // The steamers belong to the player, so on a visited farm they are hidden and left undrawn.
    if (!this.cookGr.visible) return;
    this.cookItem_0.init(0);
    this.cookItem_1.init(1);
  }

  private initCurrencyItems(): void {
    // Items that are missing here get an undefined limit.
    const limits: Record<number, number> = {
      [FarmItem.DailySeed]: this.model.getDailySeedMaxCount(),
      [FarmItem.Fertilizer]: this.model.getFertilizerMaxCount(),
      [FarmItem.FriendFertilizer]: this.model.getFertilizerSpMaxCount(),
    };
    // Both the own and the visitor's counters are filled here, whichever farm is shown;
    // updatePanel decides which of them can be seen.
    for (const itemId of [...OWN_ITEMS, FarmItem.FriendFertilizer, FarmItem.Material] as const)
      this[`item_${itemId}`].data = { itemId, limit: limits[itemId], isHideAddBtn: true };
  }

  updatePanel(): void {
    const isOwn = this.model.checkIsSelfLand();
    this.levelGr.visible = isOwn;
    this.nameGr.visible = !isOwn;
    if (isOwn) {
      this.refreshLandLv();
      this.showFertilizerTime();
    } else {
      // The countdown may still run from the player's own farm and has to end with the visit.
      this.fertilizerTime.Stop();
      this.fertilizerTime.visible = false;
      this.nameLab.text = text(OWNER, this.model.getCurLandInfo()?.name ?? '');
    }
    for (const id of OWN_ITEMS) Util.setIncludeInLayoutVisible(this[`item_${id}`], isOwn);
    // This counter is the reverse of the others and takes up room in the layout only on a visited
    // farm.
    Util.setIncludeInLayoutVisible(this.item_32, !isOwn);
    this.drawBlocks();
    this.drawBuildings();
    this.drawSteamers();
    this.showMice();
    this.showCard();
    this.showOffline();
  }

  private showFertilizerTime(): void {
    const next = GameModules.ItemModel.getTimeItemNextRestoreTime(FarmItem.Fertilizer);
    // No time is shown when nothing is due to be restored, that is when next is 0 or less.
    this.fertilizerTime.visible = next > 0 && this.model.checkIsSelfLand();
    if (this.fertilizerTime.visible) this.fertilizerTime.SetEndMilliTime(next);
    else this.fertilizerTime.Stop();
  }

  private refreshLandLv(): void {
    const level = this.model.getSelfLandLv();
    // A level without a row, or with exp 0, counts as the top one.
    const { exp = 0 } = GameModules.Config.PlantLevelConfig?.[level] ?? {};
    const now = GameModules.ItemModel.GetItemCount(FarmItem.Experience);
    this.levelLab.text = String(level);
    // With exp 300 and 120 points the bar gets 120 of 300 and reads 120/300. At the top level it
    // is filled with 100 of 100, which also avoids a maximum of 0.
    this.levelBar.setProgress(exp ? now : 100, exp || 100);
    this.levelBar.labelFunction = () => (exp ? `${now}/${exp}` : text(TOP_LEVEL));
  }

  private showMice(): void {
    this.mouseLab.text = text(MICE, this.model.getFreeMouseCount(), GameModules.ItemModel.GetItemCount(FarmItem.Mouse));
    const thieves = GameModules.Config.PlantThiefConfig;
    this.mouseImg.source = thieves?.[this.model.getRatSkin()]?.icon ?? '';
  }

  private showCard(): void {
    // Owning the card is not enough; the automatic mode must be on as well.
    this.privilegeLab.visible = !!GameModules.RechargeModel?.checkMonthCard(Card.Land) && this.model.isLandCardAuto;
  }

  private showOffline(): void {
    this.offlineGr.visible = this.model.haveOfflineReward() && this.model.checkIsSelfLand();
  }

  // ---- buttons

  private goBack(): void {
    // From a visited farm the button leads home and the panel stays open. At home it does nothing
    // while a request still waits for its animation.
    if (!this.model.checkIsSelfLand()) this.model.returnSelfDbid();
    else if (!this.waiting.size) this.CloseSelf();
  }

  private openAlchemy(): void {
    // If the alchemy window is already open, closing the farm is enough to get back to it.
    if (isOpen('AlchemyMainWin')) this.CloseSelf();
    else openWindow('AlchemyMainWin', registry.get('AlchemyFormulaSelectPanel'));
  }

  private openCard(): void {
    if (GameModules.RechargeModel?.checkMonthCard(Card.Land)) openWindow('LandPrivilegePanel');
    else openWindow('SuperGiftMainView', registry.get('LandCard'));
  }

  /** On the farm of a neighbour, the steps for the player's own plots have to wait. */
  GetGuideTarget(): Record<number, DisplayObject | null | undefined> {
    // Step 1 gives null on a visited farm but undefined at home while the first plot has no
    // visible plant button, so the two cases stay distinguishable for the guide.
    const { plantBtn, growingGr } = this.blocks[0];
    const own = this.model.checkIsSelfLand();
    return { 1: own ? (plantBtn.visible ? plantBtn : undefined) : null, 2: own ? growingGr : null, 3: this.stealBtn };
  }

  // ---- animations

  private async getLandSp(kind: Effect, index: number, look: EffectLook = {}): Promise<void> {
    // Plays one animation over a plot and resolves when it has ended. It reuses an idle object of
    // the same kind if there is one, and otherwise creates one.
    const { name = 'a_1', x = 0, y = 0, scale = 1, speed = 1 } = look;
    const effect = this.effects[kind].pop() ?? new SkeletonAnimation();
    // Only a new object has no parent. Pooled ones keep their place in effectGr and their files,
    // which is why each kind needs its own pool.
    if (!effect.parent) {
      effect.res = files[kind];
      this.effectGr.addChild(effect);
    }
    this.place(effect, index, x, y);
    effect.visible = true;
    effect.scaleX = effect.scaleY = scale;
    effect.setTimeScale(speed);
    // The object may return to the pool only after its track is disposed; sooner, another plot
    // could take it in the middle of playing.
    await effect.play(name, 1).waitTrackDispose();
    effect.visible = false;
    this.effects[kind].push(effect);
  }

  private place(effect: DisplayObject, index: number, x = 0, y = 0): void {
    const block = this.getBlockItem(index);
    // Plots and effects sit in different containers, so the plot's centre goes through global
    // coordinates. The offsets are added afterwards, in units of effectGr.
    const { x: left, y: top } = block.localToGlobal(block.width / 2, block.height / 2);
    const at = this.effectGr.globalToLocal(left, top);
    effect.x = at.x + x;
    effect.y = at.y + y;
  }

  private async busy(index: number, play: Promise<void>, done: () => void): Promise<void> {
    const block = this.getBlockItem(index);
    block.beforeAni();
    // The set compares functions by identity, so each animation needs its own callback; the same
    // one passed twice would be kept and called once.
    this.waiting.add(done);
    await play;
    block.afterAni();
    // If OnClose has already sent the request, the set is empty, delete returns false and the
    // request is not sent twice.
    if (this.waiting.delete(done)) done();
  }

  playSeedingAni(index: number, done: () => void): void {
    void this.busy(index, this.getLandSp(Effect.Seeds, index, { speed: 1.8 }), done);
  }

  playSpeedUpAni(index: number, done: () => void): void {
    void this.busy(index, this.getLandSp(Effect.Fertilizer, index, { y: 40, speed: 1.8 }), done);
  }

  playUnlockAni(index: number, done: () => void): void {
    void this.getBlockItem(index).playUnlockAni(done);
  }

  /** Shows the crop of a planted seed: first the usual one, and then the better one if luck has replaced it. */
  async playSeedResultAni(crop: number, index: number, oldCrop: number): Promise<void> {
    // The pictures follow each other because each is awaited. With oldCrop 39 and crop 40 both are
    // shown in that order; with oldCrop 0 only the crop is.
    for (const id of [oldCrop, crop]) if (id > 0) await this.showResult(id, index);
    // The guide goes on only after the last picture, even if the crop has none.
    GameModules.GuideUtil?.continueGuide(GUIDE);
  }

  private async showResult(crop: number, index: number): Promise<void> {
    const { image, animation } = resultOf(crop);
    if (!image) {
      await new Promise<void>((next) => this.AddTimer(UNKNOWN_RESULT, 1, () => next()));
      return;
    }
    // Finished pictures are reused; a new one is made only when all existing ones are still
    // playing.
    const effect = this.results.pop() ?? new LandSeedResultEff();
    if (!effect.parent) this.effectGr.addChild(effect);
    effect.visible = true;
    this.place(effect, index, -110, -60);
    // Resolves when the picture's own animation ends. The picture goes back to the pool at that
    // moment, even when the caller below does not wait for this promise.
    const shown = new Promise<void>((next) => {
      effect.init(image, () => {
        effect.visible = false;
        this.results.push(effect);
        next();
      });
    });
    // A crop with an animation sets the pace by that animation; the others, such as 101, wait for
    // the picture.
    await (animation ? this.getLandSp(Effect.Crop, index, { name: animation, scale: 0.8 }) : shown);
  }

  // ---- red dot

  static checkShowRedPoint(): boolean {
    const { LandModel: model, UnlockSystem, SystemTipsModel, ItemModel } = GameModules;
    if (!UnlockSystem.isSystemUnlock(System.Farm)) return false;
    const isSeen = (key: string): boolean => !!SystemTipsModel?.isClickSystem(System.Farm, key);
    // The two methods are passed without their object, so they have to work without model as this.
    const blocks = BLOCKS.filter(model.checkSelfLandBlockUnlock).map(model.getSelfLandBlockInfo);
    // Ripe crops light the dot regardless of any seen mark, unless nothing is left on the plot or
    // a robber is at it. The reminders below stop once their key is marked as seen.
    if (blocks.some((block) => block && block.curCount > 0 && !block.robber && isRipe(block, now()))) return true;
    if (!isSeen('robber') && blocks.some((block) => block?.robber)) return true;
    // A plot counts as empty if it has no record or no crop in it. Locked plots were filtered out
    // above.
    const isEmpty = blocks.some((block) => !block || block.rewardId <= 0);
    const hasSeed = [FarmItem.DailySeed, FarmItem.Seed, FarmItem.GoodSeed].some((id) => ItemModel.GetItemCount(id) > 0);
    if (isEmpty && hasSeed && !isSeen('emptyBlock')) return true;
    return !isSeen('buildUpgrade') && BUILDINGS.some((type) => model.checkBuildCanUpgrade(type));
  }

  protected override OnClose(): void {
    // Another window has closed the farm during an animation.
    for (const send of this.waiting) send();
    // An animation that ends later finds its request gone from the set and does not send it again.
    this.waiting.clear();
    this.model.setMainPanel(null);
    GameModules.GuideUtil?.setEntering(this, false);
    this.model.clearCacheData();
    // Otherwise the farm opens at the last neighbour's next time.
    if (!this.model.checkIsSelfLand()) this.model.returnSelfDbid();
    // Closing the farm marks these reminders as seen. The keys must match those in
    // checkShowRedPoint and LandMainBuildItem.
    for (const key of ['robber', 'emptyBlock', 'buildUpgrade'])
      GameModules.SystemTipsModel?.setClickSystem(System.Farm, key, true);
    // The host can notify players of ripe crops, thieves and a full bag.
    if (AppInfo.params.ttFeed === 1)
      for (const [i, type] of FEEDS.entries()) platform.tt_requestFeedSubscribe?.(type, settings.feedContents.farm[i]);
  }
}
