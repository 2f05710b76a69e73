/*
 * Shows the main outfit of a pass on two figures, a man and a woman, one lit in front and the
 * other shaded behind. `show` is the entry point: it removes the old figures, stores the suit,
 * picks who stands in front, builds both figures and lets `place` arrange them. The switch button
 * only changes `front` and arranges again. The other clicks read the stored suit, so they need an
 * earlier `show`.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { Component } from '../../engine';
import { RoleShowSpine } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import type { SuitOfPass } from './rules';

const ALSO = 30034038; // {0}的另一种颜色
const [MALE, FEMALE] = [0, 1];
/** Value of `showGender` for a single figure. */
const ONE = 1;
/** Theme with a male figure only. */
const STARS = 1;
const [WHITE, SHADE] = [0xffffff, 0x555560];
const [FRONT, BEHIND] = [1.25, 1];
/** Offsets of the two figures. The front one is slightly lower. */
const [ASIDE, LOWER] = [70, 15];

export interface HeadlineSuit extends HeadlineSuitSkin {}
/** The main suit of the pass, on a man and a woman. */
export class HeadlineSuit extends Component {
  private suit: SuitOfPass | undefined;
  private front = MALE;
  /**
   * Indexed by gender, which `place` relies on: the man is at 0, the woman at 1.
   */
  private figures: RoleShowSpine[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.genderBtn.addClickEvent(() => {
      // Swaps the two values: 1 - 0 gives 1, and 1 - 1 gives 0.
      this.front = 1 - this.front;
      this.place();
    });
    this.fashionBtn.addClickEvent(() => {
      const { dressId: suitId, colorId: dyeing } = this.suit!;
      openWindow('DisguiseMainView', registry.get('DisguiseSuitPanel'), { suitId, dyeing });
    });
    this.figureArea.addClickEvent(() => openWindow('FashionInfoView', this.suit!.dressId, this.front));
    this.battleBtn.addClickEvent(() => GameModules.RaidModel?.startFashionBattle(this.infoOf(this.front)));
  }

  protected override detached(): void {
    super.detached();
    this.undress();
  }

  /**
   * Forgetting the suit matters as much as removing the figures: otherwise `show` would take the
   * same suit as already displayed and leave the area empty.
   */
  private undress(): void {
    for (const figure of this.figures) {
      figure.Dispose();
      figure.removeFromParent();
    }
    this.figures = [];
    this.suit = undefined;
  }

  show(suit: SuitOfPass): void {
    // The window calls this at each draw. Without the early return, the figures would be rebuilt
    // and the player's choice of gender would be reset.
    if (suit.dressId === this.suit?.dressId && suit.colorId === this.suit.colorId) return;
    this.undress();
    this.suit = suit;
    const { kungfuId, subJob } = GameModules.RoleModel;
    // The gender depends on the player's class and job; without a matching row, the man stands in
    // front.
    const own = GameModules.Config.RoleGenderConfig?.[kungfuId]?.[subJob]?.gender ?? MALE;
    this.front = suit.theme === STARS ? MALE : own;
    this.writeName(suit);
    this.figures = [MALE, FEMALE].map((gender) => this.dress(gender));
    Util.setIncludeInLayoutVisible(this.genderBtn, !this.isAlone);
    this.place();
  }

  /**
   * Both figures exist even then, but `place` hides the one behind and the switch button
   * disappears.
   */
  private get isAlone(): boolean {
    const { showGender, theme } = this.suit ?? {};
    return showGender === ONE || theme === STARS;
  }

  private writeName({ dressId, colorId }: SuitOfPass): void {
    const { FashionColorConfig, FashionChangeColorConfig, FashionDressConfig } = GameModules.Config;
    // The name is looked up by colour in either table, then falls back to that of the dress.
    const colors = FashionColorConfig?.[dressId] ?? FashionChangeColorConfig?.[dressId];
    this.nameLab.text = text(colors?.[colorId]?.name ?? FashionDressConfig?.[dressId]?.name ?? 0);
    const dress = FashionDressConfig?.[dressId];
    // Read from the first table only, so an outfit found just in the other one gets no
    // description.
    const first = FashionColorConfig?.[dressId]?.[0]?.name;
    // Common outfits, and those that change their colour by themselves, have no other colours.
    const hasColors = dressId !== GameConst.COMMON_ROLE_SUIT && dress?.isSuit !== GameConst.ESuitType.changeColor;
    Util.setIncludeInLayoutVisible(this.descLab, !!first && hasColors);
    this.descLab.text = text(ALSO, text(first ?? 0));
  }

  /**
   * Used for the figures and for the battle, so the fight starts with the same look as the figure
   * in front.
   */
  private infoOf(gender: number) {
    const { FashionModel: looks, RoleModel } = GameModules;
    const { dressId, colorId } = this.suit!;
    const info = looks.CreateEmptyShowInfo(RoleModel.kungfuId, gender);
    info.fashionMap = looks.CreateSuitFashionData(dressId, colorId, RoleModel.kungfuId, gender);
    return info;
  }

  private dress(gender: number): RoleShowSpine {
    const figure = new RoleShowSpine();
    this.figureGroup.addChild(figure);
    // Set before the data, so that the animation starts even if loading ends at once.
    figure.setLoadCallBack(() => figure.setAnimtion(0, 'm_stand_1', true));
    figure.setData(GameModules.FashionModel.CreteShowDataByInfo(this.infoOf(gender)));
    return figure;
  }

  /** Places one figure in the light in front, the other one behind. */
  private place(): void {
    const { isAlone } = this;
    this.genderBtn.icon = this.front === MALE ? 'szth_btn_qh' : 'szth_btn_qh_nv';
    for (const [gender, figure] of this.figures.entries()) {
      const isFront = gender === this.front;
      const size = isFront ? FRONT : BEHIND;
      // The man stands on the right, the woman mirrored on the left. With her in front, she gets x
      // -70, y 15 and scales -1.25 and 1.25, while he gets x 70, y 0 and scale 1.
      const side = gender === MALE ? 1 : -1;
      figure.visible = isFront || !isAlone;
      Object.assign(figure, {
        x: isAlone ? 0 : side * ASIDE,
        y: isFront && !isAlone ? LOWER : 0,
        scaleX: side * size,
        scaleY: size,
        tint: isFront ? WHITE : SHADE,
      });
      // Moves the front figure to the last index, so that it is drawn over the other one.
      if (isFront) this.figureGroup.setChildIndex(figure, this.figures.length - 1);
    }
  }
}
