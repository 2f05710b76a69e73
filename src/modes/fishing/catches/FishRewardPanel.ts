/*
 * Presents a caught fish beside the kept fish of the same type and carries out the player's
 * decision. UpdateContent picks a fish from the model's waiting list, stores it in shown, fills
 * the cards and stores the difference in power in gain; the button handlers work on these two
 * fields. Decisions go to the model as deals, whose callbacks close the window and let the model
 * offer the next reward. A replacement takes two deals: the new fish is put in first, then the
 * former one is shown here and delivered or sold.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Share } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, type Group, type Label, type List, Tween } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { SpineHelper } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { FishConst, FishDealType } from '../model/FishConst';
import { FishHelp } from '../model/FishHelp';
import { isRelic, type KnownFish } from '../rules';

const WEIGHT = 30035821; // 重量：
const STRONGER = 30032728; // 这条鱼能提升战力，确定卖掉吗？
const WEAKER = 30035846; // 换上这条鱼会降低战力，确定替换吗？
const SKILLED = 30035874; // 这条鱼身怀特技，确定舍弃吗？
const LOCKED = 30035939; // 这个位置的鱼已锁定，要解锁吗？
const KING = 105;
/**
 * Horizontal shift of the spine animation by fish id; ids that are not listed stay at 0.
 */
const KING_OFFSETS: Readonly<Record<number, number>> = { 5412: -25, 5413: -20, 5414: -15 };
/**
 * Icons are scaled by LARGE, and by a further 1.2 from this quality on.
 */
const [LARGE, FROM_QUALITY] = [1.75, 9];
/**
 * Milliseconds of one frame at 30 frames per second, about 33.3. Tween times below are multiples
 * of it.
 */
const STEP = 1000 / 30;
const [FALLS, RISES] = ['font_num_zhanliDown_fnt', 'font_num_zhanliUp_fnt'];

/** The labels of one of the two fish that are compared. */
interface Card {
  name: Label;
  weight: Label;
  list: List;
  skillGr: Group;
  skill: Label;
  skillDesc: Label;
}

export interface FishRewardPanel extends FishRewardPanelSkin {}
/** Compares a caught fish with the kept one of its type. The player keeps it, delivers it for an order or sells it. */
export class FishRewardPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  private readonly model = GameModules.FishingModel;
  private shown: KnownFish | undefined;
  private gain = 0;
  /** True if the window closes only to show the next fish. */
  private goesOn = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    this._AddClick(this.sellBtn, this.sell);
    this._AddClick(this.putInBoxBtn, () => this.deal(FishDealType.putIn));
    this._AddClick(this.submitOrderBtn, () => this.deal(FishDealType.submit));
    this._AddClick(this.replaceBtn, this.replace);
    this._AddClick(this.shareBtn, this.share);
    UIUtils.SetClickEffect(this.sellBtn, this.sellBtn);
  }

  protected override OnOpen(uid?: number): void {
    GameModules.GuideUtil?.continueGuide();
    // An update message carries no uid into UpdateContent, so the window then turns to the first
    // waiting fish.
    this.observe(MessageDef.FISH_REPLACE_UPDATE, () => this.UpdateContent());
    this.model.clickProtect = false;
    // Forgets the fish of an earlier opening, which UpdateContent could otherwise fall back to
    // when the uid is not found.
    this.shown = undefined;
    this.UpdateContent(uid);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.putInBoxBtn };
  }

  getChangePower(): number {
    return this.gain;
  }

  /**
   * Read from the model on each access, so it reflects the list after a deal has changed it.
   */
  private get waiting(): KnownFish[] {
    return this.model.fishInfo.fishResult?.fishInfos ?? [];
  }

  // ---- what it shows

  UpdateContent(uid?: number): void {
    // Without a uid the first waiting fish is taken. With one, that fish is looked up, and if it
    // is no longer waiting the fish already on display stays.
    const fish = uid === undefined ? this.waiting[0] : (this.waiting.find((one) => one.uid === uid) ?? this.shown);
    if (!fish) {
      // Nothing is left to decide. Closing waits for the next tick because this can run while the
      // window is still opening.
      TimerManager.ins().doNext(this.CloseSelf, this);
      return;
    }
    // Stored before the config check, so the actions refer to this fish even if its asset row is
    // missing.
    this.shown = fish;
    const row = GameModules.Config.AssetsConfig?.[fish.id];
    if (!row) return;
    const { model } = this;
    const kept = model.getFishInfoByType(fish.type);
    const relic = isRelic(fish.type);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(row.desc));
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    const type = GameModules.Config.FishTypeConfig?.[fish.type];
    this.typeLab.text = type ? `[${text(type.name)}]` : '';
    this.weightLab.text = text(WEIGHT) + FishHelp.getFishWightDesc(fish.id, fish.multi);
    this.recordImg.source = FishConst.RecordIconConfig[model.getFishingRecord(fish)];
    this.showPicture(fish, row.quality);

    const isOrdered = model.checkFishIsInOrders(fish).length > 0;
    // Which buttons apply. An ordered fish whose type is already kept can be submitted or replace
    // the kept one, but not sold. A relic can always be sold and is not offered for the box, and a
    // fish of a type not yet kept has no sell button unless it is a relic.
    const buttons: [DisplayObject, boolean][] = [
      [this.submitOrderBtn, isOrdered],
      [this.putInBoxBtn, !kept && !relic],
      [this.replaceBtn, !!kept],
      [this.sellBtn, (!!kept && !isOrdered) || relic],
      [this.keptGr, !!kept],
    ];
    for (const [part, isShown] of buttons) UIUtils.setIncludeInLayoutVisible(part, isShown);
    this.sellHintImg.visible = !FishConst.NotShowShellTipConfig.includes(fish.type) && model.isBuyHuangjinRod();

    if (kept) this.showCard(this.keptCard, kept, null, false);
    // The new fish is compared with the attributes of the kept one, while the kept card above is
    // given null and shows no comparison. With no kept fish, undefined is passed on.
    this.showCard(this.newCard, fish, kept?.attrs, true);
    this.skillImg.visible = !!fish.skills?.length;
    UIUtils.setIncludeInLayoutVisible(this.noAttrLab, !fish.attrs.length);
    this.showPower(fish, relic);
    this.showDouble(fish);
  }

  private get keptCard(): Card {
    return {
      name: this.keptNameLab,
      weight: this.keptWeightLab,
      list: this.keptList,
      skillGr: this.keptSkillGr,
      skill: this.keptSkillLab,
      skillDesc: this.keptSkillDescLab,
    };
  }

  private get newCard(): Card {
    return {
      name: this.newNameLab,
      weight: this.newWeightLab,
      list: this.newList,
      skillGr: this.newSkillGr,
      skill: this.newSkillLab,
      skillDesc: this.newSkillDescLab,
    };
  }

  private showCard(card: Card, fish: KnownFish, compared: KnownFish['attrs'] | null | undefined, isNew: boolean): void {
    const { model } = this;
    const { AssetsConfig, FishAttrsConfig, SkillConfig } = GameModules.Config;
    card.name.text = text(AssetsConfig?.[fish.id]?.name ?? 0);
    QualityUtil.setLabelQualityStyle(card.name, fish.quality);
    card.weight.text = FishHelp.getFishWightDesc(fish.id, fish.multi);
    const lines = model.getAttrListData(
      fish.attrs,
      compared,
      isNew,
      model.isUnlockFishCard(),
      false,
      model.getRobAttrs(),
      model.getRaftRank(),
    );
    card.list.updateData(lines);
    // Only the first skill is shown. Its id leads to a row of FishAttrsConfig, whose id in turn
    // leads to the skill; a gap anywhere ends at a lookup of 0, and the skill group is hidden if
    // that finds nothing.
    const skill = SkillConfig?.[FishAttrsConfig?.[fish.skills?.[0] ?? 0]?.id ?? 0];
    UIUtils.setIncludeInLayoutVisible(card.skillGr, !!skill);
    if (!skill) return;
    card.skill.text = text(skill.skillName);
    card.skillDesc.textFlow = TextFlowUtils.generateTextFlow(text(skill.desc));
  }

  private showPicture({ id, type }: KnownFish, quality: number): void {
    const { FishConfig } = GameModules.Config;
    // The quality in the fish config takes precedence over that of the asset row.
    this.qualitySp.setAnimation(0, FishHelp.getQualitityAnimByQualitity2(FishConfig?.[id]?.quality ?? quality), true);
    const isKing = type === KING;
    // Removes the animation of the previous fish, as the same window can show several in a row.
    this.kingGr.removeChildren();
    this.iconImg.visible = !isKing;
    this.iconImg.source = FishConfig?.[id]?.icon ?? '';
    // The offset grows with the scale, so the icon's point (44, 44) stays at the parent's origin.
    // Below quality 9 the scale is 1.75 and the offset -77; from 9 on they are 2.1 and -92.4.
    const size = quality >= FROM_QUALITY ? LARGE * 1.2 : LARGE;
    Object.assign(this.iconImg, { scaleX: size, scaleY: size, x: -44 * size, y: -44 * size });
    // For other types king is false and the icon set above is the whole picture.
    const king = isKing && SpineHelper.createAsyncSpine(this.model.getKingFishPineResById(id));
    if (!king) return;
    king.x = KING_OFFSETS[id] ?? 0;
    this.kingGr.addChild(king);
    king.setAnimation(0, 'a_1', true);
  }

  private showPower(fish: KnownFish, relic: boolean): void {
    // Kept in a field because sell and replace choose their questions by it and getChangePower
    // hands it out.
    this.gain = this.model.gainOf(fish);
    // A relic shows no power, nor does a fish that changes nothing.
    UIUtils.setIncludeInLayoutVisible(this.powerGr, this.gain !== 0 && !relic);
    this.powerLab.font = this.gain < 0 ? FALLS : RISES;
    this.powerLab.text = `${this.gain < 0 ? '' : '+'}${this.gain}`;
  }

  private showDouble({ isDouble }: KnownFish): void {
    const mark = this.doubleGr;
    mark.visible = !!isDouble;
    const size = (scale: number) => ({ scaleX: scale, scaleY: scale });
    // The mark starts at 4.86 times its size, shrinks below normal, overshoots and settles at 1.
    // That is 4 + 3 + 6 = 13 steps, about 433 ms. The override replaces a tween still running from
    // the previous fish.
    if (isDouble)
      Tween.get(mark, { override: true })
        .set(size(4.86))
        .to(size(0.76), 4 * STEP)
        .to(size(1.15), 3 * STEP)
        .to(size(1), 6 * STEP);
  }

  // ---- actions

  private deal(way: FishDealType): void {
    // Acts on the fish in shown, so a caller that means another fish must display it first.
    if (this.shown) this.model.sendDealFish(way, [this.shown.uid], () => this.goOn());
  }

  /** Shows the next caught fish. */
  private goOn(): void {
    // Set before closing because OnClose reads it; otherwise moving on to the next fish could stop
    // automatic fishing.
    this.goesOn = true;
    this.CloseSelf();
    // The model looks for the next reward one tick later, after this window has been told to
    // close.
    TimerManager.ins().doNext(() => this.model.checkFishRewardTryOpen(), this.model);
  }

  private sell(): void {
    GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
    // Conditions that do not hold leave false in the list instead of a question.
    const questions = [
      this.gain > 0 && { text: text(STRONGER), key: 'ShllMorePowerFishTip' },
      !!this.shown?.skills?.length && { text: text(SKILLED), key: 'SellSkillFish' },
    ];
    const fish = this.shown;
    // An answer can come after the window has moved on to another fish, so the sale goes ahead
    // only if the same fish is still shown.
    askInTurn(questions, () => this.shown === fish && this.deal(FishDealType.shell));
  }

  private replace(): void {
    const fish = this.shown;
    if (!fish) return;
    // Read before the deal is sent, since the uid of the fish now kept is needed once the new one
    // has taken its place.
    const kept = this.model.getFishInfoByType(fish.type);
    // A locked place ends the attempt here. The player can unlock it from the warning, but has to
    // press replace again afterwards.
    if (this.model.typeFishIsLock(fish.type)) {
      const unlock = { func: () => this.model.sendFishLock(fish.type, 0) };
      UserWarn.ins().showWarnLabel(text(LOCKED), unlock);
      return;
    }
    const losesSkill = !fish.skills?.length && !!kept?.skills?.length;
    // At most one question is asked, and the loss of power comes first. A fish with -50 power and
    // no skill, replacing a skilled one, brings up only the question about power.
    const question =
      this.gain < 0
        ? { text: text(WEAKER), key: 'fish_sell_maxpower_equip' }
        : losesSkill && { text: text(SKILLED), key: 'fish_sell_skill_equip' };
    askInTurn([question], () => {
      if (this.shown === fish) this.model.sendDealFish(FishDealType.putIn, [fish.uid], () => this.sendAway(kept?.uid));
    });
  }

  /** Delivers the replaced fish if an order wants it, otherwise sells it. */
  private sendAway(uid: number | undefined): void {
    TimerManager.ins().doNext(() => {
      // After the swap the former fish is expected among the waiting ones. If it is not there, no
      // second deal is needed and the window goes on.
      const former = this.waiting.find((one) => one.uid === uid);
      if (!former) {
        this.goOn();
        return;
      }
      // Makes the former fish the shown one; deal sends the uid of shown and would otherwise act
      // on the fish just put in.
      this.UpdateContent(uid);
      this.deal(this.model.checkFishIsInOrders(former).length ? FishDealType.submit : FishDealType.shell);
    }, this);
  }

  private share(): void {
    const uid = this.shown?.uid;
    openWindow('ShareSelectionView', (channel: number) =>
      GameModules.ShareModel?.sendShareData(Share.Fish, [uid], channel),
    );
  }

  /** Closing the window while a fish waits for a decision ends automatic fishing. */
  protected override OnClose(): void {
    if (!this.goesOn && this.model.isHaveNotDeadFish() && this.model.isAutoFish) this.model.stopAutoFish();
    // Stops the animation of the mark, which could otherwise run on after the window has closed.
    Tween.removeTweens(this.doubleGr);
    dispatch(MessageDef.FISH_DEAK_TIP_UPDATE);
  }
}
