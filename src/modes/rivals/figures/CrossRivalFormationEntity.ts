/*
 * Draws a core with its HP, score and revival countdown, and keeps the list of its defenders.
 * Partial changes are merged into `core` by `update`, which then redraws everything and adds
 * effects for lost HP or a higher score. Defenders are positioned relative to the core, so it
 * needs its place on the map before `post` is called. The same list later decides whether an
 * attack first asks for confirmation.
 */
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress';
import { countUp } from '../../../ui/progress/countUp';
import { playOnce } from '../../../ui/spine';
import { RivalEffect } from '../constants';
import type { RivalCore } from '../scene/raid';
import type { CrossRivalMapEntity } from './CrossRivalMapEntity';
import { Stronghold } from './Stronghold';

const WEAKENED = 30104092; // 守阵傀儡尚在，攻势只剩{0}。仍要攻打吗？
/** Positions of the defenders. */
const POSTS: readonly XY[] = [
  { x: -112, y: -58 },
  { x: 0, y: -128 },
  { x: 112, y: -58 },
];
/** Size of a defender's head. */
const GUARD = 0.72;
/** Duration in ms of the animation of a changed score. */
const COUNTS = 600;

export interface CrossRivalFormationEntity extends CrossRivalFormationEntitySkin {}
/** A core of a camp, with its defenders. */
export class CrossRivalFormationEntity extends Stronghold {
  protected override readonly radius = [97, 89] as const;
  protected override readonly isCore = true;
  /**
   * Undefined until the first `update`, despite the type.
   */
  core!: RivalCore;
  readonly mapEntityList: CrossRivalMapEntity[] = [];
  private wasDead: boolean | undefined;

  protected override get labels() {
    return this.infoGr;
  }

  /** Places a defender, above all passing characters. */
  post(defender: CrossRivalMapEntity): void {
    // The index is the length before the push, so the first defender gets post 0, and a fourth
    // would share that post again.
    const { x, y } = POSTS[this.mapEntityList.length % POSTS.length];
    this.mapEntityList.push(defender);
    defender.SetPos(this.x + x, this.y + y);
    // Must precede `UpdateInfo`, which derives the layout from it: the rim lies at 58 * 0.72 =
    // 41.76 px.
    defender.m_Info.headScale = GUARD;
    defender.UpdateInfo();
    this.raid?.mapViewPart?.mMapEntityView.AddToTopLayer(defender);
  }

  update(change: Partial<RivalCore>): void {
    // At the first call both old values are undefined. Comparisons with undefined are false, so
    // neither the hit nor the counting is shown.
    const { hp, score } = this.core ?? {};
    this.core = { ...this.core, ...change };
    if (this.core.hp < hp) this.showHit();
    this.updateInfo();
    // Runs after `updateInfo`, which writes the final score at once and would otherwise overwrite
    // the counting label.
    if (this.core.score > score) countUp(this.scoreLabel, score, this.core.score, { time: COUNTS });
  }

  updateInfo(): void {
    const { hp, score, rebornTime } = this.core;
    const isDead = hp <= 0;
    this.showHp(hp);
    this.scoreLabel.text = String(score);
    this.bgIcon.source = isDead ? 'xyzf_bm_zhenfa_2' : 'xyzf_bm_zhenfa_1';
    this.infoGr.visible = !isDead;
    this.deadGr.visible = isDead;
    if (isDead) this.timeLabel.SetEndMilliTime(rebornTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    // Compares with `false` because `wasDead` is undefined at the first draw: a core that is
    // already destroyed then does not shake.
    if (isDead && this.wasDead === false) DisplayUtils.shakeIt3(this.lootGr);
    if (!isDead && this.wasDead) void playOnce(this.rebornSp);
    this.wasDead = isDead;
    this.showButtons(!isDead);
  }

  protected override attack(): void {
    const { CrossRivalBaseConfig: base } = GameModules.Config;
    const { id } = this.core;
    // Defenders with any other status, such as dead or fighting ones, do not weaken the attack.
    const guards = this.mapEntityList.filter(({ m_Info }) => m_Info.status === MapEntityStatus.None).length;
    const isWeak = guards > 0 && !this.raid?.getMainRole()?.isBuffEffect(RivalEffect.Pierce);
    // `coreDefenderReduce` is in hundredths of a percent per defender: with 1000 and two
    // defenders, 100 - 2000 / 100 gives "80%".
    const share = `${100 - (guards * (base?.coreDefenderReduce ?? 0)) / 100}%`;
    askInTurn([isWeak && { text: text(WEAKENED, share), key: 'CrossRivalCoreAttack' }], () =>
      GameModules.CrossRivalRoomModel.sendCoreAttack(id),
    );
  }

  protected override cancel(): void {
    GameModules.CrossRivalRoomModel.sendCoreCancel(this.core.id);
  }
}
