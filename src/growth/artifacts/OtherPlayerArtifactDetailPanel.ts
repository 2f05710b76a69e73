/*
 * Turns artifacts into the detail data that the base panel displays: both artifacts of another
 * player, a single artifact, or one shared in the chat with notes added. The artifacts arrive as
 * opening arguments, and each panel's describe() builds the data from them, with the skill and
 * attribute part shared through told(). Only the panel for another player keeps state of its own,
 * the type currently shown, and it describes itself again when that changes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { Component, Tween } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { attrLines, type Detail, DetailPanel, type DetailSlotItem, type SlotData } from '../../ui/details';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import type { Attributes } from '../../ui/values/attributes';
import { countTo } from './cells';
import { allLines, elementPicture, elementWordsOf, forgedWords, levelOf, lookOf, nameOf, pictureOf } from './describe';
import { forgerOf } from './forgers';
import { forgesLeft, isForgeOpen } from './growing';
import { type Artifact, ArtifactType, shownQuality, TYPES } from './rules';

const FORGED_BY = 30035041; // 由{0}锻造
const FORGES = 30035024; // 还可锻造{0}次
const EMPTY = 30035032; // 未佩戴
const STARS = 30035039; // {0}星
const LONG_NAME = 7;
/**
 * Only the ratio is used: 0.6 / 0.7 is about 0.86, the scale of the unselected slot relative to
 * the selected one.
 */
const [SMALL, LARGE] = [0.6, 0.7];
const SWITCH = 200;
const tables = () => GameModules.Config;

/**
 * Attribute names of up to 7 characters keep their size; from 8 on the line is reduced to 0.8.
 */
const orbLine = (line: AttrItemData): AttrItemData => ({
  ...line,
  adjustSizeScale: Util.parseAttrName(line.id).length > LONG_NAME ? 0.8 : 1,
});

/** Skill description and attributes. */
function told(artifact: Artifact): Pick<Detail, 'skill' | 'attrs'> {
  const skills = [forgedWords(artifact), elementWordsOf(artifact)].filter((words) => !!words);
  // The first skill fills the headline and any further one is appended to its description as a new
  // line with a bold name. An artifact with only an element skill thus shows that one as the
  // headline.
  const [first, ...others] = skills;
  const more = others.map(({ name, desc, off }) => `<br><b>${name}</b>${off ? say('（未相合）') : ''}：${desc}`);
  // Absent parts are dropped before joining, so a skill without stars that fits reads as its name
  // and the fit word, two spaces apart.
  const name = first && [first.name, first.stars && text(STARS, first.stars), first.fits && say('契合')];
  // Without any skill the skill entry is undefined, and the description is not touched. Locked
  // attribute lines are left out.
  return {
    skill: name && { name: name.filter(Boolean).join('  '), desc: first.desc + more.join('') },
    attrs: allLines(artifact)
      .filter(({ lock }) => !lock)
      .map(({ id, val }) => ({ id, val, isLight: true, size: 20 })),
  };
}

/** Artifacts and orb attributes of another player. */
export class OtherPlayerArtifactDetailPanel extends DetailPanel<
  [artifacts: Record<number, Artifact | undefined>, orb?: { attrMap?: Attributes }]
> {
  private shown = ArtifactType.Main;

  protected override OnOpen(...record: typeof this.record): void {
    // Reset before the base class opens, so a reused panel starts with the main artifact and not
    // with the type last tapped.
    this.shown = ArtifactType.Main;
    super.OnOpen(...record);
  }

  protected override describe(
    artifacts: Record<number, Artifact | undefined>,
    orb?: { attrMap?: Attributes },
  ): Detail | undefined {
    const artifact = artifacts[this.shown];
    if (!artifact) return undefined;
    // Orb attributes accompany the main artifact only; for the second one the list is empty and
    // the extra section is omitted.
    const orbs = this.shown === ArtifactType.Main ? attrLines(orb?.attrMap).map(orbLine) : [];
    return {
      title: say('法宝'),
      slots: { entries: TYPES.map((type) => this.slot(type, artifacts[type])) },
      ...told(artifact),
      more: orbs.length ? { title: say('宝珠'), attrs: orbs } : undefined,
    };
  }

  /**
   * An empty slot has no picture, quality or level and carries the text for nothing worn as its
   * name.
   */
  private slot(type: ArtifactType, artifact: Artifact | undefined): SlotData {
    const isShown = type === this.shown;
    return {
      id: artifact?.id,
      quality: artifact && shownQuality(tables(), artifact),
      level: artifact && levelOf(artifact),
      mark: artifact && lookOf(artifact).element,
      name: artifact ? undefined : text(EMPTY),
      scale: isShown ? 1 : SMALL / LARGE,
      alpha: isShown ? 1 : 0.5,
      tap: () => this.switchTo(type),
    };
  }

  private switchTo(type: ArtifactType): void {
    // Also ignores taps on a slot without an artifact, for which describe() would have nothing to
    // return.
    if (type === this.shown || !this.record[0][type]) return;
    // Set before show(), so that the new description is made for the tapped type.
    this.shown = type;
    this.show();
    this.scroller.stopAnimation();
    this.scroller.viewport!.scrollV = 0;
    this.slotList.children.forEach((cell, i) => {
      const { iconGroup } = cell as DetailSlotItem;
      // Relies on the types being numbered from 1 in slot order. Tapping type 2 shrinks the cell
      // at index 0 from 1 to 0.86 and enlarges the one at index 1.
      const [from, to] = i + 1 === type ? [SMALL / LARGE, 1] : [1, SMALL / LARGE];
      // Puts the icon back to its look before the switch, so the tween has a distance to cover and
      // ends in the values that slot() gives.
      Object.assign(iconGroup, { scaleX: from, scaleY: from, alpha: i + 1 === type ? 0.5 : 1 });
      Tween.get(iconGroup, { override: true }).to({ scaleX: to, scaleY: to, alpha: i + 1 === type ? 1 : 0.5 }, SWITCH);
    });
  }
}

/** Details of an artifact of any player. */
export class ArtifactDetailPanel extends DetailPanel<[artifact: Artifact]> {
  protected override describe(artifact: Artifact): Detail | undefined {
    // The picture decides whether there is anything to show: without one, no detail is returned.
    const picture = pictureOf(artifact);
    return picture
      ? {
          title: say('法宝'),
          picture,
          name: nameOf(artifact),
          quality: shownQuality(tables(), artifact),
          mark: elementPicture(artifact.element),
          note: levelOf(artifact),
          ...told(artifact),
        }
      : undefined;
  }
}

/**
 * Merges with the class below to give the skin parts their types.
 */
export interface ArtifactNotes extends ArtifactNotesSkin {}
/** Who has forged an artifact, how often it can still be forged, and when it can be sold. */
export class ArtifactNotes extends Component {
  /**
   * The artifact is stored right after super() and before the skin name is set, so
   * childrenCreated() can rely on it.
   */
  constructor(private readonly artifact: Artifact) {
    super();
    this.skinName = 'ArtifactNotesSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { forgeName, skillLv, skillGroup, count, auctionLimit } = this.artifact;
    const show = Util.setIncludeInLayoutVisible;
    const maker = forgerOf(forgeName);
    const isForged = !!maker && skillLv > 0;
    show(this.makerLab, isForged);
    this.makerLab.text = isForged ? text(FORGED_BY, maker) : '';
    // Needs a skill group, a positive count and an open forging period, all at the moment of
    // creation. The label is filled even when hidden.
    const canForge = !!skillGroup && count > 0 && isForgeOpen(tables(), this.artifact, GameServer.serverTimeMilli);
    show(this.forgesLab, canForge);
    this.forgesLab.text = text(FORGES, forgesLeft(tables(), this.artifact));
    const isKept = auctionLimit > GameServer.serverTimeMilli;
    show(this.keptGroup, isKept);
    // The callback hides the group once the limit is reached while the notes are still on screen.
    countTo(this.keptLab, isKept ? auctionLimit : 0, () => show(this.keptGroup, false));
  }
}

/** Artifact shared in the chat. */
export class ChatArtifactDetailPanel extends ArtifactDetailPanel {
  /**
   * Each description gets its own notes component, and a missing detail is passed on without
   * creating one.
   */
  protected override describe(artifact: Artifact): Detail | undefined {
    const detail = super.describe(artifact);
    return detail && { ...detail, part: new ArtifactNotes(artifact) };
  }
}
