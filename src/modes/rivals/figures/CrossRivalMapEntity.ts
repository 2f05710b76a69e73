import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { showEntrance } from '../../../battle/entity/passages';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, Ease, parseColor, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { HpCircleBar } from '../../../ui/progress';
import { SpineHelper } from '../../../ui/spine';
import { CrossRivalCampConfig } from '../camps';
import { RivalEffect, RivalKind } from '../constants';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';
import type { CrossRivalMapRaid } from '../scene/CrossRivalMapRaid';
import { type PersonEffect, PersonEffects } from './effects';

const SECONDS = 30020047; // 秒
const OWN_CAMP = 30104089; // 不能攻击同阵营的修士
/** Error messages for actions that are not possible now. */
const BUSY = { isInBox: 30104084, isInFormation: 30104085, isInEssence: 30104086 } as const; // 正在采集，不能离开 / 正在攻打阵眼，不能离开 / 正在夺取本源，不能离开
const [FALLEN, FIGHTS] = [30104087, 30104088]; // 你已战败，等待复活 / 正在战斗

/** Font sizes and position of the buttons, by the size of the head. */
const HEADS: Record<number, { stageSize: number; nameSize: number; campSize: number }> = {
  0.8: { stageSize: 20, nameSize: 20, campSize: 20 },
  1: { stageSize: 20, nameSize: 20, campSize: 20 },
  1.5: { stageSize: 20, nameSize: 22, campSize: 20 },
  2: { stageSize: 24, nameSize: 28, campSize: 24 },
};

const OWN = { textColor: 0x83f478, strokeColor: 0x193833 };
const OTHERS = { textColor: 0xffffff, strokeColor: 0x000000 };
const [WHITE, GREY] = [0xffffff, 0x7e7b7b];
const RIM = 58;
const THREAD = 430;
const [BUTTONS_MS, OPEN_MS] = [140, 5000];
/** Speed in px per second of the fireball of an exploding player. */
const HURLED = 1200;
/** Duration of its explosion in ms. */
const BLAST = 500;
const UNSEEN = 0.6;
const FIRE = 'sp_ui_xianyuzhengfeng_zbfxw';

export interface CrossRivalLineEffItem extends CrossRivalLineEffItemSkin {}
/** A line of light between a character and the object that he is using. */
export class CrossRivalLineEffItem extends Component {
  override touchEnabled = false;
  override touchChildren = false;

  protected override attached(): void {
    super.attached();
    chain(
      this.threadImg,
      [
        [0, { alpha: 1 }],
        [10, { alpha: 0.55 }],
        [10, { alpha: 1 }],
      ],
      true,
    );
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.threadImg);
  }
}

export interface CrossRivalMapEntity extends CrossRivalMapEntitySkin {}
/** A character on the map, shown as a head: a player, a robot or the defender of a core. */
export class CrossRivalMapEntity extends Component {
  m_Info!: CrossRivalEntityData;
  private context: CrossRivalMapRaid | undefined;
  private effects: PersonEffects | undefined;
  private line: CrossRivalLineEffItem | undefined;
  private ring: HpCircleBar | undefined;
  /** Whether the character is visible for others. Players can also hide all others. */
  isSeen = true;
  /** The opponent in the current fight. */
  private foe: CrossRivalMapEntity | undefined;
  /** Whether the character is collecting a box or attacking a core or the flag. */
  private isActing = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.clickGr.addClickEvent(() => this.onClickBtnGroup(true), this);
  }

  Init(raid: CrossRivalMapRaid, info: CrossRivalEntityData): void {
    this.context = raid;
    this.m_Info = info;
    this.effects ??= new PersonEffects(this.backGr, this.frontGr);
    this.UpdateInfo();
  }

  GetHandle = (): string => this.m_Info.handle;

  SetPos(x: number, y: number): void {
    this.x = this.m_Info.x = x;
    this.y = this.m_Info.y = y;
  }

  hideEntity(): void {
    this.isSeen = false;
    this.visible = false;
  }

  showEntity(): void {
    this.isSeen = true;
    const { isSelf, type } = this.m_Info;
    this.visible = isSelf || type !== RivalKind.Player || !this.context?.hidePlayerFlag;
  }

  // ---- looks

  UpdateInfo(): void {
    const { m_Info: info } = this;
    const { headScale: size, status } = info;
    const camp = CrossRivalCampConfig[info.campIndex] ?? CrossRivalCampConfig[0]!;
    const { stageSize, nameSize, campSize } = HEADS[size] ?? HEADS[1];
    const isDead = status === MapEntityStatus.Dead;
    const rim = RIM * size;
    this.headItem.data = { id: info.avatar };
    this.lootGr.scaleX = this.lootGr.scaleY = size;
    this.teamImg.source = camp.campFrame;
    this.discImg.tint = this.plateImg.tint = parseColor(camp.frameNameStoreColor);
    this.iconContentGr.tint = isDead ? GREY : WHITE;
    this.showPart('deadImg', isDead);
    Object.assign(this.plateImg, { y: rim - 20 });
    Object.assign(this.areaLabel, {
      text: text(camp.campName),
      size: campSize,
      textColor: parseColor(camp.frameNameColor),
      strokeColor: parseColor(camp.frameNameStoreColor),
      y: rim - 7 - campSize / 2,
    });
    Object.assign(this.nameLabel, { text: info.name, size: nameSize, y: -rim - nameSize - 6 });
    Object.assign(this.nameLabel, info.isSelf ? OWN : OTHERS);
    Object.assign(this.stageLabel, { text: info.stageName, size: stageSize, y: rim + 8 });
    Object.assign(this.clickGr, { scaleX: size, scaleY: size, x: -60 * size, y: -60 * size });
    this.updateHp();
    this.playRuqinAnim();
    this.updateZibaodaijiAnim();
    this.updateWudiAnim();
  }

  /** Shows the HP ring only if HP are missing. */
  updateHp(): void {
    const { hp, maxHp, status } = this.m_Info;
    const isWounded = hp < maxHp && status !== MapEntityStatus.Dead;
    if (isWounded && !this.ring) {
      this.ring = new HpCircleBar(0, 0, 62, 56);
      this.hpGr.addChild(this.ring.getDisplay());
    }
    this.hpGr.visible = isWounded;
    this.ring?.updateHp(hp, maxHp, hp < 0.3 * maxHp ? 0xe0533f : 0x7bd35b);
  }

  // ---- actions

  /** Whether the player can start a new action. If not, `showsTip` shows the reason. `stops`: the new action ends the current one. */
  isCanMove(showsTip = false, stops = false): boolean {
    const { actionEvent, status } = this.m_Info;
    const deed = !stops && (Object.keys(BUSY) as (keyof typeof BUSY)[]).find((each) => actionEvent[each]);
    const reason =
      (deed && BUSY[deed]) ||
      (status === MapEntityStatus.Dead && FALLEN) ||
      (status === MapEntityStatus.Battle && FIGHTS);
    if (reason && showsTip) tip(reason);
    return !reason;
  }

  isShowFightBtn = (): boolean => !this.m_Info.isSelfCamp && this.m_Info.status !== MapEntityStatus.Dead;

  /** Shows or hides the buttons. */
  onClickBtnGroup(closesItself = false): void {
    const isNew = !this.hasPart('baseGroup');
    const { baseGroup, fightBtn, infoBtn } = this;
    const opens = isNew || !baseGroup.visible;
    TimerManager.ins().remove(this.closeButtons, this);
    this.zIndex = opens ? 1 : 0;
    if (!opens) {
      Tween.get(baseGroup, { override: true })
        .to({ ...scale(0.2), alpha: 0 }, BUTTONS_MS, Ease.backInOut)
        .set({ visible: false });
      return;
    }
    // Robots and defenders stand close together in a layer that is never sorted.
    this.parent?.addChild(this);
    if (isNew) {
      fightBtn.addClickEvent(this.onFight, this);
      infoBtn.addClickEvent(this.onInfo, this);
    }
    baseGroup.visible = true;
    fightBtn.visible = fightBtn.includeInLayout = this.isShowFightBtn();
    baseGroup.validateNow();
    const y = RIM * this.m_Info.headScale + 30;
    Object.assign(baseGroup, { anchorOffsetX: baseGroup.width / 2, x: 0, y, ...scale(0.2), alpha: 0 });
    Tween.get(baseGroup, { override: true }).to({ ...scale(1), alpha: 1 }, BUTTONS_MS, Ease.backInOut);
    if (closesItself) TimerManager.ins().doTimer(OPEN_MS, 1, this.closeButtons, this);
  }

  private closeButtons(): void {
    if (this.hasPart('baseGroup') && this.baseGroup.visible) this.onClickBtnGroup();
  }

  private onFight(): void {
    this.closeButtons();
    const { type, handle, isSelfCamp } = this.m_Info;
    if (isSelfCamp) tip(OWN_CAMP);
    else this.context?.approach(this, () => GameModules.CrossRivalRoomModel.sendStartFight(type, handle));
  }

  private onInfo(): void {
    const { type, handle } = this.m_Info;
    const rooms = GameModules.CrossRivalRoomModel;
    if (type === RivalKind.Robot) rooms.sendWandersDetail(Number(handle));
    else if (type === RivalKind.Defender) rooms.sendDefenderDetail(Number(handle));
    else rooms.sendPlayerDetail(handle);
    this.closeButtons();
  }

  // ---- progress of actions

  /** Saves the progress of an action. Other windows use it too. */
  recordBarData(isShow: boolean, left = 0, allTime = 0, isAnim = false): void {
    const startTime = GameServer.serverTimeMilli - (allTime - left);
    Object.assign(this.m_Info.barData, {
      isShow,
      startTime,
      endTime: startTime + allTime,
      allTime,
      sulpTime: left,
      isAnim,
    });
    if (this.m_Info.isSelf) this.showBarValue(left, allTime, isAnim);
  }

  private showBarValue(left: number, allTime: number, isAnim: boolean): void {
    this.showPart('barGr', this.m_Info.barData.isShow);
    if (!this.m_Info.barData.isShow) return;
    const { bar, barGr } = this;
    barGr.y = -RIM * this.m_Info.headScale - 62;
    bar.labelFunction = (value, maximum) => `${Math.floor((maximum - value) / 1000)}${text(SECONDS)}`;
    bar.maximum = allTime;
    if (isAnim) bar.slide(allTime - left, allTime, left);
    else bar.setValueNow(allTime - left);
    dispatch(MessageDef.CROSS_RIVAL_BAR_SHOW_UPDATE, { dbid: this.m_Info.dbid, sulpTime: left, allTime, isAnim });
  }

  /** Shows the line of light to an object. */
  showLineEff({ x, y }: XY): void {
    this.line ??= new CrossRivalLineEffItem();
    this.line.rotation = (Math.atan2(y - this.y, x - this.x) * 180) / Math.PI;
    this.line.scaleX = Math.hypot(x - this.x, y - this.y) / THREAD;
    this.addChildAt(this.line, 0);
    if (this.isActing) return;
    this.isActing = true;
    if (this.m_Info.isSelf) GameModules.SoundManager?.PlayEffect('effect_crossRival_line');
    void this.effects?.show('occupies');
    Tween.get(this.contentAnimGr, { override: true, loop: true })
      .to(scale(1.05), 500, Ease.sineInOut)
      .to(scale(1), 500, Ease.sineInOut);
  }

  hideLineEff(): void {
    this.line?.removeFromParent();
    if (!this.isActing) return;
    this.isActing = false;
    this.effects?.hide('occupies');
    this.rest();
  }

  /** Moves the head back to its normal position. */
  private rest(): void {
    Tween.removeTweens(this.contentAnimGr);
    Object.assign(this.contentAnimGr, { x: 0, y: 0, ...scale(1) });
  }

  // ---- effects

  isBuffEffect(kind: number): boolean {
    const value = this.m_Info.buffData[kind] ?? 0;
    return kind === RivalEffect.Explode ? value > 0 : value > GameServer.serverTimeMilli;
  }

  /** Plays an effect. The promise resolves at its end, unless it is a permanent one. */
  play = (effect: PersonEffect): Promise<void> | undefined => this.effects?.show(effect);

  /** Makes the character half transparent and surrounds him with smoke. Other players do not see him. */
  playYinshenAnim(): void {
    void this.play('hidden');
    void this.play('smoke');
    this.iconContentGr.alpha = UNSEEN;
  }

  removeYinshenAnim(): void {
    this.effects?.hide('hidden');
    this.iconContentGr.alpha = 1;
  }

  /** Shows the mark for several victories in a row. */
  private playRuqinAnim(): void {
    const mark = GameModules.Config.CrossRivalSinConfig?.[this.m_Info.sinLv]?.headEffect;
    if (mark) void this.effects?.show('sin', mark);
    else this.effects?.hide('sin');
  }

  updateZibaodaijiAnim(): void {
    if (this.isBuffEffect(RivalEffect.Explode)) void this.play('charged');
    else this.effects?.hide('charged');
  }

  private updateWudiAnim(): void {
    const left = this.m_Info.protectTime - GameServer.serverTimeMilli;
    TimerManager.ins().remove(this.endProtection, this);
    if (left <= 0) {
      this.endProtection();
      return;
    }
    void this.play('protected');
    TimerManager.ins().doTimer(left, 1, this.endProtection, this);
  }

  private endProtection(): void {
    this.effects?.hide('protected');
  }

  addEnterMapEff(): void {
    showEntrance(this);
  }

  // ---- fights

  /** Shows the character clashing with his opponent until one of them leaves the fight. */
  fight(foe: CrossRivalMapEntity): void {
    if (this.foe === foe && foe.foe === this) return;
    this.endFight();
    foe.endFight();
    this.foe = foe;
    foe.foe = this;
    this.strike(foe);
  }

  endFight(): void {
    const { foe } = this;
    if (!foe) return;
    this.foe = foe.foe = undefined;
    for (const each of [this, foe]) each.rest();
  }

  private strike(foe: CrossRivalMapEntity): void {
    const both = [this, foe];
    if (this.foe !== foe) return;
    if (both.some(({ stage, m_Info }) => !stage || m_Info.status !== MapEntityStatus.Battle)) {
      this.endFight();
      return;
    }
    const [dx, dy] = [foe.x - this.x, foe.y - this.y];
    const length = Math.hypot(dx, dy) || 1;
    const along = (way: number, size: number) => ({ x: ((dx / length) * way) / size, y: ((dy / length) * way) / size });
    const [own, other] = both.map(({ m_Info }) => m_Info.headScale);
    // Distance at which the edges of the heads touch.
    const gap = Math.max(30, length - RIM * (own + other) + 12);
    chain(this.contentAnimGr, [
      [5, { ...along(-50, own), ...scale(1) }, Ease.sineOut],
      [1, { ...along(0.4 * gap, own), ...scale(1.02) }],
      [1, { ...along(gap, own), ...scale(1.13) }],
      [3, { x: 0, y: 0, ...scale(1) }, Ease.sineOut],
    ]);
    chain(foe.contentAnimGr, [
      [6, { x: 0, y: 0 }],
      [1, { ...along(20, other), ...scale(0.91) }],
      [3, { ...along(50, other), ...scale(0.97) }, Ease.sineOut],
      [6, { x: 0, y: 0, ...scale(1) }, Ease.sineInOut],
      [9],
    ]).call(() => foe.strike(this));
    TimerManager.ins().doTimer(200, 1, this.hitFoe, this);
  }

  private hitFoe(): void {
    void this.foe?.play('isHit');
  }

  private shakeUp(): void {
    chain(this.contentAnimGr, [
      [1, scale(0.69)],
      [1, scale(0.63)],
      [2, scale(1.26)],
      [1, scale(1.27)],
      [2, scale(1.09)],
      [3, scale(1)],
    ]);
  }

  /** Shows a fireball that flies to the opponent and explodes. */
  playZibaoBoomAnim(foe: CrossRivalMapEntity, done: () => void): void {
    this.shakeUp();
    const fire = SpineHelper.createAsyncSpine(FIRE);
    const layer = this.context?.mapViewPart?.mMapEntityView;
    if (!fire || !layer) {
      done();
      return;
    }
    const { x, y } = this;
    const [dx, dy] = [foe.x - x, foe.y - y];
    Object.assign(fire, { x, y, rotation: (Math.atan2(dy, dx) * 180) / Math.PI, ...scale(this.m_Info.headScale) });
    fire.setAnimation(0, 'a_1', true);
    layer.AddToTopLayer(fire);
    Tween.get(fire)
      .to({ x: foe.x, y: foe.y }, (Math.hypot(dx, dy) / HURLED) * 1000)
      .call(() => {
        fire.removeFromParent();
        foe.shakeUp();
        void foe.play('isBlown');
      })
      // The effect itself does not end if the opponent is hidden or leaves.
      .wait(BLAST)
      .call(done);
  }

  /** Stops all animations before the object returns to the pool. */
  Dispose(): void {
    this.endFight();
    this.hideLineEff();
    TimerManager.ins().removeAll(this);
    if (this.hasPart('baseGroup')) {
      Tween.removeTweens(this.baseGroup);
      this.baseGroup.visible = false;
    }
    this.showPart('barGr', false);
    this.effects?.clear();
    this.rest();
    Object.assign(this, { zIndex: 0, isSeen: true, visible: true, touchChildren: true });
    this.iconContentGr.alpha = 1;
    this.context = undefined;
    this.removeFromParent();
  }
}
