import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Ease, Group, Tween } from '../../../engine';
import { TipsItem } from './TipsItem';

/** Minimum time between two messages, time until fading, and duration of fading, in ms. */
const SPACING = 150;
const STAY = 1800;
const FADE = 300;

/** Floating messages. Each new one pushes the older ones up. */
export class TipsView extends Group {
  private m_StrList: [text: string, icon: string, offset: number][] = [];
  private m_CacheList: TipsItem[] = [];
  private m_Group = new Group();
  /** Visible messages, newest first. */
  private list: TipsItem[] = [];
  private sinceLast = SPACING;

  constructor() {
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
    let end = item.y + item.height;
    for (const shown of [...this.list]) {
      end -= shown.height;
      if (shown.y < 0) this.recycle(shown);
      else {
        shown.endPos = end;
        shown.speed = (shown.y - shown.endPos) / 500;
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
