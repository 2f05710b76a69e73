/*
 * Shows the window in which orbs grow, with one tab for the level of the slot that holds an orb
 * and one for the orb's own stars. A shared base page draws the card list and the selected orb,
 * and asks its subclass for the cards, the next step and the request to send. Both pages read the
 * selection from the module variable `chosen`, which the window sets before it opens or resumes a
 * page. The upgrade button only sends requests; the new values appear when an event arrives and
 * `refresh` reads the model again.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import type { DisplayObject } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { playOnce, playOver } from '../../../ui/spine';
import type { AttrStepData } from '../../../ui/values/AttrStepItem';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { type PageClass, type SystemPage, SystemWindow } from '../../../ui/window/SystemWindow';
import { openWindow, windowOf } from '../../../ui/windows';
import { pricesOf } from '../describe';
import type { OrbCard } from './cells';
import { levelText, linesOf, nameOf, type OrbLine, orbs, pictureOf } from './describe';
import {
  canStep,
  hasAllStars,
  levelCost,
  type Orb,
  orbQuality,
  slotLevels,
  starRow,
  stepNeeds,
  strengthOf,
} from './rules';
import { FOSTERED } from './seen';

const LEVELS = 30035049; // 珠位等级
const LEVEL = 30035093; // 珠位等级
const STRENGTH = 30035094; // 珠力
const STARS = 30035050; // 宝珠升星
const HIGHEST = 30035083; // 已至最高等级
const [DEW, CORE] = [205, 206];
const [ENOUGH, LACKING] = [0x2f7d5b, 0xb8402f];
const tables = () => GameModules.Config;

/** The light around a large orb, by quality. */
const LIGHTS: Record<number, string | undefined> = {
  4: 'sp_ui_shenwen_dj_zi',
  6: 'sp_ui_shenwen_dj_huang',
  7: 'sp_ui_shenwen_dj_hong',
};

/** Orb selected on both pages. */
let chosen = 0;

export interface OrbFosterPage extends OrbFosterPageSkin {}
/** Base class of the pages for upgrading an orb, with a list of orbs, the next improvement and its price. */
export abstract class OrbFosterPage extends BaseView {
  /** Id of the upgrade's request. */
  protected abstract readonly growing: number;
  /**
   * Called at least twice per refresh, so it must have no side effects. It must also return the
   * same orb objects each time, because the selected card is found with `===`.
   */
  protected abstract cards(): OrbCard[];
  protected abstract showStep(orb: Orb): void;
  protected abstract grow(orb: Orb): void;

  constructor() {
    super();
    this.skinName = 'OrbFosterPageSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Stores the id instead of the index, because the two pages list different orbs in a different
    // order.
    this._AddItemClick(this.cardList, ({ itemIndex }) => {
      chosen = this.cards()[itemIndex].orb.id;
      this.refresh();
    });
    this._AddClick(this.placeBtn, () => {
      GameModules.ViewManager.close(windowOf('ArtifactOrbFosterWin')!);
      openWindow('ArtifactMainWin', registry.get('ArtifactOrbMainPanel'));
    });
    // `growing` is a field of the subclass and undefined until its constructor has run, so this
    // method must not be called from the base constructor.
    this._AddStep(this.upBtn, this.growing, () => {
      const { orb } = this;
      if (orb) this.grow(orb);
    });
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE, () => this.refresh());
    this.showChosen();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  /**
   * Only opening asks the list to scroll to the selection; `refresh` does not, so it can run on
   * each event.
   */
  private showChosen(): void {
    this.refresh();
    const { orb } = this;
    this.cardList.moveToIndex(this.cards().findIndex((card) => card.orb === orb));
  }

  /** The selected orb if this page lists it, else the first. */
  private get orb(): Orb | undefined {
    // The fallback leaves `chosen` unchanged. An orb outside the slots is missing on the level
    // page, which then shows its first card, but it is selected again on the star page.
    const cards = this.cards();
    return (cards.find(({ orb }) => orb.id === chosen) ?? cards[0])?.orb;
  }

  protected refresh(): void {
    const { orb } = this;
    this.cardList.updateData(this.cards().map((card) => ({ ...card, selected: card.orb === orb })));
    for (const part of [this.upBtn, this.cardGroup, this.dividerImg, this.starRow]) part.visible = !!orb;
    this.emptyGroup.visible = !orb;
    this.iconImg.source = orb ? pictureOf(orb) : '';
    this.qualitySp.res = (orb && LIGHTS[orbQuality(tables(), orb.id)]) ?? '';
    this.nameLab.text = orb ? nameOf(orb) : say('还没有宝珠放入珠位');
    this.starRow.star = orb?.star ?? 0;
    // From here on an orb exists, so `linesOf` and `showStep` need not handle a missing one.
    if (!orb) return;
    QualityUtil.setLabelQualityStyle(this.nameLab, orbQuality(tables(), orb.id));
    this.attrList.updateData(this.linesOf(orb));
    // Has to follow the loop that sets the visibility, because `showEnd` may hide `upBtn` again
    // when no step is left.
    this.showStep(orb);
  }

  /**
   * Calls the imported function of the same name, not itself. The star page overrides this to mark
   * a new attribute.
   */
  protected linesOf(orb: Orb): OrbLine[] {
    return linesOf(orb);
  }

  protected celebrate(sound: string): void {
    GameModules.SoundManager?.PlayEffect(sound);
    this.refresh();
    void playOnce(this.upEff);
  }

  /** Shows whether there is a next step. */
  protected showEnd(isDone: boolean, says: string): void {
    // The label and the button with its costs exclude each other, so each call has to set both.
    const show = Util.setIncludeInLayoutVisible;
    show(this.topLab, isDone);
    this.topLab.text = says;
    for (const part of [this.upBtn, this.costGroup]) show(part, !isDone);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.upBtn };
  }
}

/**
 * Builds the row for the strength before and after a step. The level page passes for example [3,
 * 1] and [4, 1], the star page [3, 1] and [3, 2]. Without `next` the row has no `val2`, so no
 * improvement is shown.
 */
const strengthStep = (orb: Orb, now: [level: number, star: number], next?: [level: number, star: number]) => {
  const at = ([level, star]: [number, number]) => strengthOf(tables(), level, orbQuality(tables(), orb.id), star);
  const { id, value } = at(now);
  return {
    id,
    val: value,
    name: text(STRENGTH),
    ...(next && { val2: at(next).value }),
    canClick: true,
  } satisfies AttrStepData;
};

/** Upgrades of the slot that contains an orb. */
export class ArtifactOrbFosterLevelView extends OrbFosterPage {
  static override NAME = LEVELS;
  protected override readonly growing = RequestId.orbLevelUp;

  /**
   * Opening the page records the visit, so the dot stays away for the rest of the day even if a
   * slot can still rise.
   */
  static checkShowRedPoint(): boolean {
    const isDue = GameModules.TemporaryRecordsModel?.checkSameDayRecord(FOSTERED) !== false;
    return isDue && orbs().slots.some(({ index, orbId }) => orbId > 0 && orbs().isSlotCanLevel(index));
  }

  protected override OnOpen(): void {
    this.currentState = 'level';
    super.OnOpen();
    this.observe(MessageDef.ARTIFACT_ORB_LEVEL_UP, () => this.celebrate('common_levelup_1_mp3'));
    GameModules.TemporaryRecordsModel?.setSameDayRecord(FOSTERED);
  }

  protected override cards(): OrbCard[] {
    // Slots without an orb are left out, so the position of a card can differ from the `index` of
    // its slot.
    return orbs().slots.flatMap(({ orbId, level, index }) => {
      const orb = orbs().orbOf(orbId);
      return orb ? [{ orb, level, red: orbs().isSlotCanLevel(index) }] : [];
    });
  }

  protected override showStep(orb: Orb): void {
    // The assertion holds because `cards` lists only orbs that it found through a slot.
    const { level } = orbs().slotOf(orb.id)!;
    const isDone = level >= slotLevels(tables());
    const costs = levelCost(tables(), level) ?? [];
    this.stepList.updateData([
      { id: 0, val: 0, name: text(LEVEL), strVal: levelText(level), ...(!isDone && { strVal2: levelText(level + 1) }) },
      strengthStep(orb, [level, orb.star], isDone ? undefined : [level + 1, orb.star]),
    ]);
    this.costList.updateData(pricesOf(costs));
    // A step with more than one kind of cost is labelled as a breakthrough; the request is the
    // same.
    this.upBtn.label = costs.length > 1 ? say('突破') : say('提升');
    Util.setIncludeInLayoutVisible(this.chanceLab, false);
    this.showEnd(isDone, text(HIGHEST));
    UIUtils.ShowRedPoint(this.upBtn, orbs().isSlotCanLevel(orbs().slotOf(orb.id)!.index));
  }

  protected override grow(orb: Orb): void {
    // Sends the target level instead of an increment: two taps at level 4 both ask for level 5.
    const slot = orbs().slotOf(orb.id);
    if (slot && orbs().isSlotCanLevel(slot.index, true)) orbs().sendOrbLevelUp(slot.index, slot.level + 1);
  }
}

/** Star upgrades with copies, followed by the awakening of special attributes. */
export class ArtifactOrbFosterStarView extends OrbFosterPage {
  static override NAME = STARS;
  protected override readonly growing = RequestId.orbStarUp;
  /** Result of the last awakening. */
  private woken: { id: number; line: OrbLine } | undefined;

  /**
   * Looks at all owned orbs, placed or not, and has no daily limit, unlike the dot of the level
   * page.
   */
  static checkShowRedPoint = (): boolean => orbs().all.some((orb) => canStep(tables(), orb));

  protected override OnOpen(): void {
    this.currentState = 'star';
    // Must be cleared before `super.OnOpen` draws the lines, or an attribute awakened during an
    // earlier visit would still be marked as new.
    this.woken = undefined;
    super.OnOpen();
    this.observe(MessageDef.ARTIFACT_ORB_STAR_UP, (id, line) => {
      // Without an awakening `line` is undefined, which also removes the mark of the previous one.
      this.woken = line && { id, line: { ...line, isNew: true } };
      this.celebrate('effect_realmWin_mp3');
      void playOver(this.copyBar, 'sp_ui_row_shine');
      if (line) tip(`${line.title}${line.value}`);
    });
  }

  /** Best quality first. */
  protected override cards(): OrbCard[] {
    const quality = ({ id }: Orb) => orbQuality(tables(), id);
    // Sorts a copy, because `sort` works in place and would reorder the model's own list. Equal
    // qualities are ordered by id, highest first.
    return [...orbs().all]
      .sort((a, b) => quality(b) - quality(a) || b.id - a.id)
      .map((orb) => {
        const slot = orbs().slotOf(orb.id);
        return { orb, level: slot?.level, worn: !!slot, red: canStep(tables(), orb) };
      });
  }

  /**
   * Replaces the matching line with the stored one that has `isNew`. The check of the state keeps
   * a plain line with the same attribute id unmarked.
   */
  protected override linesOf(orb: Orb): OrbLine[] {
    const { id, line } = this.woken ?? {};
    return linesOf(orb).map((one) =>
      line && id === orb.id && one.id === line.id && one.state === 'awake' ? line : one,
    );
  }

  protected override showStep(orb: Orb): void {
    // The last star is not the end: awakening continues with further copies, and only undefined
    // `needs` means that nothing is left.
    const isTop = hasAllStars(tables(), orb);
    // An orb outside the slots has no level, so its strength is shown as if it lay in a slot of
    // level 1.
    const level = orbs().slotOf(orb.id)?.level ?? 1;
    const needs = stepNeeds(tables(), orb);
    const { specialAttrRate = 0 } = starRow(tables(), orb) ?? {};
    this.stepList.updateData([
      {
        id: 0,
        val: 0,
        name: say('星级'),
        strVal: say('{0}星', orb.star),
        ...(!isTop && { strVal2: say('{0}星', orb.star + 1) }),
      },
      strengthStep(orb, [level, orb.star], isTop ? undefined : [level, orb.star + 1]),
    ]);
    this.copyBar.maximum = needs ?? 1;
    this.copyBar.setValueNow(orb.exp);
    // The displayed need is limited to the copies held, since a step also accepts a part of them.
    // With 50 needed and 44 used, 6 are missing: 20 copies show a need of 6, 4 copies show 4, and
    // no copies show 6.
    const missing = (needs ?? 0) - orb.exp;
    this.copyLab.text = say('持有 {0}／需 {1}', orb.subCount, orb.subCount ? Math.min(missing, orb.subCount) : missing);
    this.copyLab.textColor = orb.subCount ? ENOUGH : LACKING;
    const sleeps = linesOf(orb).some(({ state }) => state === 'asleep');
    Util.setIncludeInLayoutVisible(this.chanceLab, sleeps);
    this.chanceLab.text = say('有{0}几率觉醒一条属性', percent(specialAttrRate));
    this.upBtn.label = isTop ? say('觉醒') : say('升星');
    this.showEnd(needs === undefined, say('已完全觉醒'));
    UIUtils.ShowRedPoint(this.upBtn, canStep(tables(), orb));
  }

  protected override grow({ id }: Orb): void {
    orbs().sendOrbStarUp(id);
  }
}

/** Upgrades of slots and orbs: `open(ArtifactOrbFosterWin, page, orb)`. */
export class ArtifactOrbFosterWin extends SystemWindow {
  static override NAME = () => say('宝珠培养');
  static override SYSTEM = System.Orbs;

  protected override pages(): SystemPage[] {
    return [
      { page: ArtifactOrbFosterLevelView, items: [DEW, CORE], red: 'ArtifactOrbLevel' },
      { page: ArtifactOrbFosterStarView, red: 'ArtifactOrbStar', guide: 1 },
    ];
  }

  /** The pages do not get the orb, so that another selection stays when the player changes the tab. */
  protected override OnOpen(tab?: number | PageClass, orb?: number): void {
    // Without an orb, the previous selection stays. It is set first so that a page opened by the
    // base class already finds it.
    if (orb) chosen = orb;
    super.OnOpen(tab);
  }

  protected override OnResume(tab?: number | PageClass, orb?: number): void {
    if (orb) chosen = orb;
    super.OnResume(tab, orb);
  }
}
