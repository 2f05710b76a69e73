/*
 * Shows the level of the box, the chances of each listed quality now and at the next level, and
 * the items found from certain levels on. An upgrade is paid in parts and then takes time, which
 * talismans, an advert or help from the guild can shorten. The base page drives payment and
 * skipping through the growth, buy, skip and showPage members given here, while requests go
 * through the box model. The static checks also serve the red dots, so they work without an open
 * panel.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { settings } from '../../../launcher/settings';
import { GameServer } from '../../../net/clock/GameServer';
import { RequestId } from '../../../net/protocol/messages';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { SKIP_ADVERT } from '../BoxGrowth';
import { GrowthPage } from './GrowthPage';
import { canGrow, canPay, type Growth, isGrowing, levelGrowth, neededSkips, SKIPPED, SPEED_UP } from './growth';

const MOST_ROWS = 9;
const LEVEL = 30020119; // {0}级
const NEXT_LEVEL = 30020120; // {0}级
const NO_NEXT = 30020130; // 已满级
const NOTHING = 30020131; // —
/** Type of the host notification that a player can subscribe to. */
const LEVEL_NEWS = 3;
const HELP_WITH_BOX = 1;
/** Delay in ms between the highlights of two rows. */
const RIPPLE = 70;

/**
 * Qualities count from 1 and the weights from 0, so quality 3 is at index 2. The result is
 * undefined beyond the last level, which differs from a weight of 0.
 */
const weightAt = (level: number, quality: number): number | undefined =>
  GameModules.Config.BoxConfig?.[level]?.equipQualityWeight[quality - 1];

export interface BoxLevelUpItem extends BoxLevelUpItemSkin {}
/** Probability of a quality, now and at the next level. */
export class BoxLevelUpItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const quality = this.data;
    const level = GameModules.BoxLayerModel.getBoxLevel();
    // Only the current chance gets a default. The next one stays undefined at the last level, so
    // that a dash appears there instead of 0 %.
    const [now = 0, next] = [weightAt(level, quality), weightAt(level + 1, quality)];
    const color = QualityUtil.getQualityBg(quality);
    this.labName.text = QualityUtil.getEquipQualityName(quality);
    for (const ground of [this.imgLeftBg, this.imgRightBg]) QualityUtil.SetQualityShowBG(ground, color);
    this.labLeftVal.text = percent(now, 2);
    this.labRightVal.text = next === undefined ? text(NOTHING) : percent(next, 2);
    // At the last level, or with an equal or lower chance, the row looks the same as before. A
    // change from 0 to a positive weight counts as better.
    this.currentState = next !== undefined && next > now ? 'better' : 'same';
  }

  /**
   * The panel passes a longer delay to each further row, so the highlight runs down the list.
   */
  PlayEff(delay: number): void {
    TimerManager.ins().doTimer(delay, 1, () => this.spEff.setAnimation(0, 'a_1', false), this);
  }
}

interface Find {
  /**
   * The level is the one from which boxes contain the item; unlock tells whether the player's box
   * has reached it.
   */
  itemId: number;
  level: number;
  unlock: boolean;
}

export interface BoxLevelRewardItem extends BoxLevelRewardItemSkin {}
/** A special item that boxes contain from a certain level. */
export class BoxLevelRewardItem extends ItemRenderer<Find> {
  protected override dataChanged(): void {
    const { itemId, level, unlock } = this.data;
    this.itemIcon.data = { id: itemId };
    this.labLevel.text = text(LEVEL, level);
    this.currentState = unlock ? 'open' : 'locked';
  }
}

export interface BoxLevelPanel extends BoxLevelPanelSkin {}
/** Upgrades the level of the box, which improves its contents. */
export class BoxLevelPanel extends GrowthPage {
  static override NAME = 30020159; // 宝箱等级

  // ---- red dots

  static checkShowRedPoint = (): boolean => canGrow(levelGrowth());

  /** Whether the player has enough talismans to finish the upgrade, and saves at least the time of a whole one. */
  static checkCanSkip(): boolean {
    const growth = levelGrowth();
    // An end that has passed gives a negative rest and thus no dot. A rest of exactly SKIPPED
    // still qualifies.
    const isWorthIt = growth.end - GameServer.serverTime >= SKIPPED;
    return isWorthIt && GameModules.ItemModel.GetItemCount(SPEED_UP) >= neededSkips(growth.end);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BoxLevelTree, 'BoxLevelCanUpgrade', this.btnBuyExp);
    this.bindRedNode(RedTrees.BoxLevelTree, 'BoxLevelCanSkip', this.btnSkip);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Works only while BoxLevelUpView is open, because its tab bar holds the second target. Index
    // 1 is the second tab.
    const { commonWin } = GameModules.ViewManager.getView(registry.get('BoxLevelUpView')!)!;
    return { 1: this.btnBuyExp, 2: commonWin.childrenTabBar?.getElementAt(1) };
  }

  // ---- growth

  protected readonly payment = RequestId.boxLevelUp;
  /**
   * Calculated anew on each access. Code that needs several matching values takes it once, as
   * showPage and buy do.
   */
  protected get growth(): Growth {
    return levelGrowth();
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this._AddClick(this.btnLevelUp, () => GameModules.BoxLayerModel.sendUpgradeCheck());
    this._AddClick(this.btnAdSkip, this.watchAdvert);
    this._AddClick(this.btnHelpSkip, () => GameModules.BoxLayerModel.sendAskForHelp());
    this.observe(MessageDef.BOX_LEVEL_PLAY_EFF, this.playLevelEff);
    // News from the guild affects only the help button, so the rest of the page is left alone.
    for (const event of [MessageDef.Guild_Add_Record, MessageDef.Guild_Assist_Update])
      this.observe(event, this.showHelp);
  }

  /** If gold is missing, a gift of the host may be offered. */
  protected override tryToBuy(): void {
    // The attempt comes first, and the growth is read again afterwards to see whether the player
    // can pay.
    super.tryToBuy();
    if (!canPay(this.growth)) registry.get('GuideTTSideIconRule')?.checkPop();
  }

  protected buy(): void {
    const { paid, costs } = this.growth;
    // True for the last part: with 5 costs, that is when 4 are paid. Earlier payments do not ask,
    // so the player is not bothered with each tap.
    if (paid === costs.length - 1) this.subscribe();
    GameModules.BoxLayerModel.requestBoxUpGrade();
  }

  /** Offers a notification by the host when the upgrade is finished. */
  private subscribe(): void {
    GameModules.SettingModel?.onSubscribeRequest([LEVEL_NEWS]);
    // The feed is an extra of certain hosts. Elsewhere the parameter or the function is missing
    // and nothing happens.
    if (AppInfo.params.ttFeed === 1) platform.tt_requestFeedSubscribe?.(LEVEL_NEWS, settings.feedContents.boxLevel);
  }

  protected skip(count: number): void {
    GameModules.BoxLayerModel.sendBoxSkip('level', { count });
  }

  private watchAdvert(): void {
    const { AdModel: adverts, BoxLayerModel: model } = GameModules;
    // The skip is requested from the callback, not directly after the call, which does not wait
    // for the advert.
    adverts.showRewardAd(SKIP_ADVERT, () => model.sendBoxSkip('level', { advert: true }), null, false, false);
  }

  // ---- content

  protected showPage(): void {
    const { growth } = this;
    const level = GameModules.BoxLayerModel.getBoxLevel();
    this.labCurLevel.text = text(LEVEL, level);
    this.labNextLevel.text = text(growth.isLast ? NO_NEXT : NEXT_LEVEL, level + 1);
    this.imgMaxLevel.visible = growth.isLast;
    // Everything is paid and the time is over, but the server has not confirmed it yet.
    this.btnLevelUp.visible = growth.paid >= growth.costs.length;
    // Both buttons depend on one condition, so exactly one of them is visible.
    this.btnBuyExp.visible = !this.btnLevelUp.visible;
    // The skip buttons are brought up to date only during an upgrade, since there is no time to
    // shorten otherwise.
    if (isGrowing(growth)) this.showSkips();
    this.showChances(level);
    this.showFinds(level);
  }

  private showChances(level: number): void {
    const weights = GameModules.Config.BoxConfig?.[level]?.equipQualityWeight ?? [];
    const first = weights.findIndex((weight) => weight > 0);
    // Leading qualities without a chance are left out, later ones are kept because the next level
    // may bring them. Weights of 0, 0, 5, 3, 0 give first = 2 and the qualities 3, 4 and 5.
    // Without a row for the level the list is empty.
    const qualities = weights.slice(first, first + MOST_ROWS).map((_, i) => first + i + 1);
    this.list.updateData(qualities);
  }

  private showFinds(level: number): void {
    const rows = records(GameModules.Config.BoxConfig);
    // The id of a row is its level. At level 7, the items of row 5 are open and those of row 9
    // locked, but both are listed, so players see what is to come.
    const finds = rows.flatMap((row) =>
      (row?.itemShow ?? []).map((itemId): Find => ({ itemId, level: row!.id, unlock: level >= row!.id })),
    );
    this.listExtraItem.updateData(finds);
  }

  private showSkips(): void {
    const next: number = GameModules.AdModel.getNextAdTIme(SKIP_ADVERT);
    // The advert time is in milliseconds and is compared with the clock in milliseconds. The
    // countdown below expects seconds, hence the division by 1000.
    const rests = next > GameServer.serverTimeMilli;
    // Hides the parent, so that the surroundings of the button leave the layout with it.
    Util.setIncludeInLayoutVisible(this.btnAdSkip.parent, GameModules.AdModel.hasAdverts());
    this.btnAdSkip.enabled = !rests;
    this.groupAdTime.visible = rests;
    if (rests) this.duraLabNextAd.SetEndTime(next / 1000, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
    this.showHelp();
  }

  /** The guild can be asked for help once per level. */
  private showHelp(): void {
    const { AllianceModel: guild } = GameModules;
    // Compared with false on purpose: if the check is not available, the result is undefined and
    // the button stays hidden instead of offering help that cannot be requested.
    const shown = !!guild?.isHaveAlliance() && guild.checkHaveAllianceAssist?.(HELP_WITH_BOX) === false;
    this.btnHelpSkip.visible = this.btnHelpSkip.includeInLayout = shown;
  }

  private playLevelEff(): void {
    GameModules.SoundManager.PlayEffect('common_levelup_2_mp3');
    // Rows start 70 ms apart: the first at 0, the third at 140, the ninth at 560. A position
    // without a renderer is skipped.
    for (let i = 0; i < this.list.numElements; i++)
      (this.list.getElementAt(i) as BoxLevelUpItem | undefined)?.PlayEff(i * RIPPLE);
  }
}
