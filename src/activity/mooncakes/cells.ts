/*
 * Draws the repeated parts of the mooncake windows: products in the sky, style cards, ingredients,
 * formulas, log rows and bowls. Data mostly flows downwards: a log row looks up the style of its
 * attempt, then hands a `StyleLook` to its card and the amounts to its formula part, which turns
 * them into `HintEntry` objects. A bowl also reports back, through `guess` and the `changed`
 * callback. The sky product plays its animations in halves that fit together, so the end position
 * of one list of movements is the start of the next.
 */
import { chain, type Movement } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { looks } from './looks';
import type { Attempt } from './messages';
import { type Formula, Made, Sign, type StyleRow } from './rules';

/**
 * The `cfg.shape` that gets plate 3 and, if the style has no additional costs, the effect `a_2`.
 */
export const LARGE = 4;
const COUNT = 30034216; // {0}个
const RANGE = 30034162; // 共放{0}至{1}份
const [WHITE, DIM, MISSING] = [0xffffff, 0x8d8d98, 0xff8a7a];

/** A style, as the player sees it. */
export interface StyleLook {
  skin: number;
  cfg: StyleRow;
  isUnlock: boolean;
  /** Number displayed. */
  count?: number;
}

/**
 * Additional costs alone make a style special, not its quality or shape.
 */
const isSpecial = ({ exConsume }: StyleRow): boolean => exConsume.length > 0;
const iconOf = ({ skin, cfg, isUnlock }: StyleLook): string =>
  `${ActivityMooncakeMakeData.getIconRes(skin, cfg.shape, isSpecial(cfg), isUnlock)}_png`;
/**
 * Shape is checked before costs here, so a large style with additional costs still gets plate 3;
 * `playUnlock` checks the costs first.
 */
export const plateOf = (cfg: StyleRow): string =>
  `qxby_bm_ybdi0${cfg.shape === LARGE ? 3 : isSpecial(cfg) ? 2 : 1}_png`;

/** Vertical position of the figure, and conversion of a jump height. */
const FOOT = 144;
/**
 * `y` grows downwards, so height is subtracted: `up(65)` is 79, which is 65 pixels above the
 * resting position.
 */
const up = (pixels: number): number => FOOT - pixels;
const size = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });

/**
 * Ends at the normal scale, so a repetition starts without a jump.
 */
const breathing: Movement[] = [
  [35, size(1.02, 1.02), Ease.sineInOut],
  [35, size(1, 1), Ease.sineInOut],
];
/** A common piece ducks, leaps out of the shade and lands. */
const ducks: Movement[] = [
  [5, size(0.9, 0.8), Ease.cubicOut],
  [2, { ...size(0.8, 1.1), y: up(65) }],
];
/**
 * Takes over in the air where `ducks` stops, 65 pixels up. It rises to 75, lands, bounces by 3
 * pixels and ends at `FOOT` with scale 1, where `breathing` can start.
 */
const lands: Movement[] = [
  [3, size(1.1, 1.2)],
  [5, { ...size(1.25, 1.25), y: up(75) }],
  [3, { ...size(1.1, 0.9), y: FOOT }],
  [3, { ...size(1, 1), y: up(3) }],
  [3, { y: FOOT }],
];
/** The box of a rare style shakes before it opens. */
const SWINGS = [3, 3, 3, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2];
/**
 * The 13 swings alternate between 10 and -10 degrees and end at 10, so the next step has to turn
 * the box upright again. The last step leaves it 70 pixels up.
 */
const rattles: Movement[] = [
  ...SWINGS.map((frames, i): Movement => [frames, { rotation: i % 2 ? -10 : 10 }]),
  [1, { ...size(0.8, 0.8), rotation: 0 }],
  [2, { ...size(1, 1), y: up(70) }, Ease.cubicOut],
];
/**
 * Continues from the end of `rattles`, at 70 pixels. It has to finish at `FOOT` with scale 1,
 * because `breathing` changes only the scale and would not correct the height.
 */
const floatsDown: Movement[] = [
  [4, { ...size(1.3, 1.3), y: up(80) }, Ease.cubicOut],
  [6, { ...size(1, 1), y: up(90) }, Ease.sineInOut],
  [3, { ...size(0.95, 1.05), y: FOOT }],
  [3, size(1.1, 0.9)],
  [3, size(1, 1.05)],
  [3, size(1, 1)],
];

/**
 * Merges with the class of the same name, which gives it the typed parts of the skin, such as
 * `iconImg`, without declaring them as fields.
 */
export interface MooncakeMakeMainItem extends MooncakeMakeMainItemSkin {}
/** A product of the day. It is dark until its formula is known. */
export class MooncakeMakeMainItem extends Component {
  /**
   * What was shown last; undefined until the first `show`.
   */
  private look: StyleLook | undefined;

  /**
   * Without this, the tweens would go on moving a picture that is no longer displayed.
   */
  protected override detached(): void {
    super.detached();
    if (this.look) Tween.removeTweens(this.iconImg);
  }

  /**
   * Draws the product. With `isIdleAni` false it redraws even an unchanged look and leaves the
   * figure at rest.
   */
  show(look: StyleLook, isIdleAni = true): void {
    // Fields are compared instead of the objects, since a caller may build a new look for each
    // update. `cfg` has to be the same row object, not just an equal one.
    const isSame = this.look?.cfg === look.cfg && this.look.isUnlock === look.isUnlock && this.look.skin === look.skin;
    // Updates do not interrupt the animation of a discovered style.
    if (isSame && isIdleAni) return;
    this.look = look;
    const { cfg, isUnlock } = look;
    this.iconImg.source = iconOf(look);
    this.iconImg.tint = isUnlock ? WHITE : DIM;
    this.lightImg.visible = isUnlock;
    this.plateImg.source = plateOf(cfg);
    this.nameLab.text = text(cfg.name);
    // A new look may arrive in the middle of a jump or a shake, so the figure is first put back
    // upright, on its feet and at full size.
    Object.assign(this.iconImg, { ...size(1, 1), y: FOOT, rotation: 0 });
    if (isUnlock && isIdleAni) this.breathe();
    else Tween.removeTweens(this.iconImg);
  }

  private breathe(): void {
    chain(this.iconImg, breathing, true);
  }

  /** Plays the animation of a discovered style. */
  playUnlock(): void {
    // Requires an earlier `show`. Storing the unlocked look before the animation starts makes
    // `show` regard the next update of this style as unchanged, so it returns early and the
    // animation goes on.
    const look = { ...this.look!, isUnlock: true };
    this.look = look;
    const special = isSpecial(look.cfg);
    GameModules.SoundManager?.PlayEffect(special ? 'effect_specialMooncake_active' : 'effect_normalMooncake_active');
    void playOnce(this.effectSp, special ? 'a_3' : look.cfg.shape === LARGE ? 'a_2' : 'a_1');
    chain(this.iconImg, special ? rattles : ducks).call(() => {
      // The picture changes between the two halves, while the figure is in the air; until then the
      // dark one is visible.
      this.iconImg.source = iconOf(look);
      this.iconImg.tint = WHITE;
      this.lightImg.visible = true;
      // `breathe` is passed unbound, so `this` has to be given as well.
      chain(this.iconImg, special ? floatsDown : lands).call(this.breathe, this);
    });
  }
}

export interface MooncakeMakingSelectItem extends MooncakeMakingSelectItemSkin {}
/** A style on a card. */
export class MooncakeMakingSelectItem extends ItemRenderer<StyleLook> {
  protected override dataChanged(): void {
    const { cfg, isUnlock, count = 0 } = this.data;
    this.qualityImg.source = `quality_${cfg.quality}_png`;
    this.iconImg.source = iconOf(this.data);
    this.iconImg.tint = isUnlock ? WHITE : DIM;
    this.lockImg.visible = !isUnlock;
    // A single piece gets no number: 1 gives an empty label, 2 gives "×2".
    this.countLab.text = count > 1 ? `×${count}` : '';
    this.nameLab.text = text(cfg.name);
  }
}

/** A filling in a hint or in the log. */
export interface HintEntry {
  /**
   * Key of `looks`; a number without an entry there makes drawing fail.
   */
  skin: number;
  id: number;
  /**
   * The sign between the previous filling and this one. `Sign.None` hides it.
   */
  symbolType: Sign;
  /** 0: unknown. */
  count: number;
  /** The player's number of the item, if it is shown. */
  owned?: number;
}

export interface MooncakeMakingMaterialItem extends MooncakeMakingMaterialItemSkin {}
export class MooncakeMakingMaterialItem extends ItemRenderer<HintEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads `data` at the time of the click, so a cell that has been given another filling opens
    // the right item.
    this.addClickEvent(() => openWindow('ItemTipsView', { id: this.data.id, count: 0 }));
  }

  protected override dataChanged(): void {
    const { skin, id, symbolType, count, owned } = this.data;
    Util.setIncludeInLayoutVisible(this.signImg, symbolType > Sign.None);
    this.signImg.source = symbolType === Sign.Equal ? 'qxby_bm_denyu_png' : 'qxby_bm_dayu_png';
    this.iconImg.source = `${looks[skin].materialPrefix}${id}_png`;
    // With `owned` 3 and `count` 5 the label is "3/5"; without `owned` it is "×5", and a count of
    // 0 becomes a question mark.
    this.countLab.text = owned !== undefined ? `${owned}/${count}` : count > 0 ? `×${count}` : '？';
    // Without `owned` the count is compared with itself, so the warning colour appears only when a
    // stock is shown and is too small.
    this.countLab.textColor = (owned ?? count) < count ? MISSING : WHITE;
    this.nameLab.text = nameOfItem(id);
  }
}

/**
 * Uses text number 0 if the item or the whole table is absent.
 */
export const nameOfItem = (id: number): string => text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);

export interface MooncakeMakeFormulaItem extends MooncakeMakeFormulaItemSkin {}
/** Known part of a formula: comparison signs or amounts. */
export class MooncakeMakeFormulaItem extends Component {
  /**
   * Passes a count of 0 for each filling, which the cells show as a question mark. The additional
   * cost keeps its real number. Only the first one is displayed.
   */
  showHint(skin: number, { symbols, exConsume, range }: StyleRow): void {
    this.fill(
      symbols.map(({ id, sy }) => ({ skin, id, symbolType: sy, count: 0 })),
      exConsume[0] && { skin, ...exConsume[0], symbolType: Sign.None },
    );
    Util.setIncludeInLayoutVisible(this.rangeLab, true);
    // A range of 4 to 4 is written as one number, a range of 3 to 5 with both limits.
    this.rangeLab.text = range[0] === range[1] ? text(COUNT, range[0]) : text(RANGE, ...range);
  }

  /**
   * Multiplies the amounts per piece: two parts of a filling for 10 pieces are shown as "×20".
   */
  showAmounts(skin: number, { exConsume }: StyleRow, formula: Formula, count = 1): void {
    const entry = (id: number, each: number): HintEntry => ({ skin, id, symbolType: Sign.None, count: each * count });
    this.fill(
      Object.entries(formula).map(([id, each]) => entry(Number(id), each)),
      exConsume[0] && entry(exConsume[0].id, exConsume[0].count),
    );
    Util.setIncludeInLayoutVisible(this.rangeLab, false);
  }

  /** Shows how many of the additional item the player has, next to the number he needs. */
  showStock(): void {
    // Call this after `showHint` or `showAmounts`, since both replace the entry with one without
    // `owned`. The number is read once, so a changed stock needs another call.
    const { data } = this.exItem;
    if (data && this.exItem.visible) this.exItem.data = { ...data, owned: GameModules.ItemModel.GetItemCount(data.id) };
  }

  /**
   * A hidden `exItem` keeps its old data, which is why `showStock` also checks its visibility.
   */
  private fill(entries: HintEntry[], extra: HintEntry | undefined): void {
    this.list.updateData(entries);
    for (const part of [this.lineImg, this.exItem]) Util.setIncludeInLayoutVisible(part, !!extra);
    if (extra) this.exItem.data = extra;
  }
}

const stamps: Readonly<Record<number, string | undefined>> = {
  [Made.Well]: 'bar_jade_png',
  [Made.Nearly]: 'bar_gold_png',
  [Made.Badly]: 'bar_red_png',
};
const [ON_GOLD, LIGHT] = [0x2f2a24, 0xffffff];
/**
 * Relies on the order of `Made`: 0, 1 and 2 select a text, and any other number gives the general
 * failure text.
 */
export const resultOf = (made: number): string =>
  [say('制作成功'), say('只差一点'), say('配方不对')][made] ?? say('制作失败');

export interface MooncakeMakeLogItem extends MooncakeMakeLogItemSkin {}
/** An attempt with its ingredients and result. */
export class MooncakeMakeLogItem extends ItemRenderer<Attempt> {
  protected override dataChanged(): void {
    const activity = ActivityMooncakeMakeData.getActivityData();
    const { style, count, result, consumes } = this.data;
    const cfg = activity?.getRewardConfigById(style);
    if (!activity || !cfg) return;
    const { skin } = activity.getConfig();
    this.styleItem.data = { skin, cfg, isUnlock: activity.checkStyleIsUnlock(style), count };
    // `consumes` is null when the formula was already known, so the amounts of the style's row
    // were used.
    this.formulaItem.showAmounts(skin, cfg, consumes ?? cfg.consume, count);
    this.stampImg.source = stamps[result] ?? 'bar_red_png';
    this.stampLab.text = resultOf(result);
    this.stampLab.textColor = result === Made.Nearly ? ON_GOLD : LIGHT;
  }
}

/** Amount of a filling per piece. `need` is missing while the player has to guess. */
export interface Bowl {
  skin: number;
  id: number;
  need?: number;
}

const [ENOUGH, SHORT] = [0x2a2f3a, 0xb9402e];
const HOLD = 150;

export interface MooncakeMakingItem extends MooncakeMakingItemSkin {}
/** A bowl of filling on the table. */
export class MooncakeMakingItem extends ItemRenderer<Bowl> {
  /** Called when the player changes his guess. */
  changed: () => void = () => {};
  private count = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lessBtn.addLongTouchEvent(() => this.move(-1), HOLD);
    this.moreBtn.addLongTouchEvent(() => this.move(1), HOLD);
    this.iconImg.addClickEvent(() => openWindow('ItemTipsView', { id: this.data.id, count: 0 }));
  }

  get guess(): number {
    return this.count;
  }

  /**
   * Sets the number without checking limits or calling `changed`, unlike a tap on the buttons.
   * `data` must already be set, because `write` reads it.
   */
  set guess(value: number) {
    this.count = value;
    this.write();
  }

  private get owned(): number {
    return GameModules.ItemModel.GetItemCount(this.data.id);
  }

  private move(by: number): void {
    const next = this.count + by;
    // The limit is at least 1, so a player without this filling can still include it in a guess;
    // with 0 owned, 1 is accepted and shown in the `SHORT` colour. A step outside the limits does
    // not call `changed`.
    if (next < 0 || next > Math.max(1, this.owned)) return;
    this.guess = next;
    this.changed();
  }

  protected override dataChanged(): void {
    const { skin, id, need } = this.data;
    this.currentState = need === undefined ? 'guess' : 'known';
    this.iconImg.source = `${looks[skin].materialPrefix}${id}_png`;
    this.nameLab.text = nameOfItem(id);
    // Limit the guess to the remaining fillings.
    this.count = Math.min(this.count, Math.max(1, this.owned));
    this.write();
  }

  private write(): void {
    const { owned, count } = this;
    const { need = 0 } = this.data;
    this.ownLab.text = say('有{0}', owned);
    this.guessLab.text = String(count);
    this.guessLab.textColor = count <= owned ? ENOUGH : SHORT;
    this.needLab.text = `×${need}`;
    this.needLab.textColor = need <= owned ? ENOUGH : SHORT;
  }
}
