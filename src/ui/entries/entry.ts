import { type EntryButton, RuleIconNotRedBase } from '../../core/icons/RuleIconBase';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import type { DisplayObject } from '../../engine';
import { CountDownLabel } from '../progress';
import { openWindow } from '../windows';
import { classOf } from './questions';

/** One entry icon. */
export interface Entry {
  /** The window behind it. Until that is built the icon stays hidden and listens to nothing. */
  window?: ClassName;
  /** Whether the icon shows; otherwise it always does. */
  shown?(): unknown;
  /** Whether something behind the icon waits for the player; otherwise the window says it. */
  red?(): unknown;
  /** Draws on the button what changes: its picture, a lock, a countdown. */
  draw?(rule: EntryRule): void;
  /** What a tap does in place of opening the window. */
  tap?(rule?: EntryRule): void;
  /** What a new icon needs from elsewhere. */
  bound?(rule: EntryRule): void;
  /** The icon shows its red dot itself, since no tree does. */
  ownRed?: boolean;
}

export interface PictureButton extends EntryButton {
  plate?: DisplayObject;
}

interface Button extends PictureButton {
  timeLabel?: CountDownLabel;
  lockGroup?: DisplayObject;
  /** Cells of a menu show their lock in their own way. */
  setUnlock?(unlocked: boolean): void;
}

/** The rule of one icon while its view is open. */
export class EntryRule extends RuleIconNotRedBase {
  declare readonly tar: Button;
  private counts = false;

  override update(): void {
    const counted = this.counts;
    this.counts = false;
    super.update();
    if (this.tar.visible) this.draw();
    if (counted && !this.counts) this.stopCount();
  }

  protected draw(): void {}

  /** Counts down on the button as long as each refresh says so, and looks again at the end. */
  countTo(ms: number, done: () => void = () => this.update()): void {
    const { timeLabel } = this.tar;
    if (!timeLabel || ms <= GameModules.GameServer.serverTimeMilli) return;
    this.counts = timeLabel.visible = true;
    timeLabel.SetCallbackFunc(done);
    timeLabel.SetEndMilliTime(ms, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  private stopCount(): void {
    const { timeLabel } = this.tar;
    timeLabel!.visible = false;
    timeLabel!.SetCallbackFunc(null);
    timeLabel!.Stop();
  }

  setIcon(source: string, scale = 1): void {
    showPicture(this.tar, source, scale);
  }

  setLock(locked: boolean): void {
    if (this.tar.setUnlock) this.tar.setUnlock(!locked);
    else UIUtils.setRoleButtonLock(this.tar, locked);
    UIUtils.SetVisible(this.tar.lockGroup, locked);
  }
}

/** Signs bring a plate of their own; what the player owns is laid on one. */
export function showPicture({ iconDisplay, plate }: PictureButton, source: string, scale = 1, onPlate = false): void {
  UIUtils.SetVisible(plate, onPlate);
  if (!iconDisplay) return;
  iconDisplay.source = source;
  iconDisplay.scaleX = iconDisplay.scaleY = scale;
}

/** What other code asks about an entry without its button. */
interface Questions {
  isBuilt(): boolean;
  checkShowIcon(): boolean;
  checkShowRedPoint(): boolean;
  tapExecute(): void;
}

type Rule = new (button: DisplayObject) => EntryRule;
export type EntryClass<More = unknown> = Rule & Omit<Questions, keyof More> & More;

/** Makes the rule of an entry icon. `more` is what else its class answers. */
export function entry<More extends object>(row: Entry, more = {} as More): EntryClass<More> {
  const window = () => (row.window === undefined ? undefined : classOf(row.window));
  const isBuilt = () => row.window === undefined || registry.has(row.window);
  const shows = () => isBuilt() && !!(row.shown ? row.shown() : true);
  const isRed = () => !!(row.red ? row.red() : window()?.checkShowRedPoint?.());
  const tap = (rule?: EntryRule) => (row.tap ? row.tap(rule) : openWindow(row.window!));

  const answers: Questions = {
    isBuilt,
    checkShowIcon: shows,
    checkShowRedPoint: () => shows() && isRed(),
    tapExecute: () => tap(),
  };
  class Icon extends EntryRule {
    constructor(button: DisplayObject) {
      super(button);
      if (isBuilt()) row.bound?.(this);
    }

    override checkShowIcon(): boolean {
      return shows();
    }

    override tapExecute(): void {
      tap(this);
    }

    protected override draw(): void {
      row.draw?.(this);
      if (row.ownRed) UIUtils.ShowRedPoint(this.tar, isRed());
    }
  }
  return Object.assign(Icon, answers, more) as unknown as EntryClass<More>;
}
