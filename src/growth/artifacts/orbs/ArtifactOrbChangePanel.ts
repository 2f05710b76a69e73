/*
 * Lets the player pick an orb for one slot and puts the choice beside the orb already there.
 * Opening stores the slot's index, from which the worn orb, its level and the list of candidates
 * are read again at each refresh. A tap on a card changes only the selected id and redraws;
 * nothing is sent until the player confirms, which also closes the window.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { afterReply } from '../../../core/records/PendingRequests';
import { say } from '../../../core/text/say';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { openWindow } from '../../../ui/windows';
import { orbs } from './describe';
import { ArtifactOrbFosterWin } from './foster';
import { canStep, type Orb, orbQuality } from './rules';

/**
 * Merges the skin's parts into the type of the class, so `cardList`, `curPanel` and the others
 * need no fields here.
 */
export interface ArtifactOrbChangePanel extends ArtifactOrbChangePanelSkin {}
/** Selection of an orb for a slot, compared with the current one. */
export class ArtifactOrbChangePanel extends BaseEuiView {
  private index = 0;
  /**
   * Id of the highlighted orb, 0 for none. An id can be looked up again in a list that has changed
   * since.
   */
  private selected = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.cardList, ({ itemIndex }) => {
      this.selected = this.choice[itemIndex].id;
      this.refresh();
    });
    for (const button of [this.equipBtn, this.changeBtn]) this._AddClick(button, this.set);
    this._AddClick(this.fosterBtn, () => {
      openWindow(ArtifactOrbFosterWin, 0, this.worn?.id);
      this.CloseSelf();
    });
    this._AddClick(this.summonBtn, () => {
      this.CloseSelf();
      openWindow('ArtifactMainWin', registry.get('ArtifactOrbMainPanel'), true);
    });
  }

  protected override OnOpen(index = 0): void {
    this.index = index;
    // Needs the index set just before, because `worn` reads it.
    this.selected = this.worn?.id ?? 0;
    this.observe(MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE, this.refresh);
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private get worn(): Orb | undefined {
    return orbs().orbOf(orbs().slots[this.index]?.orbId);
  }

  /** Available orbs: the current one first, then by quality. */
  private get choice(): Orb[] {
    const { worn } = this;
    const quality = ({ id }: Orb) => orbQuality(GameModules.Config, id);
    // The worn orb is recognised by identity, so `orbOf` has to return the same object that `all`
    // holds. The final comparison by id keeps equal orbs in a fixed order between refreshes.
    return orbs()
      .all.filter((orb) => orb === worn || !orbs().slotOf(orb.id))
      .sort(
        (a, b) =>
          Number(b === worn) - Number(a === worn) ||
          quality(b) - quality(a) ||
          b.star - a.star ||
          b.spAttrs.length - a.spAttrs.length ||
          a.id - b.id,
      );
  }

  private refresh(): void {
    const { worn, choice } = this;
    const level = orbs().slots[this.index]?.level ?? 1;
    // The selected orb may have dropped out of the list since the last refresh. The first
    // candidate then takes its place, and with no candidates the id becomes 0.
    const selected = choice.find(({ id }) => id === this.selected) ?? choice[0];
    this.selected = selected?.id ?? 0;
    const compares = !!worn && selected !== worn;
    const show = Util.setIncludeInLayoutVisible;
    show(this.emptyGroup, !selected);
    for (const part of [this.panelGroup, this.cardScroller]) show(part, !!selected);
    show(this.selectPanel, compares);
    show(this.equipBtn, !!selected && !worn);
    show(this.changeBtn, compares);
    show(this.fosterBtn, !!worn);
    show(this.summonBtn, !selected);
    if (!selected) return;
    // An empty slot shows the candidate itself in this panel. The second panel is therefore needed
    // only when a worn orb is compared with a different one.
    this.curPanel.show(worn ? say('珠位中') : '', worn ?? selected, level);
    if (compares) this.selectPanel.show(say('将放入'), selected, level);
    this.cardList.updateData(
      choice.map((orb) => ({
        orb,
        worn: orb === worn,
        selected: orb === selected,
        red: canStep(GameModules.Config, orb),
      })),
    );
    // Needs no condition: the button is visible only while the slot is empty and there is an orb
    // to put in.
    UIUtils.ShowRedPoint(this.equipBtn, true);
    UIUtils.ShowRedPoint(this.fosterBtn, orbs().slotCalls(this.index));
  }

  private set(): void {
    const { selected, index } = this;
    // Both values were copied before the window closes, so a request that has to wait still sends
    // the confirmed choice.
    afterReply(RequestId.orbSet, () => orbs().sendArtiOrbSet(selected, index));
    this.CloseSelf();
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Both guide steps point to the same button, chosen like the visible one in `refresh`:
    // fostering for a filled slot, equipping for an empty one.
    const [first, second] = this.worn ? [this.fosterBtn, this.fosterBtn] : [this.equipBtn, this.equipBtn];
    return { 1: first, 2: second };
  }
}
