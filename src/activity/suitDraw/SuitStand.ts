/*
 * Displays one suit on the player's figure together with its name, its skill and whether the
 * player owns it. `show` is the entry point: it refreshes the skill, then replaces the figure only
 * if the suit has changed. Loading and the animation loop run asynchronously and compare their
 * number with `shown`, which `close` increments, so a replaced figure stops being animated.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Component } from '../../engine';
import { SkillDetailType } from '../../ui/skills/kinds';
import { RoleShowSpine } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { lookIn } from './lookIn';

export const ACTIVE = 30034021; // 已激活
export const NOT_ACTIVE = 30034020; // 未激活
export const STATE_COLORS = { active: 0x4cd663, inactive: 0xff3636 };
/**
 * Tints of the skill icon: grey for a suit that is not owned, and white, which leaves the colours
 * unchanged.
 */
const [FADED, WHITE] = [0x919191, 0xffffff];
/**
 * Number of standing loops between two special animations.
 */
const LOOPS = 2;

export interface SuitStand extends SuitStandSkin {}
/** The player's figure in one of the suits, with its special movements. */
export class SuitStand extends Component {
  /** The figures of a pair face each other. */
  looksLeft = false;
  private figure: RoleShowSpine | undefined;
  private suit = 0;
  /** Incremented at each change, so that callbacks of the previous look are ignored. */
  private shown = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads `this.suit` at the time of the click, so the handlers stay valid when the suit
    // changes.
    const tell = (): void => void openWindow('FashionInfoView', this.suit);
    this.clickGroup.addClickEvent(tell);
    this.showInfoGroup.addClickEvent(tell);
    UIUtils.SetClickEffect(this.showInfoGroup, this.showInfoGroup);
  }

  show(suit: number): void {
    // Runs before the early return, because the player may have obtained the suit since the last
    // call while the figure stays the same.
    this.showSkill(suit);
    if (suit === this.suit && this.figure) return;
    this.suit = suit;
    // Increments `shown`, so it must run before `turn` is taken below; otherwise the new figure
    // would count as outdated.
    this.close();
    const row = GameModules.Config.FashionDressConfig?.[suit];
    this.nameLab.text = text(row?.name ?? 0);
    if (!row) return;
    const figure = new RoleShowSpine();
    this.figure = figure;
    this.figureGroup.addChild(figure);
    // A negative scale mirrors the figure horizontally.
    figure.scaleX = this.looksLeft ? -1 : 1;
    const turn = this.shown;
    figure.setLoadCallBack(() => void this.move(turn));
    figure.setData(lookIn(suit));
  }

  /** Suits with a single figure play their special animation from time to time. */
  private async move(turn: number): Promise<void> {
    const { figure, suit } = this;
    if (!figure || turn !== this.shown) return;
    // Suits for which this check fails just stand in an endless loop.
    if (!GameModules.FashionModel.isCompleteSuit(suit)) {
      figure.setAnimtion(0, 'm_stand_1', true);
      return;
    }
    // Repeats until `close` changes `shown`: two standing loops, one special animation, and again.
    // The number is checked once more after the waits, since the figure may have been disposed
    // meanwhile.
    while (turn === this.shown) {
      const standing = figure.setAnimtion(0, 'm_stand_2', true);
      // Without a track there is nothing to wait for, and the loop would spin without ever
      // yielding.
      if (!standing) return;
      for (let done = 0; done < LOOPS; done++) await standing.waitLoopEnd();
      if (turn === this.shown) await figure.setAnimtion(0, 'm_extra_1')?.waitPlayEnd();
    }
  }

  private showSkill(suit: number): void {
    // A suit without level data gets the id 0; if no skill is found, the group is hidden and only
    // the ownership label is set.
    const id = GameModules.Config.FashionDressLevelConfig?.[suit]?.[0]?.skillId ?? 0;
    const skill = GameModules.Config.SkillConfig?.[id];
    const isActive = ActivityFashionDrawData.checkIsOwn(suit);
    this.skillGroup.visible = !!skill;
    this.stateLab.text = text(isActive ? ACTIVE : NOT_ACTIVE);
    this.stateLab.textColor = isActive ? STATE_COLORS.active : STATE_COLORS.inactive;
    if (!skill) return;
    this.skillItem.data = { id, skillType: SkillDetailType.Skill, blockClick: true };
    this.skillItem.tint = isActive ? WHITE : FADED;
    this.skillLab.text = text(skill.skillName);
  }

  close(): void {
    this.shown++;
    // Optional calls let this run repeatedly or before the first figure exists.
    this.figure?.Dispose();
    this.figure?.removeFromParent();
    this.figure = undefined;
  }
}
