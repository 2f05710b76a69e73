/*
 * Shows the collection of souls as a book grouped by quality, with coercion progress above it and
 * buttons to related windows. The panel keeps no soul data of its own: it reads PetSoulModel
 * whenever it refreshes, and the model's messages trigger those refreshes. A refresh builds a new
 * book description, which the list turns into PetSoulMainItem cells that receive just an id and
 * look up the rest themselves. The hunting-ground button is updated separately, because it depends
 * on the summon end time and not on the owned souls.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Ease, parseMarkup, type TouchEvent, Tween } from '../../engine';
import type { Book } from '../../ui/books';
import { CountDownLabel } from '../../ui/progress';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { isOpen, openWindow, showWayTo, windowOf } from '../../ui/windows';
import { showGrade } from './cells';
import { PetSoulConst } from './consts';
import { PetSoulAssignIconRule } from './PetSoulAssignPanel';
import { PetSoulCoercionPanel } from './PetSoulCoercionPanel';
import { PetSoulDetailPanel } from './PetSoulDetailPanel';
import { newSoul, soulRow, starRowOf } from './rules';

const SOULS = 30108000; // 宠魂
const COERCION = 30108008; // 威压
const STAGE = 30020166; // 第{0}阶
const TIP = 30108085; // 宠魂附于出战的灵宠，与主人并肩作战
const TOP = 30108086; // 已至最高阶
const NOT_OWNED = 30036836; // ？？？
/**
 * Sent in place of a soul id when claiming collection rewards. The model marks the ids named in
 * the reply as claimed, so this value never enters its set.
 */
const ALL = -1;
const { CriAttrId } = PetSoulConst;
/**
 * About 1333 for one direction, so a full down-and-up cycle takes about 2667.
 */
const LEG = 40 * (1000 / 30);

/**
 * Merges with the class below, so skin parts such as timeGroup are typed without being declared
 * again.
 */
export interface PetSoulMainRaidEnterBtn extends PetSoulMainRaidEnterBtnSkin {}
/** The button to the hunting ground, with the remaining time of the summoned souls. */
export class PetSoulMainRaidEnterBtn extends ItemRenderer {
  setTime(end: number): void {
    // `end` is in milliseconds of the server clock. The model returns 0 when it knows of no
    // summon, which hides the countdown.
    const isRunning = end >= GameModules.GameServer.serverTimeMilli;
    this.timeGroup.visible = isRunning;
    if (!isRunning) return;
    // The label takes whole seconds, so an end of 90500 is passed as 90.
    this.timeLabel.SetEndTime(Math.floor(end / 1000), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.timeLabel.SetCallbackFunc(() => {
      this.timeGroup.visible = false;
    });
  }
}
export class PetSoulMainRaidEnterBtn2 extends PetSoulMainRaidEnterBtn {
  static skinName = 'PetSoulMainRaidEnterBtnSkin';

  playIdleAni(): void {
    // `override` replaces a tween already running on the group, so reopening the panel does not
    // stack a second animation on it.
    Tween.get(this.aniGr, { override: true, loop: true })
      .set({ y: 0 })
      .to({ y: 15 }, LEG, Ease.sineInOut)
      .to({ y: 0 }, LEG, Ease.sineInOut);
  }
}

export interface PetSoulMainItem extends PetSoulMainItemSkin {}
/** A kind of soul in the book: its data is the id. */
export class PetSoulMainItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rewardGr.addClickEvent((event: TouchEvent) => {
      // Keeps a tap on the reward from also reaching the cell around it, where it could count as a
      // tap on the soul.
      event.stopPropagation();
      GameModules.PetSoulModel.cs_pet_soul_atlas_reward(ALL);
    });
  }

  protected override dataChanged(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const id = this.data;
    const soul = model.getPetSoulData(id);
    // Stays empty for a soul that is not owned, and both value labels below then show the
    // placeholder.
    const star = soul && starRowOf(Config, soul);
    this.cardItem.init(id);
    this.coeValLab.text = text(COERCION) + (star?.coercion ?? text(NOT_OWNED));
    const crit = star ? GameUtil.formatAttrValue(CriAttrId, star.attrs[CriAttrId] ?? 0) : text(NOT_OWNED);
    this.criValLab.text = `${Util.parseAttrName(CriAttrId)}：${crit}`;
    this.specialGr.visible = (soul?.special ?? 0) > 0;
    if (soul) showGrade(this.specialLab, this.specialSp, soul.special);
    // Set after showGrade, so white wins over any colour chosen there.
    this.specialLab.textColor = 0xffffff;
    // Undefined both for a soul that is not owned and for one whose reward was claimed, so the
    // gift appears only while it can be taken.
    const gift = model.getAtlasReward(id);
    this.rewardGr.visible = !!gift;
    if (gift) {
      this.rewardIcon.source = ResDataPath.GetImgByID(gift.id);
      this.rewardCntLab.text = String(gift.count);
    }
    Util.setGray(this.showGr, !soul);
    this.showGr.alpha = soul ? 1 : 0.6;
  }
}

/** Collection of all souls, owned ones first. */
const soulBook = (isOpening: boolean): Book<number> => {
  const { PetSoulModel: model, Config } = GameModules;
  const qualityOf = (id: number): number => soulRow(Config, id)?.quality ?? 0;
  const isOwn = (id: number): boolean => model.checkHavePetSoul(id);
  // Stays at -1 when no soul is owned. Since a missing row counts as quality 0, no entry without a
  // negative quality can match it. The start position is added only on opening, so a later refresh
  // does not ask the list to move to the best quality again.
  const highest = Math.max(-1, ...model.getPetSouls().map(({ id }) => qualityOf(id)));
  // Entries are sorted by ownership first and id second: with ids 1 to 4, of which 3 and 4 are
  // owned, the order is 3, 4, 1, 2. An owned soul opens its own window by id, while another opens
  // a preview built from a newly made soul.
  return {
    entries: records(Config.PetSoulConfig)
      .map((row) => row!.id)
      .sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)) || a - b),
    group: qualityOf,
    title: (quality) => QualityUtil.getQualityName(quality) + text(SOULS),
    reward: (id) => model.getAtlasReward(id),
    ...(isOpening && { startsAt: (id: number) => qualityOf(id) === highest }),
    open(id) {
      if (isOwn(id)) openWindow('PetSoulInfoMainWin', 1, id);
      else openWindow(PetSoulDetailPanel, newSoul(Config, id)!);
    },
    cell: 'PetSoulMainItem',
    columns: 3,
    height: 300,
  };
};

export interface PetSoulMainPanel extends PetSoulMainPanelSkin {}
/** The collection of all souls, with buttons for the related functions. */
export class PetSoulMainPanel extends BaseEuiView {
  static override IS_FULL = true;

  /** Also called with the window's arguments, so only `false` suppresses the message. */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.PetSouls, showTip !== false);
  }

  protected override initUI(): void {
    this._AddClick(this.coeHelpBtn, () => openWindow(PetSoulCoercionPanel));
    this._AddClick(this.assignBtn, () => openWindow('PetSoulAssignPanel'));
    this._AddClick(this.soulBtn, () => GameModules.CommonRaidModel.visitPetSoulMap());
    this._AddClick(this.petBtn, () => {
      // Both windows are closed before the pet window opens, and ones that are not open are
      // skipped, since windowOf may have nothing to return for them.
      for (const name of ['PetDetailView', 'PetSoulSwitchView'] as const)
        if (isOpen(name)) GameModules.ViewManager.close(windowOf(name)!);
      openWindow('PetMainView');
    });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(SOULS);
    this.tipLab.textFlow = parseMarkup(text(TIP));
    showWayTo(this.soulBtn, 'DungeonPetSoulMutlMainPanel');
    showWayTo(this.petBtn, 'PetMainView');
    this.soulBtn.playIdleAni();
    const { PET_DATA_UPDATE, PET_SOUL_DATA_UPDATE, PET_SOUL_ATLAS_UPDATE } = MessageDef;
    const { PET_SOUL_WASH_UPDATE, PET_SOUL_STAR_UPDATE, PET_SOUL_DISPATCH_UPDATE } = MessageDef;
    // The wrapper drops the message's arguments. PET_SOUL_WASH_UPDATE carries a soul id first,
    // which updateUI would otherwise take as a truthy isOpening and reposition the list after a
    // wash.
    for (const event of [
      PET_DATA_UPDATE,
      PET_SOUL_DATA_UPDATE,
      PET_SOUL_ATLAS_UPDATE,
      PET_SOUL_WASH_UPDATE,
      PET_SOUL_STAR_UPDATE,
      PET_SOUL_DISPATCH_UPDATE,
    ])
      this.observe(event, () => this.updateUI());
    for (const event of [MessageDef.PET_SOUL_SUMMON_TIME_OUT, MessageDef.PET_SOUL_SUMMON_UPDATE])
      this.observe(event, this.updatesoulBtn);
    this.updateUI(true);
    this.updatesoulBtn();
  }

  private updatesoulBtn(): void {
    this.soulBtn.setTime(GameModules.PetSoulModel.getSummonEndTime());
  }

  private updateUI(isOpening = false): void {
    const { PetSoulModel: model, Config } = GameModules;
    const stage = model.getCoercionStage();
    // Undefined at the highest stage, which switches the bar below to its full state.
    const next = Config.CoercionConfig?.[stage + 1];
    this.coeStageLab.text = say('威压·{0}', text(STAGE, stage));
    // The bar measures the total value against the next stage's requirement, not the gain since
    // the last stage. A value of 250 with a requirement of 400 shows 250 of 400, while the top
    // stage shows 100 of 100 with a fixed label.
    this.criProgBar.setProgress(next ? model.getCoercionValue() : 100, next?.coercion ?? 100);
    this.criProgBar.labelFunction = next ? undefined : () => text(TOP);
    this.criNameLab.text = Util.parseAttrName(CriAttrId);
    this.criValLab.text = GameUtil.formatAttrValue(CriAttrId, model.getUpgradeConfigAttrs()[CriAttrId] ?? 0);
    const pet = GameModules.PetModel?.getPetDataByUid(GameModules.PetModel.getPetEquips()[0]);
    // The picture follows the pet in the first deployed place and falls back to a default icon
    // when there is no data for it.
    this.petImg.source = pet ? ResDataPath.getOutHead(pet.id) : 'main_icon_ls';
    // Ownership affects the order of the entries, which is fixed when the book is made, so each
    // refresh needs a new one.
    this.list.show(soulBook(isOpening));
    UIUtils.ShowRedPoint(this.assignBtn, PetSoulAssignIconRule.checkShowRedPoint());
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.FarmRedTree, 'petSoulSummon', this.soulBtn);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 2: this.soulBtn };
  }
}
WindowHelpId(149)(PetSoulMainPanel);
