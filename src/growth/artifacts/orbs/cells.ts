/*
 * Draws orbs in their various places: as a tile, in a slot around the artifacts, as lines for
 * bonds and attributes, and in a panel that combines these. The views keep little state of their
 * own; they take orb data and get names, pictures and texts from the describe helpers and the orb
 * model. The panel fills its tile and lists from one orb and a slot level. The two animated groups
 * start their endless tweens when attached and stop them when detached.
 */
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { SetClickEffect } from '../../../core/ui/feedback';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Ease, Group, Image, parseMarkup, Tween } from '../../../engine';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { playOnce } from '../../../ui/spine';
import { GrowthTile, type TileLook } from '../../../ui/tiles';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import {
  type BondLine,
  bondLines,
  bondPicture,
  bondTitle,
  explainSleep,
  levelText,
  linesOf,
  nameOf,
  type OrbLine,
  orbs,
  pictureOf,
  positionPicture,
  strengthText,
} from './describe';
import { type Orb, type OrbBondRow, type OrbSlot, orbQuality, orbRow } from './rules';

const OPENS = 30035054; // 任一法宝达到{0}级后开启

/** Display data of an orb, with the level of its slot. */
export interface OrbCard extends Pick<TileLook, 'worn' | 'selected' | 'red' | 'gray' | 'count' | 'chosen'> {
  orb: Orb;
  level?: number;
}

export class ArtifactOrbItem extends GrowthTile<OrbCard> {
  /**
   * Level 0 gives an empty label instead of a level text. All other marks go to the tile
   * unchanged.
   */
  protected override look = ({ orb, level = 0, ...marks }: OrbCard): TileLook => ({
    id: orb.id,
    element: positionPicture(orb),
    stars: orb.star,
    level: level ? levelText(level) : '',
    ...marks,
  });
}

export interface ArtifactOrbSlotItem extends ArtifactOrbSlotItemSkin {}
/** A slot around the artifacts, with its orb. */
export class ArtifactOrbSlotItem extends Component {
  index = 0;
  private unlockLv = 0;
  orb: Orb | undefined;
  isOpen = false;
  /**
   * Remembered so that a show() during a drag does not bring the orb back into view.
   */
  private isLifted = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    SetClickEffect(this, this.signGroup);
  }

  show({ index, orbId, level, unlockLv }: OrbSlot): void {
    this.index = index;
    this.unlockLv = unlockLv;
    this.isOpen = orbs().isOpen(index);
    const orb = orbs().orbOf(orbId);
    this.orb = orb;
    // A lifted orb makes its slot look empty even though orb stays set. Without an orb, the slot
    // is either empty or locked.
    this.currentState = orb && !this.isLifted ? 'full' : this.isOpen ? 'empty' : 'locked';
    this.redPoint.visible = orbs().slotCalls(index);
    // A filled slot shows the name of its orb, an open one nothing, and a locked one the artifact
    // level that opens it.
    this.nameLab.text = orb ? nameOf(orb) : this.isOpen ? '' : levelText(unlockLv);
    QualityUtil.setLabelQualityStyle(this.nameLab, orb ? orbQuality(GameModules.Config, orb.id) : 1);
    if (!orb) return;
    this.iconImg.source = pictureOf(orb);
    this.positionImg.source = positionPicture(orb);
    this.levelLab.text = level ? levelText(level) : '';
    this.starRow.star = orb.star;
  }

  /** Hides the orb during a drag. */
  lift(isLifted: boolean): void {
    this.isLifted = isLifted;
    // The state of a slot without an orb stays as it is, so a locked slot does not turn into an
    // empty one.
    if (this.orb) this.currentState = isLifted ? 'empty' : 'full';
    this.nameLab.visible = !isLifted;
  }

  bounce(): void {
    const { orbGroup } = this;
    // Scale around the centre.
    Object.assign(orbGroup, { anchorOffsetX: 70, anchorOffsetY: 70, left: 70, top: 70 });
    // Jumps to 1.5, is squashed to 1.1 by 0.8, shrinks to 0.75, overshoots to 1.1 and settles at
    // 1, in 3 + 1 + 4 + 3 = 11 frames. The last step must be 1, or the orb would keep a wrong
    // size.
    chain(orbGroup, [
      [0, scale(1.5)],
      [3, { scaleX: 1.1, scaleY: 0.8 }],
      [1, scale(0.75), Ease.sineInOut],
      [4, scale(1.1), Ease.sineInOut],
      [3, scale(1)],
    ]);
  }

  /** Plays an effect once. Resolves at its end. */
  light(): Promise<boolean> {
    return playOnce(this.lightSp, 'a_2');
  }

  explainLock(): void {
    tip(text(OPENS, this.unlockLv));
  }
}

/** Ms for a turn. */
const TURN = 150_000;

/** The sky disc, which rotates slowly. */
export class OrbDisc extends Group {
  private readonly disc = new Image();

  constructor() {
    super();
    // The anchor lies at 220, 220 in the image, so the disc turns around that point, which sits at
    // the origin of the group.
    Object.assign(this.disc, { source: 'orb_disc', anchorOffsetX: 220, anchorOffsetY: 220 });
    // Ignores touches, so the disc does not catch taps meant for what lies beneath it.
    Object.assign(this, { width: 0, height: 0, touchEnabled: false, touchChildren: false });
    this.addChild(this.disc);
  }

  protected override attached(): void {
    super.attached();
    // 360 degrees in 150 seconds are 2.4 degrees per second. The end looks like the start, so the
    // loop shows no jump.
    Tween.get(this.disc, { loop: true, override: true }).to({ rotation: 360 }, TURN);
  }

  protected override detached(): void {
    super.detached();
    // An endless tween has to be stopped by hand, or it would go on while the disc is off the
    // stage.
    Tween.removeTweens(this.disc);
    // The next tween must start at 0: from 90 it would cover only 270 degrees in the same time,
    // turn more slowly and jump at each loop.
    this.disc.rotation = 0;
  }
}

/** Frames for half a breath. */
const BREATH = 20;

/** Pulsing button to the other page. */
export class OrbBreath extends Group {
  constructor() {
    super();
    Object.assign(this, { width: 0, height: 0 });
  }

  protected override attached(): void {
    super.attached();
    // Shrinks to 0.95 and returns to 1, so a full breath takes 40 frames and each repeat starts at
    // the size where the last one ended.
    const halves = [0.95, 1].map((size) => [BREATH, scale(size), Ease.sineInOut] as const);
    chain(this, halves, true);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this);
  }
}

export interface ArtifactOrbFateItem extends ArtifactOrbFateItemSkin {}
/** An active bond. */
export class ArtifactOrbFateItem extends ItemRenderer<{ type: number; bond: OrbBondRow }> {
  protected override dataChanged(): void {
    const { type, bond } = this.data;
    this.iconImg.source = bondPicture(type);
    this.titleLab.text = bondTitle(type, bond);
    // This bond is already active, so its requirement stands on both sides, for example 3/3.
    this.valueLab.text = `${bond.count}/${bond.count}`;
  }
}

export interface ArtifactOrbInfoFateItem extends ArtifactOrbInfoFateItemSkin {}
/** A bond with its requirements. */
export class ArtifactOrbInfoFateItem extends ItemRenderer<BondLine> {
  protected override dataChanged(): void {
    const { title, count, desc, holds } = this.data;
    this.currentState = holds ? 'on' : 'off';
    this.titleLab.text = title;
    this.countLab.text = count;
    this.descLab.textFlow = parseMarkup(desc);
  }
}

export interface ArtifactOrbInfoAttrItem extends ArtifactOrbInfoAttrItemSkin {}
/** An attribute of an orb. A tap explains it. */
export class ArtifactOrbInfoAttrItem extends ItemRenderer<OrbLine> {
  /**
   * The line whose effect has already been played.
   */
  private shone: OrbLine | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.explain, this);
  }

  protected override dataChanged(): void {
    const { title, value, state, isNew = false } = this.data;
    this.currentState = state;
    this.titleLab.text = title;
    this.valueLab.text = value;
    this.newImg.visible = isNew;
    // Showing the same line object again does not replay the effect. The comparison is by
    // identity, so a newly built line with equal content plays it once more.
    if (!isNew || this.shone === this.data) return;
    this.shone = this.data;
    void playOnce(this.newSp);
  }

  private explain(): void {
    const { id } = this.data;
    // A line without an id has no attribute to describe, so the general text about sleeping
    // attributes is shown.
    const descText = id ? text(GameModules.Config.AttrConfig?.[id]?.desc ?? 0) : explainSleep();
    CommonDescPop.show({ descText, bindNode: this });
  }
}

export interface ArtifactOrbInfoPanel extends ArtifactOrbInfoPanelSkin {}
/** An orb with all its effects in a slot of a certain level. */
export class ArtifactOrbInfoPanel extends Component {
  /**
   * Type of the orb on show. The tap handler is registered once and reads this at the time of the
   * tap, so it opens the window for the current orb.
   */
  private quarter = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.bondGroup.addClickEvent(() => openWindow('ArtifactOrbFateTipPanel', this.quarter));
  }

  show(head: string, orb: Orb, level: number): void {
    this.headLab.text = head;
    // An empty heading also gives up its space in the layout.
    Util.setIncludeInLayoutVisible(this.headLab, !!head);
    this.orbItem.data = { orb, level };
    this.nameLab.text = nameOf(orb);
    QualityUtil.setLabelQualityStyle(this.nameLab, orbQuality(GameModules.Config, orb.id));
    this.strengthLab.text = strengthText(orb, level);
    this.attrList.updateData(linesOf(orb));
    // Set before the bond parts below, which all read it. An orb without a table row falls back to
    // type 0.
    this.quarter = orbRow(GameModules.Config, orb.id)?.preType ?? 0;
    // Shows the bond of the type, depending on the number of its placed orbs.
    const kin = orbs().getSlotPreTypeMap()[this.quarter];
    this.bondImg.source = bondPicture(this.quarter);
    // A type without an entry in the map counts as 0 placed orbs.
    this.bondLab.text = say('{0}　已有{1}颗', orbs().getpreTypeNameByType(this.quarter), kin?.allCount ?? 0);
    this.fateAttrList.updateData(bondLines(this.quarter, kin));
  }
}
