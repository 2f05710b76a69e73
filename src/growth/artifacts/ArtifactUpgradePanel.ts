/*
 * Shows the artifacts of one type and raises the selected one level by level. All display follows
 * from two fields, the chosen type and the chosen uid: taps and messages change them or the model,
 * and refresh() then settles the selection and redraws from the model. An upgrade runs from
 * press(), which checks materials and may ask a question, to send(), which blocks further requests
 * until an answer or an error arrives. Selection must be settled before anything is drawn, because
 * the drawing steps look the artifact up by uid.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, Ease, type ItemTapEvent, storage, Tween } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { RequestId } from '../../net/protocol/messages';
import { askInTurn } from '../../ui/popups';
import { ArtifactSkillDetail } from '../../ui/skills';
import { playOnce } from '../../ui/spine';
import { repeatUpgrade } from '../../ui/touch';
import { openWindow, showWayTo } from '../../ui/windows';
import { ArtifactDecompose } from './ArtifactDecompose';
import { ArtifactForgePanel } from './ArtifactForgePanel';
import { callOut } from './banner';
import { type ArtifactTileData, countTo } from './cells';
import { allLines, elementWordsOf, forgedWords, pricesOf } from './describe';
import { forgerOf } from './forgers';
import { canForge, canQuench, isBreakthrough, isFullyGrown, upgradeCost, upgradeRow } from './growing';
import { lastOpened, mineSells, sureKey } from './habits';
import { ArtifactQuenchPanel } from './quench/ArtifactQuenchPanel';
import { ArtifactQuenchRefreshPanel } from './quench/ArtifactQuenchRefreshPanel';
import { type Artifact, ArtifactType, fitGroupOf, inOrder, otherGroups, qualityOf, typeOf } from './rules';

const UPGRADE = 30035004; // 提升
const BREAK = 30035005; // 突破
const WORN_ALREADY = 30035028; // 正在佩戴
const NO_SECOND = 30035017; // 还没有护身法宝
const FULLY_GROWN = 30035083; // 已至最高等级
const FORGED_BY = 30035041; // 由{0}锻造
const MAY_FAIL = 30035158; // 这次是突破，失败时材料也会消耗。确定继续吗？
/** Interval in ms between upgrades while the button is held. */
const REPEAT = 200;
const SECOND = 210;
/** The guide to the first quenching. */
const QUENCH_GUIDE = 11072;
/** The pack that is offered when materials are missing. */
const PACK = 5;
const SHARE = 'ShareSelectionView';
const MINE = 'MineMainPanel';
/**
 * Tween targets for the two slots: the slot of the selected type stands at full size, the other is
 * reduced and faded. OnOpen() assigns them at once, switchTo() moves towards them.
 */
const [BEHIND, BEFORE] = [
  { scaleX: 0.75, scaleY: 0.75, alpha: 0.6 },
  { scaleX: 1, scaleY: 1, alpha: 1 },
];
const SWITCH = 200;

/** Result texts of an attempt. */
const outcomes = {
  level: { done: 'sp_ui_shenbing_qianghua_cg', failed: 'sp_ui_shenbing_qianghua_sb' },
  breakthrough: { done: 'sp_ui_shenbing_tupo_cg', failed: 'sp_ui_shenbing_tupo_sb' },
};

/**
 * A function rather than a constant, so the tables are read from GameModules at each use and not
 * while this module is loading.
 */
const tables = () => GameModules.Config;

/**
 * Merges with the class of the same name, which gives the skin parts their types without declaring
 * them as fields.
 */
export interface ArtifactUpgradePanel extends ArtifactUpgradePanelSkin {}
/** Upgrades one of the equipped artifacts, or selects another one. */
export class ArtifactUpgradePanel extends BaseView {
  private type = ArtifactType.Main;
  /**
   * 0 stands for no selection. select() replaces it as soon as the type has an artifact.
   */
  private uid = 0;
  /** A request is pending. */
  private isBusy = false;

  /**
   * Label sizes are enlarged to make up for the reduced scale: 20 / 0.75 is 26.67, rounded up to
   * 27, which appears as about 20 in the slot behind.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    // One of the slots is always reduced.
    for (const [, slot] of this.slots) slot.levelLab.size = Math.ceil(20 / BEHIND.scaleX);
    this._AddClick(this.slot1, () => this.switchTo(ArtifactType.Main));
    this._AddClick(this.slot2, () => this.switchTo(ArtifactType.Second));
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => this.choose(item as ArtifactTileData));
    this._AddItemClick(this.possibleList, ({ item, itemRenderer }: ItemTapEvent) => {
      const { artifact } = this;
      if (artifact)
        openWindow(ArtifactSkillDetail, (item as { id: number }).id, qualityOf(tables(), artifact), itemRenderer);
    });
    repeatUpgrade(this.upgradeBtn, RequestId.artifactUpgrade, REPEAT, () => this.press());
    this._AddClick(this.wearBtn, this.wear);
    this._AddClick(this.decomposeBtn, () => openWindow(ArtifactDecompose));
    this._AddClick(this.sureGroup, this.toggleSure);
    this._AddClick(this.mineBtn, () => GameModules.MineModel?.tryStartLevel(this.mineBtn));
    // The uid is read before the window opens, and the selection is announced only if openWindow()
    // reports success.
    this._AddClick(this.forgeBtn, () => {
      const { uid } = this;
      // As an argument, it would be selected again each time the player returns to that tab.
      if (openWindow('ArtifactMainWin', ArtifactForgePanel))
        MessageCenter.ins().dispatchImmediate(MessageDef.ARTIFACT_FORGE_SELECTED, uid);
    });
    this._AddClick(this.quenchBtn, () => openWindow(ArtifactQuenchPanel, this.uid));
    this._AddClick(this.elementBtn, () => openWindow(ArtifactQuenchRefreshPanel, this.uid));
    this._AddClick(this.shareBtn, () =>
      openWindow(SHARE, (channel) =>
        GameModules.ShareModel?.sendShareData(Share.Artifact, [this.type, this.uid], channel),
      ),
    );
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('ArtifactLimitPackageIconRule') as never);
  }

  /**
   * Type and uid survive closing, so the panel reopens on the previous selection if select() still
   * finds it. The pending flag is cleared here, as a request left unanswered earlier would
   * otherwise block upgrades for good.
   */
  protected override OnOpen(): void {
    lastOpened.now();
    dispatch(MessageDef.ARTIFACT_TAB_SELECTED, 0);
    this.isBusy = false;
    // Each of these events can change the list, the worn artifacts or the selected one, so the
    // whole display is rebuilt instead of patched.
    for (const event of [
      MessageDef.ARTIFACT_UPGRADE,
      MessageDef.ARTIFACT_WEAR_EQUIP,
      MessageDef.ARTIFACT_LOCK,
      MessageDef.ARTIFACT_ADD,
      MessageDef.ARTIFACT_FORGE,
      MessageDef.ARTIFACT_QUENCH_UPDATE,
      MessageDef.ARTIFACT_DECOMPOSE,
      MessageDef.ARTIFACT_ADD_LIST_UPDATE,
    ])
      this.observe(event, () => this.refresh());
    // The order matters: switchTo() resets the uid to 0, so the requested uid is set after it and
    // drawn by a second refresh. If switchTo() refuses the type, select() doesn't find the uid in
    // the current list and falls back to another artifact.
    this.observe(MessageDef.ARTIFACT_RAISE_SELECTED, (uid) => {
      const artifact = GameModules.ArtifactModel.getArtifactDataByUId(uid);
      if (artifact) this.switchTo(typeOf(tables(), artifact));
      this.uid = uid;
      this.refresh();
    });
    // The equipped artifact moves to the start of the list.
    this.observe(MessageDef.ARTIFACT_WEAR_EQUIP, this.toStart);
    // Sets the looks without a tween, so the slots match the remembered type from the first frame.
    for (const [type, slot] of this.slots) Object.assign(slot, type === this.type ? BEFORE : BEHIND);
    showWayTo(this.shareBtn, SHARE);
    showWayTo(this.mineBtn, MINE);
    this.refresh();
  }

  /**
   * showSlots() pairs these entries by index with the worn artifacts, so main must stay before
   * second in both places.
   */
  private get slots(): [type: ArtifactType, slot: ArtifactUpgradePanel['slot1']][] {
    return [
      [ArtifactType.Main, this.slot1],
      [ArtifactType.Second, this.slot2],
    ];
  }

  // ---- selected artifact

  private get artifact(): Artifact | null {
    // Looked up at each access instead of being stored, so it follows changes in the model. It can
    // be null, for instance while nothing is selected.
    return GameModules.ArtifactModel.getArtifactDataByUId(this.uid);
  }

  /** Selects the previous artifact if it still exists, else the equipped one, else the first. */
  private select(): void {
    // Example: uid 7 is gone and the list holds 3 and 9. If 9 is worn, it is selected; if none is
    // worn, 3 is; with an empty list the uid becomes 0.
    const { ArtifactModel: model } = GameModules;
    const artifacts = model.getArtifactInfo()[this.type] ?? [];
    if (artifacts.some(({ uid }) => uid === this.uid)) return;
    this.uid = model.getCurEquipUidMap()[this.type] ?? artifacts[0]?.uid ?? 0;
  }

  private choose({ uid }: ArtifactTileData): void {
    this.uid = uid;
    this.refresh();
  }

  private switchTo(type: ArtifactType): void {
    if (type === this.type) return;
    // Both conditions for the second slot are tested before any field changes, so a refused switch
    // leaves the panel as it was.
    if (type === ArtifactType.Second) {
      if (!GameModules.UnlockSystem.isSystemUnlockTip(SECOND)) return;
      if (!GameModules.ArtifactModel.getSecondArtifactData()) {
        tip(NO_SECOND);
        return;
      }
    }
    this.type = type;
    // No artifact of the new type should match the old selection, so select() goes on to the worn
    // one.
    this.uid = 0;
    // Overriding drops a tween still running on the slot, so quick switching back and forth
    // doesn't leave two tweens pulling at the same properties.
    for (const [each, slot] of this.slots)
      Tween.get(slot, { override: true }).to(each === type ? BEFORE : BEHIND, SWITCH);
    this.refresh();
    this.toStart();
  }

  private toStart(): void {
    // The running scroll animation is stopped first, since it would otherwise carry on and move
    // the list away from the start again.
    this.listScroller.stopAnimation();
    this.listScroller.viewport!.scrollH = 0;
  }

  // ---- display

  private refresh(): void {
    // Must come first: it may change the uid, on which the artifact getter and the selected mark
    // in the list depend.
    this.select();
    const { artifact } = this;
    // Marks the displayed artifact as seen.
    GameModules.ArtifactModel.removeNewArtifact(this.uid);
    // Drawn after the artifact was marked as seen, so the marks for new artifacts are already up
    // to date. Slots and list are also drawn without a selection, which lets an emptied list show
    // as empty.
    this.showSlots();
    this.showList();
    if (!artifact) return;
    this.showComp.show(artifact);
    this.attrList.updateData(allLines(artifact));
    this.showSkills(artifact);
    this.showGrowth(artifact);
    const show = Util.setIncludeInLayoutVisible;
    const isWorn = GameModules.ArtifactModel.checkArtifactIsEquipped(artifact.uid);
    show(this.wearBtn, !isWorn);
    // The maker is named only if forgerOf() yields one and the artifact has a skill level above 0.
    const maker = forgerOf(artifact.forgeName);
    this.makerLab.text = maker && artifact.skillLv > 0 ? text(FORGED_BY, maker) : '';
    // The limit is a point in server time, in milliseconds. While it lies ahead, the group is
    // shown with a countdown, whose callback hides it without a full refresh.
    const isKept = artifact.auctionLimit > GameServer.serverTimeMilli;
    show(this.keptGroup, isKept);
    countTo(this.keptLab, isKept ? artifact.auctionLimit : 0, () => show(this.keptGroup, false));
  }

  private showSlots(): void {
    const { ArtifactModel: model } = GameModules;
    // Same order as the slots getter, because the loop below matches the two by index.
    const worn = [model.getMainArtifactData(), model.getSecondArtifactData()];
    for (const [i, [type, slot]] of this.slots.entries()) {
      const artifact = worn[i];
      // The slot gets a copy with the lock cleared, so the model's artifact keeps its own lock
      // value. Without a worn artifact the slot receives the empty value itself.
      slot.data = artifact && { ...artifact, lock: 0, red: model.checkHaveNewArtfactByType(type) };
    }
  }

  private showList(): void {
    const { ArtifactModel: model, PresetModel: plans } = GameModules;
    const tileOf = (artifact: Artifact): ArtifactTileData => ({
      ...artifact,
      worn: model.checkArtifactIsEquipped(artifact.uid),
      used: plans?.IsArtifactUsed(artifact.uid),
      selected: artifact.uid === this.uid,
      isNew: model.checkIsNew(artifact.uid),
    });
    const tiles = inOrder(tables(), model.getArtifactInfo()[this.type] ?? []).map(tileOf);
    // Worn artifacts move to the front while both groups keep their order: a, b, c with b worn
    // becomes b, a, c.
    this.list.updateData([...tiles.filter(({ worn }) => worn), ...tiles.filter(({ worn }) => !worn)]);
  }

  private showSkills(artifact: Artifact): void {
    // Either text may be missing, so the list holds zero, one or two entries, forged skill first.
    const skills = [forgedWords(artifact), elementWordsOf(artifact)].filter((words) => !!words);
    this.skillList.updateData(skills);
    const fit = fitGroupOf(tables(), artifact);
    this.noSkillLab.text = fit ? say('还没有器魂，可通过锻造领悟一种') : say('这件法宝没有器魂');
    Util.setIncludeInLayoutVisible(this.noSkillLab, !skills.length);
    // Candidates are listed only while the artifact has no skill group but has a fitting one. The
    // fitting group leads: with 3 fitting and 1 and 2 as the others, the list is 3, 1, 2, and only
    // 3 is marked as fitting.
    const possible = fit && !artifact.skillGroup ? [fit, ...otherGroups(tables(), typeOf(tables(), artifact))] : [];
    Util.setIncludeInLayoutVisible(this.possibleList, possible.length > 0);
    this.possibleList.updateData(possible.map((id) => ({ id, fits: id === fit })));
  }

  private get isSure(): boolean {
    // Storage holds strings, so the comparison is with '1'. A key that was never written counts as
    // off.
    return storage.getItem(sureKey()) === '1';
  }

  private showGrowth(artifact: Artifact): void {
    const show = Util.setIncludeInLayoutVisible;
    const isTop = isFullyGrown(tables(), artifact);
    const { isSure } = this;
    // Concerns the level about to be reached, not the current one: at level 9 it asks whether 10
    // is a breakthrough.
    const isHard = isBreakthrough(tables(), artifact.attr.level + 1);
    this.costList.updateData(pricesOf(upgradeCost(tables(), artifact, isSure)));
    this.sureBox.selected = isSure;
    // With the sure option on, the rate is shown as 100 whatever the table says. Otherwise the
    // rate comes from the upgrade row, or is 0 if there is none.
    this.rateLab.text = `${isSure ? 100 : (upgradeRow(tables(), artifact)?.rate ?? 0)}%`;
    this.upgradeBtn.label = text(isHard ? BREAK : UPGRADE);
    for (const part of [this.costGroup, this.upgradeBtn]) show(part, !isTop);
    show(this.topLab, isTop);
    // Quenching is offered only once no further level can be reached, so this button takes the
    // place of the upgrade button.
    const quenches = isTop && canQuench(tables(), artifact);
    show(this.quenchBtn, quenches);
    const { GuideUtil: guides } = GameModules;
    // The guide starts only when its button has just been made visible and no other guide is
    // blocking.
    if (quenches && guides && !guides.isBlocking && guides.checkLocalGuide(QUENCH_GUIDE)) guides.Start(QUENCH_GUIDE);
    // The check runs on a copy that pretends to have a skill group. If quenching would then be
    // possible, the missing skill is the only obstacle and the text sends the player to forging
    // first.
    this.topLab.text =
      !artifact.skillGroup && fitGroupOf(tables(), artifact) && canQuench(tables(), { ...artifact, skillGroup: 1 })
        ? say('先去锻造，才能继续淬炼')
        : text(FULLY_GROWN);
    show(this.elementBtn, artifact.quenchLv > 0);
    this.showForging(artifact);
  }

  /** Animates the button for forging if the artifact can be forged. */
  private showForging(artifact: Artifact): void {
    const isOpen = canForge(tables(), artifact, GameServer.serverTimeMilli);
    Util.setIncludeInLayoutVisible(this.forgeGroup, isOpen);
    // When the countdown ends, a full refresh evaluates canForge() again with the new server time.
    countTo(this.forgeTimeLab, isOpen ? artifact.forgeTime : 0, () => this.refresh());
    beat(this.forgeBtn, isOpen);
  }

  // ---- upgrades

  private toggleSure(): void {
    // Cost, rate and the check box all depend on the option, so they are redrawn after the new
    // value is stored.
    storage.setItem(sureKey(), this.isSure ? '0' : '1');
    this.refresh();
  }

  private wear(): void {
    if (GameModules.ArtifactModel.checkArtifactIsEquipped(this.uid)) tip(WORN_ALREADY);
    else GameModules.ArtifactModel.sendArtifactEquip(this.uid);
  }

  /** Sends an upgrade. Returns true to stop repeating, if there is a question or the materials are used up. */
  private press(): boolean {
    // Returning false keeps the hold alive: repeats that fall into a pending request are skipped,
    // and a later one sends the next upgrade.
    if (this.isBusy) return false;
    const { artifact, isSure } = this;
    if (!artifact) return true;
    // No costs means that there is no further level, so this check also ends a hold that has just
    // reached the top.
    const costs = upgradeCost(tables(), artifact, isSure);
    if (!costs) {
      tip(FULLY_GROWN);
      return true;
    }
    // Stops at the first material that fails a check, so at most one shortage is handled per
    // press.
    for (const { id, count } of costs)
      if (mineSells(id, count) || !GameModules.ItemModel.checkItemEnough(id, count, true, 1, PACK, artifact.uid))
        return true;
    // Only a breakthrough without the sure option can cost materials for nothing, so only then is
    // there a question. In the other cases the list entry is false.
    const isHard = isBreakthrough(tables(), artifact.attr.level + 1);
    askInTurn([!isSure && isHard && { text: text(MAY_FAIL), key: 'ArtifactUpgradeTip' }], () =>
      this.send(artifact.uid),
    );
    // A breakthrough ends the hold even with the sure option on, so a finger still on the button
    // doesn't run on into the next levels.
    return isHard;
  }

  private send(uid: number): void {
    // Checked again because the question may be answered long after press() ran, when another
    // request could be pending.
    if (this.isBusy) return;
    this.isBusy = true;
    GameModules.ArtifactModel.sendArtifactUpgrade(
      uid,
      this.isSure ? 1 : 0,
      (level, success) => {
        this.isBusy = false;
        void playOnce(this.upEff, success ? 'a_1' : 'a_2');
        // After a failure, the attempted level is the one above the current level.
        const isHard = isBreakthrough(tables(), success ? level : level + 1);
        // Example with 10 as a breakthrough level: a success reports 10 and a failure reports 9,
        // to which 1 is added. Both therefore pick the breakthrough texts.
        callOut(this.bannerSp, outcomes[isHard ? 'breakthrough' : 'level'][success ? 'done' : 'failed']);
        if (success && isHard) tip(say('突破成功，法宝又添了新的属性'));
      },
      () => {
        // An error must free the flag, or no further upgrade could be sent. Ending the hold keeps
        // the repeat from sending the same request again at once.
        this.isBusy = false;
        this.upgradeBtn.stopLongTouch();
      },
    );
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 2: this.skillList, 3: this.slot2, 5051: this.quenchBtn };
  }
}

/**
 * Pairs of scale and duration in milliseconds, played in order. The last returns to 1, so the loop
 * starts again without a jump. The steps add up to 899 ms, and with the pause a cycle takes 2099
 * ms.
 */
const BEATS = [
  [0.95, 67],
  [1.1, 133],
  [1.15, 133],
  [0.92, 100],
  [1.03, 133],
  [1, 333],
] as const;
const PAUSE = 1200;

/**
 * Called on each refresh, so old tweens are removed first; otherwise the loops would pile up.
 * Resetting the scale keeps a button that was stopped in mid-beat from staying at an odd size.
 */
function beat(button: DisplayObject, isBeating: boolean): void {
  Tween.removeTweens(button);
  button.scaleX = button.scaleY = 1;
  if (!isBeating) return;
  const tween = Tween.get(button, { loop: true });
  for (const [size, ms] of BEATS) tween.to({ scaleX: size, scaleY: size }, ms, Ease.sineInOut);
  tween.wait(PAUSE);
}
