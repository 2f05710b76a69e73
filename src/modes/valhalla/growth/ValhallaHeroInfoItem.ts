import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Component } from '../../../engine';
import { showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { elementIcon, levelText } from '../heroes/cells';
import { jobIcon, jobOf } from '../heroes/jobs';
import { type Hero, NOBODY, rowOf } from '../heroes/rules';

const [RAISED, PLAIN] = [0x83fc2a, 0xffffff];

export interface ValhallaHeroInfoItem extends ValhallaHeroInfoItemSkin {}
/** Large display of a hero with level and stars. Adapts to its size. */
export class ValhallaHeroInfoItem extends Component {
  private uid = NOBODY;
  private standing = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lockBtn.addClickEvent(() => {
      const hero = GameModules.ValhallaModel.GetValhallaData(this.uid);
      if (hero) GameModules.ValhallaModel.sendHeroLock(hero.uid, !hero.lock);
    });
  }

  get figureScale(): number {
    return this.figure.scaleX;
  }

  set figureScale(scale: number) {
    this.figure.scaleX = this.figure.scaleY = scale;
  }

  /** Shows a card of the player, with a lock button. */
  showCard(hero: Hero): void {
    this.SetData(hero.id, hero.level, hero.star);
    this.updateLock(hero.uid);
  }

  /** Shows a hero kind: with its element on cards, with its occupation in tower defence fights. */
  SetData(id: number, level: number, star: number, isCard = true): void {
    const row = rowOf(GameModules.Config, id);
    if (!row) return;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    this.elementImg.source = isCard ? elementIcon(id) : jobIcon(jobOf(GameModules.Config, id));
    this.standImg.source = `hero_stand_${row.quality}`;
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    // Do not restart the animation of an unchanged figure.
    if (this.standing !== row.appearId) showStanding(this.figure, row.appearId);
    this.standing = row.appearId;
    this.setLevel(level);
    this.starRow.star = Math.max(0, star);
    this.updateLock(NOBODY);
  }

  /** A fractional level means that it was raised by other heroes. */
  setLevel(level: number): void {
    const whole = Math.max(0, Math.floor(level));
    this.levelLab.text = levelText(whole);
    this.levelLab.textColor = level > whole ? RAISED : PLAIN;
  }

  updateLock(uid: number): void {
    this.uid = uid;
    const hero = GameModules.ValhallaModel.GetValhallaData(uid);
    this.lockBtn.visible = !!hero;
    this.lockBtn.icon = hero?.lock ? 'common_btn_suo_close' : 'common_btn_suo_open';
  }
}
