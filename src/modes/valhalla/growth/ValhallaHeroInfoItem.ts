import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Component, TouchEvent } from '../../../engine';
import { showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { elementIcon, levelText } from '../heroes/cells';
import { jobIcon, jobOf } from '../heroes/jobs';
import { type Hero, NOBODY, rowOf } from '../heroes/rules';

const [RAISED, PLAIN] = [0x83fc2a, 0xffffff];

export interface ValhallaHeroInfoItem extends ValhallaHeroInfoItemSkin {}
/** A hero in his hall: who he is and how far he has come. It takes whatever room it is given. */
export class ValhallaHeroInfoItem extends Component {
  private uid = NOBODY;
  private standing = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lockBtn.addEventListener(TouchEvent.TAP, () => {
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

  /** A card of the player, which he can lock here. */
  showCard(hero: Hero): void {
    this.SetData(hero.id, hero.level, hero.star);
    this.updateLock(hero.uid);
  }

  /** A kind of hero: on his card his element counts, in the fights for towers what he does best. */
  SetData(id: number, level: number, star: number, isCard = true): void {
    const row = rowOf(GameModules.Config, id);
    if (!row) return;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    this.elementImg.source = isCard ? elementIcon(id) : jobIcon(jobOf(GameModules.Config, id));
    this.standImg.source = `hero_stand_${row.quality}`;
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    // Whoever stands there already goes on with what he does.
    if (this.standing !== row.appearId) showStanding(this.figure, row.appearId);
    this.standing = row.appearId;
    this.setLevel(level);
    this.starRow.star = Math.max(0, star);
    this.updateLock(NOBODY);
  }

  /** A fraction marks a level that others have raised. */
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
