/*
 * Queues newly gained curios and presents them one window at a time. OrderShow adds to a static
 * queue, next opens the window for the first entry, and closing it leads through ended back to
 * next. The state is static because it must outlast each single window. If the card has a source
 * object on the stage, the picture flies from there to its place.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Util } from '../../core/util/Util';
import { type DisplayObject, Ease, Tween } from '../../engine';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import type { Stack } from '../../ui/rows';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { type CurioLine, largePicture, nameOf, specialLines } from './describe';
import { baseAttributes } from './rules';

interface Waiting {
  reward: Stack;
  /** Object from which the card flies. */
  from?: DisplayObject;
  /**
   * Called once the window closes, or at once if it could not be opened.
   */
  done?: () => void;
}

const FLIGHT = 200;

/**
 * Joins the parts of a line with spaces and drops empty ones, so a line with only a title gets no
 * trailing blanks.
 */
const wordsOf = ({ titleStr = '', numstr = '', attrData }: CurioLine): string => {
  const value = attrData
    ? `${Util.parseAttrName(attrData.id)}+${GameUtil.formatAttrValue(attrData.id, attrData.val)}`
    : '';
  return [titleStr, numstr, value].filter(Boolean).join(' ');
};

/** Shows new curios one after another. */
export class CuriosNewCardPanel extends Showcase<[reward: Stack, from?: DisplayObject]> {
  private static readonly waiting: Waiting[] = [];
  /**
   * Also serves as the busy flag: while it is set, OrderShow only adds to the queue.
   */
  private static shown: Waiting | undefined;

  static OrderShow(reward: Stack, from?: DisplayObject, done?: () => void): void {
    CuriosNewCardPanel.waiting.push({ reward, from, done });
    if (!CuriosNewCardPanel.shown) CuriosNewCardPanel.next();
  }

  /** Like `open`, returns a promise that resolves after the window was closed. */
  static present = (reward: Stack, from?: DisplayObject): Promise<void> =>
    new Promise((resolve) => CuriosNewCardPanel.OrderShow(reward, from, resolve));

  private static next(): void {
    const next = CuriosNewCardPanel.waiting.shift();
    // An empty queue yields undefined here, which clears the flag so that the next OrderShow opens
    // immediately.
    CuriosNewCardPanel.shown = next;
    // A window that does not open will never call OnClose, so the entry is ended here to keep the
    // queue moving.
    if (next && !openWindow(CuriosNewCardPanel, next.reward, next.from)) CuriosNewCardPanel.ended();
  }

  private static ended(): void {
    const { shown } = CuriosNewCardPanel;
    if (!shown) return;
    // The entry still counts as shown during this call, so a curio ordered from the callback waits
    // its turn.
    shown.done?.();
    // Wait until the window is closed.
    TimerManager.ins().doNext(CuriosNewCardPanel.next, CuriosNewCardPanel);
  }

  protected override describe({ id }: Stack): ShowcaseData | undefined {
    // Uses the initial state even if the curio is already stored as owned, so the card shows level
    // 0 and star 0.
    const prop = GameModules.CuriosModel.getEmptyProp(id);
    return (
      prop && {
        title: say('获得秘宝'),
        picture: largePicture(id),
        name: nameOf(id),
        quality: prop.quality,
        note: text(prop.config.introduction),
        desc: specialLines(prop).map(wordsOf).join('\n'),
        lines: baseAttributes(GameModules.Config, prop),
      }
    );
  }

  protected override OnOpen(reward: Stack, from?: DisplayObject): void {
    super.OnOpen(reward, from);
    // Without a source on the stage there is no position to start from, and the picture simply
    // appears in place.
    if (!from?.stage) return;
    const at = from.localToGlobal(from.width / 2, from.height / 2);
    const { icon } = this;
    const start = icon.parent!.globalToLocal(at.x, at.y);
    // Moves the picture through its anchor and leaves x and y alone. The anchor offset is scaled
    // too, hence the division: for start.x = 70 it is -200, which at scale 0.35 shifts the picture
    // by 70.
    Tween.get(icon, { override: true })
      .set({ scaleX: 0.35, scaleY: 0.35, anchorOffsetX: -start.x / 0.35, anchorOffsetY: -start.y / 0.35 })
      .to({ scaleX: 1, scaleY: 1, anchorOffsetX: 0, anchorOffsetY: 0 }, FLIGHT, Ease.circOut);
  }

  protected override OnClose(): void {
    CuriosNewCardPanel.ended();
  }
}
