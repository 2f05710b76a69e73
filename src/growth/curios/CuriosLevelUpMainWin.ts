/*
 * Shows one curio with its level and star pages, and lets the player turn through a given list of
 * ids. The turner picks the id, stores it and calls refresh, which is the one place that redraws
 * the figure, the current page, the red dots and the set. Server updates, player changes and page
 * switches lead to the same refresh. By comparing the new state with the one shown before, refresh
 * also notices an upgrade and plays its effect. A subclass limits the window to a single curio and
 * a single page.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { Pages } from '../../ui/lists/Pages';
import { playOver } from '../../ui/spine';
import { type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { openWindow } from '../../ui/windows';
import { type CurioPage, CuriosLevelStarView, CuriosLevelUpView } from './CurioPage';
import { groupOf } from './echoes';
import type { CurioProp } from './props';

const RAISE = 30030037; // 升级
const RAISE_STAR = 30030603; // 升星
const [COMPLETE, INCOMPLETE] = [0x2d2c39, 0xce3b3b];

export interface CuriosLevelUpMainWin extends CuriosLevelUpMainWinSkin {}
/** Details of a curio, with a list for switching: `openWindow('CuriosLevelUpMainWin', ids, id)`. */
export class CuriosLevelUpMainWin extends SystemWindow {
  static override openCheck = (): boolean => !!GameModules.CuriosModel.curiosData;

  private curio = 0;
  /**
   * State drawn by the last refresh, which celebrate compares with the new one.
   */
  private shown: CurioProp | undefined;
  private turner!: Pages<number>;

  protected override pages = (): SystemPage[] => [
    { page: CuriosLevelUpView, name: RAISE },
    { page: CuriosLevelStarView, name: RAISE_STAR, guide: 2 },
  ];

  protected override initUI(): void {
    this.turner = new Pages({
      left: this.leftBtn,
      right: this.rightBtn,
      // An empty selection becomes id 0, the same value as before the first opening.
      show: ([id = 0]) => {
        this.curio = id;
        this.refresh();
      },
    });
    this._AddClick(this.echoGroup, () => {
      const group = groupOf(this.curio);
      if (group) openWindow('CuriosResonanceInfoPanel', group.id);
    });
  }

  protected override OnOpen(ids: unknown = [], id?: number): void {
    super.OnOpen();
    this.commonWin.Title = say('秘宝');
    // An upgrade reply changes one curio, while full news from the server may replace them all;
    // both have to redraw the window.
    for (const event of [MessageDef.CURIOS_PROP_UPDATE, MessageDef.CURIOS_INFO_UPDATE])
      this.observe(event, () => this.refresh());
    this.turner.open(ids as number[], id);
  }

  protected override playerChanged(): void {
    super.playerChanged();
    this.refresh();
  }

  /**
   * Opens the turner again, since the window may resume with another list or id than the one it
   * was opened with.
   */
  protected override OnResume(ids: unknown = [], id?: number): void {
    this.turner.open(ids as number[], id);
  }

  protected override pageChanged(): void {
    super.pageChanged();
    this.refresh();
  }

  getCurListId(): number {
    return this.curio;
  }

  private refresh(): void {
    const { CuriosModel: model } = GameModules;
    const prop = model.find(this.curio);
    if (!prop) return;
    this.stand.show(prop);
    (this.commonWin.GetCurViewStackElement() as CurioPage | undefined)?.show(prop);
    // The first tab's dot covers two exclusive cases: levelling needs an owned curio, composing
    // one that is not owned yet.
    this.commonWin.ShowTalRedPoint(0, model.checkCanLevelUp(prop) || model.checkCanCompose(prop));
    this.commonWin.ShowTalRedPoint(1, model.checkCanLevelUpStar(prop));
    this.showGroup();
    // Has to run before shown is overwritten, otherwise the old and new state would be equal and
    // no upgrade would be noticed.
    this.celebrate(prop);
    this.shown = prop;
  }

  /** Shows the changes after an upgrade. */
  private celebrate(prop: CurioProp): void {
    const before = this.shown;
    // Turning to another curio is no upgrade, and neither is a curio that was just composed,
    // because it was not owned before.
    if (before?.id !== prop.id || !before.isHave) return;
    const isStar = prop.star > before.star;
    // Going from level 4 to 5 passes and plays the level sound; a redraw with level 5 both times
    // stops here. A higher star passes whatever the level.
    if (!isStar && prop.level <= before.level) return;
    void playOver(this.stand, 'sp_ui_shengji');
    GameModules.SoundManager?.PlayEffect(isStar ? 'effect_realmWin_mp3' : 'common_levelup_1_mp3');
  }

  /** Shows the set to which the curio belongs. */
  private showGroup(): void {
    const { CuriosModel: model } = GameModules;
    const group = groupOf(this.curio);
    Util.setIncludeInLayoutVisible(this.echoGroup, !!group);
    if (!group) return;
    const owned = group.suit.filter((id) => model.isHave(id)).length;
    this.echoLab.text = text(group.name);
    // With two of three curios owned this reads "(2/3)" in the INCOMPLETE colour; "(3/3)" switches
    // to COMPLETE.
    this.echoCountLab.text = `(${owned}/${group.suit.length})`;
    this.echoCountLab.textColor = owned < group.suit.length ? INCOMPLETE : COMPLETE;
    this.echoList.updateData([...group.suit]);
  }
}

/** Details of a single kind: `openWindow('CuriosInfoMainWin', id)`. */
export class CuriosInfoMainWin extends CuriosLevelUpMainWin {
  protected override pages = (): SystemPage[] => [{ page: CuriosLevelUpView, name: RAISE }];

  /**
   * Wraps the single id in a list of one, so the inherited turner has no other curio to switch to.
   */
  protected override OnOpen(id: unknown): void {
    super.OnOpen([id as number], id as number);
  }

  protected override OnResume(id: unknown): void {
    super.OnResume([id as number], id as number);
  }
}
