import { type EntryButton, RuleIconNotRedBase } from '../../core/icons/RuleIconBase';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import type { DisplayObject } from '../../engine';
import { CountDownLabel } from '../progress';
import { openWindow } from '../windows';
import { classOf } from './questions';

/** Describes an entry icon. */
export interface Entry {
  /** The window that the icon opens. If its feature has been removed, the icon stays hidden. */
  window?: ClassName;
  /** Whether the icon is visible. Default: always. */
  shown?(): unknown;
  /** Whether the icon has a red dot. Default: asks the window. */
  red?(): unknown;
  /** Updates changing parts of the button: picture, lock, countdown. Called at least once per second, so it must not send anything. */
  draw?(rule: EntryRule): void;
  /** Called when the icon becomes visible. */
  appear?(rule: EntryRule): void;
  /** Reaction to a tap. Default: opens the window. */
  tap?(rule?: EntryRule): void;
  /** Called once when the icon's rule is created. */
  bound?(rule: EntryRule): void;
  /** True if the icon sets its red dot itself, because it belongs to no red-dot tree. */
  ownRed?: boolean;
}

export interface PictureButton extends EntryButton {
  plate?: DisplayObject;
}

interface Button extends PictureButton {
  label?: string;
  timeLabel?: CountDownLabel;
  lockGroup?: DisplayObject;
  /** Menu cells show the lock with this method. */
  setUnlock?(unlocked: boolean): void;
}

/** Rule of one icon. Exists while the view that contains the icon is open. */
export class EntryRule extends RuleIconNotRedBase {
  declare readonly tar: Button;
  private counts = false;
  private isShown = false;

  override update(): void {
    const counted = this.counts;
    this.counts = false;
    super.update();
    const wasShown = this.isShown;
    this.isShown = this.tar.visible;
    if (this.isShown && !wasShown) this.appear();
    if (this.isShown) this.draw();
    if (counted && !this.counts) this.stopCount();
  }

  protected appear(): void {}
  protected draw(): void {}

  /** Shows a countdown on the button and calls `done` at the end. Call it on every refresh; otherwise the countdown disappears. */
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

/** Shows a picture on a button. Pictures of possessions get a plate behind them; other icons already contain one. */
export function showPicture({ iconDisplay, plate }: PictureButton, source: string, scale = 1, onPlate = false): void {
  UIUtils.SetVisible(plate, onPlate);
  if (!iconDisplay) return;
  iconDisplay.source = source;
  iconDisplay.scaleX = iconDisplay.scaleY = scale;
}

/** Static methods that other code calls without a button. */
interface Questions {
  isBuilt(): boolean;
  checkShowIcon(): boolean;
  checkShowRedPoint(): boolean;
  tapExecute(): void;
}

type Rule = new (button: DisplayObject) => EntryRule;
export type EntryClass<More = unknown> = Rule & Omit<Questions, keyof More> & More;

/** Creates the rule class of an entry icon. `more` adds static members to the class. */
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

    protected override appear(): void {
      row.appear?.(this);
    }

    protected override draw(): void {
      row.draw?.(this);
      if (row.ownRed) UIUtils.ShowRedPoint(this.tar, isRed());
    }
  }
  return Object.assign(Icon, answers, more) as unknown as EntryClass<More>;
}
