import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Ease, Group, Tween } from '../../../engine';
import { TipsItem } from './TipsItem';

/** Minimum time between two messages, time until fading, and duration of fading, in ms. */
const SPACING = 150;
const STAY = 1800;
const FADE = 300;
/** Time in ms in which a message moves up for a newer one, and for a change of combat power. */
const [MOVES, HURRIES] = [500, 150];
/** Distance in px from a change of combat power. */
const GAP = 8;

/** The upper and lower edge in px of a place that the messages leave free. */
export interface Taken {
  top: number;
  bottom: number;
}

/** Floating messages. Each new one pushes the older ones up. */
export class TipsView extends Group {
  private m_StrList: [text: string, icon: string, offset: number][] = [];
  private m_CacheList: TipsItem[] = [];
  private m_Group = new Group();
  /** Visible messages, newest first. */
  private list: TipsItem[] = [];
  private sinceLast = SPACING;

  /** `taken` returns the place of the change of combat power, if one is visible. */
  constructor(private readonly taken: () => Taken | undefined) {
    super();
    this.percentWidth = this.percentHeight = 100;
    this.m_Group.percentWidth = this.m_Group.percentHeight = 100;
    this.addChild(this.m_Group);
  }

  add(text: string, icon = '', offset = 0): void {
    this.m_StrList.push([text, icon, offset]);
    if (!TimerManager.ins().isExists(this.step, this)) {
      this.sinceLast = SPACING;
      TimerManager.ins().doFrame(1, 0, this.step, this);
    }
  }

  private step(elapsed: number): void {
    this.sinceLast += elapsed;
    for (const item of [...this.list]) {
      item.move(elapsed);
      if (item.age >= STAY) this.fade(item);
    }
    if (this.sinceLast >= SPACING && this.m_StrList.length) {
      this.sinceLast = 0;
      this.CreateTips();
    }
    if (!this.list.length && !this.m_StrList.length) TimerManager.ins().remove(this.step, this);
  }

  /** Shows the oldest queued message. */
  CreateTips(): void {
    const next = this.m_StrList.shift();
    if (!next) return;
    const [text, icon, offset] = next;
    const item = this.m_CacheList.pop() ?? new TipsItem();
    item.labelText = text;
    item.iconName = icon;
    item.horizontalCenter = 0;
    item.alpha = 1;
    item.age = 0;
    this.m_Group.addChild(item);
    this.list.unshift(item);
    // A long message has several lines.
    item.validateNow();
    const base = Math.floor(GameModules.StageUtils.GetHeight() / 2);
    item.y = base + offset;
    this.arrange(item.y + item.height, MOVES);
    // The change of combat power may stand at the place of the new message.
    item.y = item.endPos;
  }

  /** Moves the visible messages away from a change of combat power. */
  makeRoom(): void {
    const [newest] = this.list;
    if (newest) this.arrange(newest.endPos + newest.height, HURRIES);
  }

  /** Places the visible messages above each other, from `end` upwards, within `time` ms. They never overlap the change of combat power. */
  private arrange(end: number, time: number): void {
    const taken = this.taken();
    let edge = end;
    for (const shown of [...this.list]) {
      if (taken && edge > taken.top && edge - shown.height < taken.bottom) edge = taken.top - GAP;
      edge -= shown.height;
      if (shown.y < 0) this.recycle(shown);
      else {
        shown.endPos = edge;
        shown.speed = (shown.y - shown.endPos) / time;
      }
    }
  }

  private fade(item: TipsItem): void {
    this.list.splice(this.list.indexOf(item), 1);
    Tween.get(item)
      .to({ alpha: 0 }, FADE, Ease.sineOut)
      .call(() => this.spare(item));
  }

  private recycle(item: TipsItem): void {
    this.list.splice(this.list.indexOf(item), 1);
    this.spare(item);
  }

  private spare(item: TipsItem): void {
    item.removeFromParent();
    this.m_CacheList.push(item);
  }
}
