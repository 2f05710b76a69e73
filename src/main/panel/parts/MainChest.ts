/*
 * Keeps three buttons in step with the game state while the component is on the stage. Entering
 * registers the listeners and then calls the same methods once directly, because events report
 * only later changes. The boss and kung-fu displays are recomputed from the models at each call,
 * while the realm animation remembers whether it runs, so that repeated messages do not restart
 * it. Leaving removes the listeners and stops the animation.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { Component, Ease, Tween } from '../../../engine';

const PRESETS = 123;
const FRAME = GameConst.SEC_MILLI_PER_FRAME;
/**
 * With one argument both axes get the same scale: size(1.15) is 1.15 by 1.15, size(1.2, 0.8) is
 * wide and flat.
 */
const size = (scaleX: number, scaleY = scaleX) => ({ scaleX, scaleY });

declare module '../../../core/config/rows' {
  interface TableColumns {
    'main/panel/parts/MainChest': {
      ConstConfig?: { mapBossCallCost?: number };
      /** Event maps have their own bosses. */
      ActivityBaseConfig?: { mapId?: number };
    };
  }
}

export interface MainChest extends MainChestSkin {}
/** The treasure box with the related buttons: level, bosses and realm. */
export class MainChest extends Component {
  private realmShakes = false;

  override onEnter(): void {
    super.onEnter();
    const bus = MessageCenter.ins();
    const { SYSTEM_UNLOCK_UPDATE, SUMMON_MAP_BOSS_VIEW_UPDATE, MAINPANEL_MAP_UPDATE, ROLE_INFO_UPDATE } = MessageDef;
    // Unlock events carry the system number at the end of their name, so each system needs its own
    // listener.
    const unlocks = [PRESETS, System.SummonBoss].map((system) => `${SYSTEM_UNLOCK_UPDATE}${system}`);
    for (const event of [SUMMON_MAP_BOSS_VIEW_UPDATE, MAINPANEL_MAP_UPDATE, ...unlocks])
      bus.addListener(event, this.showBosses, this);
    bus.addListener(ROLE_INFO_UPDATE, this.showWay, this);
    bus.addListener(MessageDef.REALM_GO_THROUGHT, this.shakeRealm, this);
    this.showBosses();
    this.showWay();
    this.shakeRealm(!!registry.get('RealmView')?.checkRealmRedPoint());
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    // Ends the endless tweens and clears realmShakes. If the flag stayed true, the next onEnter
    // would take the animation for running and not start it.
    this.shakeRealm(false);
  }

  /** Shows the available bosses, or the number of boxes until the next one. */
  private showBosses(): void {
    const { ConstConfig, ActivityBaseConfig } = GameModules.Config;
    const { summonCount, summonExp } = GameModules.BoxLayerModel.getBoxInfo();
    const map = GameModules.RaidMgr.mMapRaid?.mMapId;
    // Without the first check, a missing raid map and a missing configured map would both be
    // undefined and count as equal.
    const kind = map !== undefined && map === ActivityBaseConfig?.mapId ? 'ts' : 'pt';
    const version = GameModules.UnlockSystem.isSystemUnlock(PRESETS) ? '2' : '';
    const { summonBossBtn: button } = this;
    button.icon = `main_icon_baoxiangguai_${kind}${version}`;
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.SummonBoss);
    const progress = isOpen ? `${summonExp}/${ConstConfig?.mapBossCallCost ?? 0}` : say('妖王');
    // Unlocked with 2 bosses gives 妖王×2; unlocked with none and 30 of 100 gives 30/100; locked
    // gives 妖王.
    button.label = isOpen && summonCount ? say('妖王×{0}', summonCount) : progress;
  }

  /** Shows the realm in the colours of the player's kung-fu type. */
  private showWay(): void {
    const { kungfuId, subJob } = GameModules.RoleModel;
    if (kungfuId) this.goThroughBtn.icon = `main_btn_dj_30${kungfuId}${subJob}`;
  }

  /** Animates the button for the next realm when it can be reached. */
  private shakeRealm(isReady: boolean): void {
    const { iconDisplay: picture, labelDisplay: name } = this.goThroughBtn;
    // This test comes before the flag is stored, so a call made while the button has no parent
    // leaves no trace and a later one can still start the animation.
    if (this.realmShakes === isReady || !this.goThroughBtn.parent) return;
    this.realmShakes = isReady;
    // Object.assign returns the part, which is truthy, so removeTweens runs as well. Both parts
    // are back at normal size before a new loop begins.
    for (const part of [picture, name]) Object.assign(part, size(1)) && Tween.removeTweens(part);
    if (!isReady) return;
    // 5 + 3 + 4 + 3 + 15 gives 30 frames, the same as 15 + 15 for the name below, so both loops
    // stay in step.
    Tween.get(picture, { loop: true })
      .to(size(1.2, 0.8), 5 * FRAME, Ease.sineInOut)
      .to(size(0.8, 1.2), 3 * FRAME, Ease.sineInOut)
      .to(size(1.15, 0.85), 4 * FRAME, Ease.sineInOut)
      .to(size(1), 3 * FRAME, Ease.sineInOut)
      .wait(15 * FRAME);
    Tween.get(name, { loop: true })
      .to(size(1.15), 15 * FRAME, Ease.sineInOut)
      .to(size(1), 15 * FRAME, Ease.sineInOut);
  }
}
