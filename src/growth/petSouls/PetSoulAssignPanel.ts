/*
 * Shows one place per race with the soul that is sent there, lets the player send souls singly or
 * all at once, and claims the gathered rewards. The panel does not change the dispatch itself: it
 * sends a request through the model and redraws everything when an update message arrives. Tapping
 * a place opens the choosing window for that race, which sends its own request. One comparison of
 * the sent souls with the best owned ones drives both the red point of the entry and that of the
 * button.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Ease, type ItemTapEvent, parseMarkup, Tween } from '../../engine';
import { system, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { PetSoulConst } from './consts';
import { bestFirst, ofRace, soulRow } from './rules';

const { PetSoulAssignTypeList: RACES, PetSoulAssignData } = PetSoulConst;
/** Name of the place where souls of this kind gather. */
const placeOf = (race: number): string => say('矿脉 灵田 垂钓 炼丹 家园').split(' ')[race - 1];
const TITLE = 30108087; // 派遣宠魂
const EFFECT = 30108042; // 派遣效果：
const NOBODY = 30108041; // 尚未派遣，可采回本系灵材
const HERE = 30108045; // 它已经在这里了
const BEST = 30108090; // 已是最佳派遣
const FRAME = 1000 / 30;
const SIZE = 1;

/**
 * An id that is not owned ends in a lookup of skill 0.
 */
const lifeText = (id: number): string => {
  const { PetSoulModel: model } = GameModules;
  return model.getSkillDescByIdAndAttrs(model.getPetSoulData(id)?.life ?? 0, {});
};

/** The place of a race, with the soul that works there. */
function betterSoulWaits(): boolean {
  const { PetSoulModel: model, Config } = GameModules;
  const sent = model.getDispatch();
  // One race is enough. A race counts when it has a soul but nobody is sent, or when ranking the
  // pair puts another soul than the sent one first. Races without an owned soul never count.
  return RACES.some((race) => {
    // Relies on `ofRace` listing the best soul first, as `sendBest` does too.
    const [best] = ofRace(Config, model.getPetSouls(), race);
    const own = model.getPetSoulData(sent[race]);
    // Do not replace a soul by an equally good one.
    return !!best && (!own || bestFirst(Config, [own, best])[0] !== own);
  });
}

export const PetSoulAssignIconRule = system({
  system: System.PetSouls,
  window: 'PetSoulAssignPanel',
  shown: () => unlocked(System.PetSouls),
  red: betterSoulWaits,
  ownRed: true,
});

export interface PetSoulAssignShowItem extends PetSoulAssignShowItemSkin {}
export class PetSoulAssignShowItem extends ItemRenderer<{ id: number; isAssign: boolean; isSelect?: boolean }> {
  protected override dataChanged(): void {
    const { id, isAssign, isSelect = false } = this.data;
    const row = soulRow(GameModules.Config, id);
    const element = ResDataPath.GetElementIcon(row?.races ?? 0);
    this.petSoulShowItem.show({ picture: row?.icon, quality: row?.quality ?? 0, element, selected: isSelect });
    this.assignImg.visible = isAssign;
    // Grey halves the brightness of a soul that is already out; white leaves the picture
    // unchanged.
    this.petSoulShowItem.tint = isAssign ? 0x7f7f7f : 0xffffff;
  }
}

export interface PetSoulAssignItem extends PetSoulAssignItemSkin {}
/** Sends out a soul of each race to collect upgrade materials. */
export class PetSoulAssignItem extends ItemRenderer<{ type: number; petSoul?: number; anim: boolean }> {
  /**
   * Attached once per renderer. The handler reads `this.data` at the tap, so it stays right after
   * the list passes other data to the same renderer.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const part of [this.chooseGr, this.switchBtn])
      part.addClickEvent(() => openWindow(PetSoulAssignChoosePanel, this.data.type));
  }

  protected override dataChanged(): void {
    const { type, petSoul = 0, anim } = this.data;
    const { sys, attr } = PetSoulAssignData[type];
    const row = GameModules.Config.SystemConfig?.[sys];
    this.assignShow.visible = this.switchBtn.visible = petSoul > 0;
    if (petSoul > 0) this.assignShow.data = { id: petSoul, isAssign: false };
    this.descLabel.textFlow = parseMarkup(petSoul > 0 ? `${text(EFFECT)}\n${lifeText(petSoul)}` : text(NOBODY));
    this.elementIcon.source = ResDataPath.GetElementIcon(attr);
    this.iconImg.source = row?.banner ?? '';
    this.nameLabel.text = row ? text(row.name) : placeOf(type);
    // A bounce may still be running from the last update. Without the removal and the reset of the
    // scale, it would go on and could leave the picture at a wrong size.
    Tween.removeTweens(this.assignShow);
    Object.assign(this.assignShow, { scaleX: SIZE, scaleY: SIZE });
    if (!anim || !petSoul) return;
    const to = (size: number) => ({ scaleX: size * SIZE, scaleY: size * SIZE });
    // Three steps of about 67 ms and two of 100 ms, together 400 ms, ending at the normal size.
    Tween.get(this.assignShow)
      .to(to(1.3), 2 * FRAME, Ease.circOut)
      .to(to(0.5), 2 * FRAME, Ease.circOut)
      .to(to(1.15), 100, Ease.circIn)
      .to(to(0.9), 100, Ease.circOut)
      .to(to(1), 2 * FRAME, Ease.circOut);
  }
}

export interface PetSoulAssignPanel extends PetSoulAssignPanelSkin {}
/** A soul of each race goes out and gathers what the others need to grow. */
export class PetSoulAssignPanel extends BaseEuiView {
  static override IS_FULL = true;
  private shown: Record<number, number> | null = null;

  /**
   * Anything but `false` asks for the tip, even 0 or null.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.PetSouls, showTip !== false);
  }

  protected override initUI(): void {
    this._AddClick(this.allAssignBtn, this.sendBest);
    this._AddClick(this.claimBtn, () => GameModules.PetSoulModel.cs_pet_soul_claim_dispatch_reward());
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.PET_SOUL_DISPATCH_UPDATE, this.updateUIView);
    this.observe(MessageDef.PET_SOUL_DATA_UPDATE, this.updateUIView);
    this.updateUIView();
  }

  private updateUIView(): void {
    const { PetSoulModel: model } = GameModules;
    const sent = model.getDispatch();
    // With nothing remembered yet, the dispatch is compared with itself and no place bounces.
    // Later, if race 2 goes from soul 5 to soul 7, its place does.
    const before = this.shown ?? sent;
    this.list.updateData(RACES.map((type) => ({ type, petSoul: sent[type], anim: sent[type] !== before[type] })));
    // Copied so that the remembered state stays fixed even if the model changes its own object.
    this.shown = { ...sent };
    UIUtils.ShowRedPoint(this.allAssignBtn, betterSoulWaits());
    this.countLab.text = String(model.cacheRewardCount);
    this.claimBtn.visible = model.cacheRewardCount > 0;
  }

  private sendBest(): void {
    const { PetSoulModel: model, Config } = GameModules;
    if (!model.getPetSouls().length) {
      tip(() => say('还没有宠魂'));
      return;
    }
    if (!betterSoulWaits()) tip(BEST);
    // Races without an owned soul drop out here, so the two lists below hold only real pairs: the
    // id at an index belongs to the race at the same index.
    const best = RACES.flatMap((type) => {
      const [soul] = ofRace(Config, model.getPetSouls(), type);
      return soul ? [{ type, id: soul.id }] : [];
    });
    model.cs_pet_soul_dispatch(
      best.map(({ type }) => type),
      best.map(({ id }) => id),
    );
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: (this.list.getElementAt(0) as PetSoulAssignItem | undefined)?.chooseGr, 2: this.allAssignBtn };
  }
}
WindowHelpId(148)(PetSoulAssignPanel);

export interface PetSoulAssignChoosePanel extends PetSoulAssignChoosePanelSkin {}
/** Selection of the soul to send out for a race. */
export class PetSoulAssignChoosePanel extends BaseEuiView {
  private type = 1;
  private chosen = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.notBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.confirm);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      this.chosen = (item as { id: number }).id;
      this.refresh();
    });
  }

  protected override OnOpen(type = 1): void {
    this.commonWin.Title = text(TITLE);
    this.type = type;
    // Cleared so that a pick made for another race cannot be confirmed.
    this.chosen = 0;
    this.refresh();
  }

  private refresh(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const sent = model.getDispatch()[this.type] ?? 0;
    const shown = this.chosen || sent;
    // Only a tap enables the button, so `confirm` is not reached with 0; showing the soul already
    // sent does not count as a choice.
    this.sureBtn.enabled = this.chosen > 0;
    const souls = ofRace(Config, model.getPetSouls(), this.type);
    this.list.updateData(souls.map(({ id }) => ({ id, isAssign: id === sent, isSelect: id === this.chosen })));
    this.emptyGr.visible = !souls.length;
    const soul = model.getPetSoulData(shown);
    // Must come before the return, or the details of the last soul would stay visible.
    Util.setIncludeInLayoutVisible(this.skillGr, !!soul);
    if (!soul) return;
    const [life] = model.getSkillDataListByData(soul, true);
    this.skillItem.data = { ...life, isLight: true };
    this.nameLabel.text = text(Config.PetSoulSkillDescribeConfig?.[soul.life]?.name ?? 0);
    this.descLabel.textFlow = parseMarkup(`${text(EFFECT)}${lifeText(shown)}`);
  }

  private confirm(): void {
    const { PetSoulModel: model } = GameModules;
    // Sending the same soul again is refused with a tip. Otherwise closing is left to the
    // callback, and the window stays open until then.
    if (model.getDispatch()[this.type] === this.chosen) tip(HERE);
    else model.cs_pet_soul_dispatch([this.type], [this.chosen], () => this.CloseSelf());
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.list.getElementAt(0), 2: this.sureBtn };
  }
}
