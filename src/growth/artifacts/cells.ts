/*
 * Draws artifacts and their details: list tiles, attribute and skill rows, the large picture and
 * the bubble that explains star bonuses. The list cells get their data from a list and redraw in
 * `dataChanged`, while the large display is updated through `show`. Texts, pictures and colours
 * come from `describe`, and the question of what is active from `rules`, so the cells decide
 * little themselves. Changes such as locking go to the model as requests and become visible only
 * when new data is shown.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type DisplayObject, Ease, parseMarkup, Tween } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { CountDownLabel } from '../../ui/progress';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type ArtifactAttrLine, levelOf, lookOf, nameOf, pictureOf, wordsOfGroup } from './describe';
import { type Artifact, attributesByStars, fitGroupOf, Source, shownQuality, skillFits } from './rules';

const ELEMENT_EXPLAINED = 30035085; // 五行与器灵相合时，这条属性才会生效
const SKILL_EXPLAINED = 30035086; // 领悟契合的器魂“{0}”后生效
const STARS = 30035039; // {0}星
const [WORKS, WAITS] = ['#93d9b0', '#b8b2a4'];

/** Shows the remaining time, or hides the label if there is none. `ended` is called at the end. */
export function countTo(label: CountDownLabel, end: number, ended: () => void): void {
  // An `end` of 0 means there is no countdown. The label is then hidden, loses its callback and is
  // stopped, so a reused label cannot report the end of an earlier countdown.
  Util.setIncludeInLayoutVisible(label, end > 0);
  label.SetCallbackFunc(end > 0 ? ended : null);
  if (end > 0) label.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  else label.Stop();
}

/** An artifact in a list, with the marks for its cell. */
export type ArtifactTileData = Artifact & Pick<TileLook, 'worn' | 'used' | 'selected' | 'isNew' | 'red'>;

export class ArtifactItemIcon extends GrowthTile<ArtifactTileData | null> {
  protected override look = (data: ArtifactTileData | null): TileLook => {
    // A cell without data gets an empty look, which replaces what it showed before.
    if (!data) return {};
    const { worn, used, selected, isNew, red } = data;
    const look = lookOf(data);
    // The mark for a matching skill gives way when the artifact is worn or used.
    return { ...look, badge: worn || used ? undefined : look.badge, worn, used, selected, isNew, red };
  };

  protected override dataChanged(): void {
    this.show(this.look(this.data));
  }
}

/** Explains the attribute bonus of each star of the matching skill. */
export function explainStars(artifact: Artifact, node: DisplayObject): void {
  const works = skillFits(GameModules.Config, artifact);
  const lines = Object.entries(attributesByStars(GameModules.Config, artifact)).map(([stars, attributes]) => {
    // At most one line is highlighted: the one for the current number of stars, and only if the
    // skill matches. With three stars of another skill, all lines stay grey.
    const color = works && Number(stars) === artifact.skillLv ? WORKS : WAITS;
    const gains = GameUtil.getAttrDesc(attributes).replaceAll('\n', '  ');
    return `<font color=${color}>${text(STARS, stars)}  ${gains}</font>`;
  });
  const { name } = wordsOfGroup(fitGroupOf(GameModules.Config, artifact));
  CommonDescPop.show({ titleText: text(SKILL_EXPLAINED, name), descText: lines.join('<br>'), bindNode: node });
}

export interface ArtifactAttrItem extends ArtifactAttrItemSkin {}
/** An attribute of an artifact. Inactive ones are grey, with an icon that explains the reason. */
export class ArtifactAttrItem extends ItemRenderer<ArtifactAttrLine> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.infoBtn.addClickEvent(this.explain, this);
  }

  protected override dataChanged(): void {
    // A line without a type counts as an extra attribute, which needs no explanation and so has no
    // info button.
    const { id, val, lock, isMain, attrType = Source.Extra } = this.data;
    // Inactive takes precedence over main.
    this.currentState = lock ? 'lock' : isMain ? 'main' : 'normal';
    this.nameLab.text = Util.parseAttrName(id);
    this.valueLab.text = `+${GameUtil.formatAttrValue(id, val)}`;
    this.infoBtn.visible = attrType !== Source.Extra;
  }

  private explain(): void {
    const { attrType, uid } = this.data;
    // Lines about the element may come without a uid, so they are handled first and need no
    // artifact. For the others nothing opens if the artifact is no longer found.
    const artifact = GameModules.ArtifactModel.getArtifactDataByUId(uid);
    if (attrType === Source.Element) CommonDescPop.show({ descText: text(ELEMENT_EXPLAINED), bindNode: this.infoBtn });
    else if (artifact) explainStars(artifact, this.infoBtn);
  }
}

/** The description of an artifact's skill. */
export interface SkillWords {
  icon: string;
  name: string;
  desc: string;
  /** Current and maximum number of stars. */
  stars?: number;
  most?: number;
  /** Matches the artifact. */
  fits?: boolean;
  /** Inactive. */
  off?: boolean;
}

export interface ArtifactSkillInfo extends ArtifactSkillInfoSkin {}
/** A forged skill or the skill of an element. */
export class ArtifactSkillInfo extends ItemRenderer<SkillWords> {
  protected override dataChanged(): void {
    const { icon, name, desc, stars = 0, most, fits, off } = this.data;
    this.currentState = off ? 'off' : 'normal';
    this.icon.source = icon;
    this.nameLab.text = name;
    this.descLab.textFlow = parseMarkup(desc);
    // Without a known maximum the row has just as many places as stars. With no stars it is
    // hidden, as for the skill of an element.
    this.starRow.places = most ?? stars;
    this.starRow.star = stars;
    Util.setIncludeInLayoutVisible(this.starRow, stars > 0);
    Util.setIncludeInLayoutVisible(this.fitGroup, !!fits);
  }
}

export interface ArtifactSkillItem extends ArtifactSkillItemSkin {}
/** The name of a skill that can be obtained by forging. */
export class ArtifactSkillItem extends ItemRenderer<{ id: number; fits?: boolean }> {
  protected override dataChanged(): void {
    const { icon, name } = wordsOfGroup(this.data.id);
    this.icon.source = icon;
    this.nameLab.text = name;
    this.fitGroup.visible = !!this.data.fits;
  }
}

/** Height in px and half period in ms of the floating animation. */
const [FAR, SWINGS] = [10, 1333];
const [OPEN, CLOSED] = ['common_btn_suo_open', 'common_btn_suo_close'];

/** Effects of quenched artifacts by element, from metal to earth. */
const ELEMENT_LIGHTS = [
  'sp_ui_shenhuashenbing_buff_jin',
  'sp_ui_shenhuashenbing_buff_mu',
  'sp_ui_shenhuashenbing_buff_shui',
  'sp_ui_shenhuashenbing_buff_huo',
  'sp_ui_shenhuashenbing_buff_tu',
];

export interface ArtifactShowComp extends ArtifactShowCompSkin {}
/** Large display of an artifact. */
export class ArtifactShowComp extends Component {
  private artifact: Artifact | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lockBtn.addClickEvent(this.lock, this);
  }

  protected override attached(): void {
    super.attached();
    this.hover();
  }

  /** Only quenched artifacts float. */
  private hover(): void {
    // Starts from the centre each time, so that an animation stopped halfway leaves no offset and
    // two never run at once.
    Tween.removeTweens(this.picture);
    this.picture.verticalCenter = 0;
    if (!this.stage || !this.artifact?.quenchLv) return;
    // Up 10 px, down 20 px and back to the centre, in about 667, 1333 and 667 ms. The sine curves
    // meet at equal speed, about 0.024 px per ms at the centre, so neither the joints nor the
    // restart of the loop show a jerk.
    Tween.get(this.picture, { loop: true })
      .to({ verticalCenter: -FAR }, SWINGS / 2, Ease.sineOut)
      .to({ verticalCenter: FAR }, SWINGS, Ease.sineInOut)
      .to({ verticalCenter: 0 }, SWINGS / 2, Ease.sineIn);
  }

  /**
   * The loop has no end of its own, so it is removed here; `attached` starts it again.
   */
  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.picture);
  }

  show(artifact: Artifact): void {
    // Compared before the field is overwritten. Showing the same artifact again, after an upgrade
    // for instance, must not restart the animation, or the picture would jump to the centre.
    const isOther = this.artifact?.uid !== artifact.uid || this.artifact.quenchLv !== artifact.quenchLv;
    this.artifact = artifact;
    if (isOther) this.hover();
    const quality = shownQuality(GameModules.Config, artifact);
    this.picture.source = pictureOf(artifact);
    this.nameLab.text = `${levelOf(artifact)} ${nameOf(artifact)}`;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    const { element } = lookOf(artifact);
    this.elementImg.source = element ?? '';
    Util.setIncludeInLayoutVisible(this.elementImg, !!element);
    // Elements count from 1 and the list from 0. Element 0 gives index −1, which finds nothing and
    // clears the effect.
    this.elementSp.res = ELEMENT_LIGHTS[artifact.element - 1] ?? '';
    this.lockBtn.icon = artifact.lock ? CLOSED : OPEN;
    this.wornGroup.visible = GameModules.ArtifactModel.checkArtifactIsEquipped(artifact.uid);
  }

  private lock(): void {
    const { artifact } = this;
    // Requests the opposite of the state last shown.
    if (artifact) GameModules.ArtifactModel.sendArtifactLock(artifact.uid, artifact.lock ? 0 : 1);
  }
}
