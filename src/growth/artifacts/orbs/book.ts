/*
 * Shows the collection of orbs, where reached stars are registered for attributes. Whether
 * something can be claimed depends on one comparison, the star of the orb against its atlas value,
 * which is the highest registered star or negative if there is none. The same book description
 * feeds the page and its red dot. Tapping an entry opens the details with the bonus of each star,
 * and claiming sends a request through the orb model.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { type Book, bookWaits, HandBook } from '../../../ui/books';
import { attrLines, type Detail, DetailPanel } from '../../../ui/details';
import { addAttributes } from '../../../ui/values/attributes';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import { bondLines, nameOf, orbs, pictureOf, positionPicture } from './describe';
import { allOf, type Orb, type OrbStarRow, type OrbTables, orbQuality, orbRow, starRows } from './rules';

const tables = (): OrbTables => GameModules.Config;

/** Whether a star of the orb is not registered in the collection yet. */
const isDue = (id: number): boolean => {
  // An orb that is not owned gives -1 > -1, so nothing is due. A new orb with star 0 and atlas -1
  // is due, and after registering it is due again only at star 1.
  const { star = -1, atlas = -1 } = orbs().orbOf(id) ?? {};
  return star > atlas;
};

export interface ArtifactOrbIllusItem extends ArtifactOrbIllusItemSkin {}
/** An orb in the hand-book; gray until it was entered. */
export class ArtifactOrbIllusItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: id } = this;
    const orb = orbs().orbOf(id);
    // Orbs that are not owned get default data, so the tile is filled the same way for both.
    const { atlas, ...shown } = orb ?? orbs().getEmpatyOrbDataById(id);
    this.tile.show({
      id,
      name: nameOf({ id }),
      element: positionPicture({ ...shown, atlas }),
      stars: Math.max(0, atlas),
      gray: atlas < 0,
    });
    this.dueGroup.visible = isDue(id);
    // The first registration activates the entry; later ones raise it.
    this.dueLab.text = atlas < 0 ? say('激活') : say('提升');
  }
}

/** Collection of all orbs by type. Each registered star gives attributes. */
const orbBook = (): Book<number> => ({
  entries: allOf(tables()).map(({ id }) => id),
  group: (id) => orbRow(tables(), id)?.preType ?? 0,
  title: (type) => orbs().getpreTypeNameByType(type),
  cell: 'ArtifactOrbIllusItem',
  columns: 5,
  height: 164,
  reward: (id) => (isDue(id) ? { id, count: 1 } : undefined),
  claim: (id) => orbs().sendArtifactAtlas(id),
  open: (id) => void openWindow(ArtifactOrbIllusInfoPanel, orbs().orbOf(id) ?? orbs().getEmpatyOrbDataById(id)),
});

export class ArtifactOrbIllusPanel extends HandBook {
  static override NAME = () => say('宝珠图鉴');
  /**
   * OrbModel sends this after the full data and after each change push, the two places where star
   * and atlas are updated.
   */
  protected override events = [MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE];
  protected override book = orbBook;

  /**
   * Needs no open page, and uses the same isDue rule as the entries.
   */
  static checkShowRedPoint = (): boolean => bookWaits(orbBook());
}

export interface ArtifactOrbIllusInfoAttrItem extends ArtifactOrbIllusInfoAttrItemSkin {}
/** Attribute bonus of a star in the collection; highlighted if registered. */
export class ArtifactOrbIllusInfoAttrItem extends ItemRenderer<{ row: OrbStarRow; isActive: boolean }> {
  protected override dataChanged(): void {
    const { row, isActive } = this.data;
    // Only the first attribute of the row is shown. An empty set falls back to id 0 with value 0.
    const [[id, value] = ['0', 0]] = Object.entries(row.fetterAttrs);
    this.currentState = isActive ? 'on' : 'off';
    this.starNumLab.text = say('{0}星', row.star);
    this.valueLab.text = `${Util.parseAttrName(Number(id))} +${GameUtil.formatAttrValue(id, value)}`;
  }
}

export interface OrbBookStars extends OrbBookStarsSkin {}
/** Attribute bonuses of an orb's stars in the collection. */
export class OrbBookStars extends Component {
  constructor({ id, atlas }: Orb) {
    super();
    this.skinName = 'OrbBookStarsSkin';
    // With atlas 2 the rows for stars 0 to 2 are on and star 3 is off. With atlas -1 even star 0
    // is off.
    this.starList.updateData(starRows(tables(), id).map((row) => ({ row, isActive: row.star <= atlas })));
  }
}

/** Details of an orb: attributes, bonds and collection bonuses. */
export class ArtifactOrbIllusInfoPanel extends DetailPanel<[orb: Orb]> {
  protected override describe(orb?: Orb): Detail | undefined {
    const row = orb && orbRow(tables(), orb.id);
    if (!row) return undefined;
    const quarter = orbs().getpreTypeNameByType(row.preType);
    // A copy, because addAttributes adds into the object it gets and would otherwise change the
    // config table.
    const attributes = { ...row.attrs };
    // spAttrs holds positions in specialAttrs, not attribute ids.
    for (const place of orb.spAttrs) addAttributes(attributes, row.specialAttrs[place]);
    // Five special attributes with two awake leave three for the note; at zero the note shows only
    // the type.
    const asleep = row.specialAttrs.length - orb.spAttrs.length;
    const bonds = bondLines(row.preType, orbs().getSlotPreTypeMap()[row.preType]);
    return {
      title: say('宝珠'),
      picture: pictureOf(orb),
      name: nameOf(orb),
      quality: orbQuality(tables(), orb.id),
      mark: positionPicture(orb),
      note: asleep ? say('{0}·还有{1}条属性可觉醒', quarter, asleep) : quarter,
      skill: {
        name: say('星缘'),
        desc: bonds.map(({ title, count, desc }) => `<b>${title}</b>　${count}<br>${desc}`).join('<br>'),
      },
      attrs: attrLines(attributes),
      part: new OrbBookStars(orb),
    };
  }
}
