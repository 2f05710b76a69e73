/*
 * Shows a hero during the fight and updates his figure as steps are displayed. Most onChange
 * methods take a signed difference, not a total, add it to a value or counter, and refresh the
 * bar, icons or animation that depends on it. Stuns, hiding, healing bans, cold and burns are
 * counted because several can overlap, so one ends visibly only when its counter is back at zero.
 * Taunt stores a uid instead. initBaseUI also resets what this class adds, since figures are
 * reused for other heroes.
 */
import { DialogBubble } from '../../../../battle/bubbles/DialogBubble';
import { ResDataPath } from '../../../../core/resources/ResDataPath';
import { Ease, Tween } from '../../../../engine';
import { playOnce } from '../../../../ui/spine';
import { TeamFightDataManager } from '../../fight/TeamFightDataManager';
import { Value } from '../../fight/values';
import { soon } from '../pace';
import { MIDDLE, TeamFightShowHero } from './TeamFightShowHero';

const SHIELDS = ['sp_skill_buff_hd_normal_1', 'sp_skill_buff_hd_normal_2'];
/** Height of a speech bubble above the feet. */
const MOUTH = 104;
const LANDING = 'sp_skill_chess_xialuoyan';

/** Figure of a fighting hero. */
export class TeamFightSetHero extends TeamFightShowHero {
  private isShielded = false;
  private speech: DialogBubble | undefined;

  protected override initBaseUI(): void {
    super.initBaseUI();
    // The base method has just emptied the effect groups. If the flag stayed true,
    // setShieldState(true) would return early and the next hero would have no visible shield.
    this.isShielded = false;
    this.exIconList.visible = false;
    // The bubble is a child of the figure itself and not of the emptied groups, so it outlives a
    // reuse and is cleared separately.
    this.speech?.Clear();
  }

  speak(words: string): void {
    if (!this.speech) {
      this.speech = new DialogBubble();
      this.speech.y = -MOUTH;
      this.addChild(this.speech);
    }
    this.speech.ShowDialog(words, soon(1500));
  }

  // ---- changes by steps

  onChangeHp(change: number): void {
    this.values.addTmpValAttr(Value.Hp, change);
    this.updateHpShieldBar();
  }

  onChangeShield(change: number): void {
    this.values.addTmpValAttr(Value.Shield, change);
    // The remaining total decides, not the sign of the change: losing 20 of 50 keeps the shield
    // visible, losing all 50 hides it.
    this.setShieldState(this.getTmpValAttr(Value.Shield) > 0);
    this.updateHpShieldBar();
  }

  onChangeEnergy(change: number): void {
    this.values.addTmpValAttr(Value.Energy, change);
    this.updateEnergyBar();
  }

  onChangeVertigo(change: number): void {
    const before = this.vertigoCount;
    this.vertigoCount = Math.max(0, before + change);
    this.updateBuffIconList();
    // The animation changes only at the edges: 0 to 1 starts the stun, 1 to 2 or 2 to 1 leaves it
    // running, and 1 to 0 returns to idle.
    if (!before && this.vertigoCount) this.playVertigoAni();
    else if (before && !this.vertigoCount) this.playIdleAni();
  }

  /** Hidden heroes are semi-transparent. */
  onChangeLurk(change: number): void {
    this.lurkCount = Math.max(0, this.lurkCount + change);
    this.spGr.alpha = this.lurkCount ? 0.45 : 1;
  }

  onChangeForbidHealing(change: number): void {
    this.forbidHealingCount = Math.max(0, this.forbidHealingCount + change);
    this.updateBuffIconList();
  }

  onChangeIceCold(change: number): void {
    this.values.iceColdCount = Math.max(0, this.values.iceColdCount + change);
    this.updateBuffIconList();
  }

  onChangeBurn(rate: number, change: number): void {
    // Burns are counted separately for each rate. An expired rate stays in the map with 0, which
    // the icon list ignores.
    this.burnRecord.set(rate, Math.max(0, (this.burnRecord.get(rate) ?? 0) + change));
    this.updateBuffIconList();
  }

  onChangeTaunt(uid: number): void {
    // A uid of 0 means no taunt and removes the icon.
    this.tauntUid = uid;
    this.updateBuffIconList();
  }

  // ---- visual effects

  /** Shows or hides the shield. */
  setShieldState(isShown: boolean): void {
    // Without this check, each change of an existing shield would restart its looping animation.
    if (isShown === this.isShielded) return;
    this.isShielded = isShown;
    for (const [i, name] of SHIELDS.entries()) {
      // The first name is the half in front of the hero, the second the half behind him.
      const half = this.effect(name, i ? this.effGr_Down : this.effGr_Up);
      if (!half) continue;
      Object.assign(half, { y: -MIDDLE, scaleX: 0.2, scaleY: 0.2, visible: isShown });
      if (isShown) half.setAnimation(0, 'a_1', true);
      else half.stop();
    }
  }

  /** Effect when he uses his skill. */
  flare(): void {
    // A new flare replaces one still running, and the last step brings the scale back to 1.
    Tween.get(this.spGr, { override: true })
      .to({ scaleX: 1.3, scaleY: 1.3 }, soon(140), Ease.backOut)
      .wait(soon(160))
      .to({ scaleX: 1, scaleY: 1 }, soon(160));
  }

  async playEnterAni(): Promise<void> {
    const landing = this.effect(LANDING, this.effGr_Down);
    if (landing) {
      // The negative scale mirrors the effect for enemies.
      Object.assign(landing, { y: -20, scaleX: this.isSelf ? 0.6 : -0.6, scaleY: 0.6 });
      void playOnce(landing);
    }
    // The result is false if another animation took over or he had already fallen. Going idle
    // would then interrupt what is playing now.
    if (!(await this.playEntrance('admission'))) return;
    this.playIdleAni();
    this.playExIconAni();
  }

  /** Briefly shows the icons of a hero with several races or jobs, including those from equipment. */
  playExIconAni(): void {
    // Missing data leaves both lists empty, so no icons appear. The first race and job are skipped
    // below: races [2, 5] with a single job give just the icon for race 5.
    const { race = [], job = [] } = TeamFightDataManager.ins().getSetHeroDataWithoutSelf(this.uid) ?? {};
    const icons = [
      ...race.slice(1).map((id) => ResDataPath.GetTeamFightRaceIcon(id)),
      ...job.slice(1).map((id) => ResDataPath.GetTeamFightJobIcon(id)),
    ];
    if (!icons.length) return;
    const list = this.exIconList;
    list.updateData(icons);
    Object.assign(list, { visible: true, alpha: 0 });
    Tween.get(list, { override: true })
      .to({ alpha: 1 }, soon(500))
      .wait(soon(1000))
      .to({ alpha: 0 }, soon(500))
      .set({ visible: false });
  }
}
