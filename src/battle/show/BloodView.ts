import { ObjectPool } from '../../core/pool/ObjectPool';
import { type DisplayObject, frame, Group, Tween } from '../../engine';
import type { Fighter } from '../fight/Fighter';
import { HitKind } from '../record/types';
import { type FloatName, float } from './floats';
import { buffNumber, type NumberName, splinterNumber, textOf } from './numberKinds';
import type { ElementDamage } from './WuXingDamageContentItem';

/** Rows of texts around a fighter, by position. */
type Row = 'loss' | 'critical' | 'gain' | 'element' | 'word' | 'mark';

interface Shown {
  item: DisplayObject;
  fighter: Fighter;
  row: Row;
  lines: number;
}

interface Place {
  x: number;
  y: number;
}

/** Offset in px of numbers from the centre of the body, vertically and horizontally. */
const OVER_BODY = 36;
const ASIDE = 28;
const LINE = 30;
const CRITICAL_LINE = 60;
const WORD_LINE = 64;
/** Distance in px from his own place at which a fighter has reached his opponent. */
const AWAY = 100;
/** Width in px of skill names, and least width of critical hits and other numbers. */
const NAME_WIDTH = 320;
const CRITICAL_WIDTH = 340;
const NUMBER_WIDTH = 200;
/** Factor for the width of numbers, because they grow and the camera zooms while they appear. */
const GROWTH = 1.13;
/** Distance of skill names above the health bar. */
const NAME_ABOVE = 150;
/** Scale of split-off damage. */
const SPLINTER = 1.4;

/** Numbers and words of a fight. Those of the same fighter never overlap. */
export class BloodView extends Group {
  override touchEnabled = false;
  override touchChildren = false;
  private readonly marks = new Group();
  private readonly words = new Group();
  private readonly numbers = new Group();
  private shown: Shown[] = [];

  /** `inView` returns the nearest position at which an object of this width is completely visible. */
  constructor(private readonly inView: (x: number, width: number) => number) {
    super();
    for (const layer of [this.marks, this.words, this.numbers]) this.addChild(layer);
    frame.start(this.follow, this);
  }

  // ---- texts by event

  ShowSkillChangeBlood(fighter: Fighter, kind: HitKind, value: number): void {
    if (!value) return;
    if (kind === HitKind.Critical) this.number(fighter, 'CRIT', value, 'critical', 'NormalCritBloodTween');
    else this.number(fighter, 'NORMAL', value, 'loss', 'NormalBloodTween');
  }

  /** Health change by a buff. The arguments determine the accompanying word. */
  ShowBuffHp(fighter: Fighter, value: number, args?: readonly number[]): void {
    const name = buffNumber(value, args);
    if (value > 0) this.number(fighter, name, value, 'gain', 'NormalAddBloodTween');
    else this.number(fighter, name, value, 'loss', 'NormalBloodTween');
  }

  /** Damage that splits off from a hit. */
  ShowLieBianHp(fighter: Fighter, attribute: number, value: number): void {
    this.number(fighter, splinterNumber(attribute), value, 'critical', 'NormalCritBloodTween', SPLINTER);
  }

  /** Shows the damage of a hit, with the additional damage of the elements. */
  ShowWuixingBlood(fighter: Fighter, kind: HitKind, value: number, parts: readonly ElementDamage[]): void {
    const isCrit = kind === HitKind.Critical;
    const item = ObjectPool.pop('WuXingDamageContentItem');
    item.setData(value, isCrit, parts);
    this.put(item, this.place(fighter, 'loss', GROWTH * item.totalLabel.width), this.numbers);
    this.keep({ item, fighter, row: 'element', lines: parts.length + 1 });
    float(item, isCrit ? 'NormalCritBloodTween' : 'NormalBloodTween', () => this.drop(item));
  }

  ShowShield(fighter: Fighter, value: number): void {
    this.number(fighter, 'SHIELD', value, 'loss', 'NormalBloodTween');
  }

  showReviveHp(fighter: Fighter, value: number): void {
    this.number(fighter, 'REVIVE', value, 'gain', 'TweenType1');
  }

  ShowEvade(fighter: Fighter): void {
    this.number(fighter, 'EVADE', undefined, 'critical', 'NormalCritBloodTween');
  }

  ShowEnergy(fighter: Fighter, value: number): void {
    this.number(fighter, 'ENERGY', value, 'gain', 'TweenType1');
  }

  ShowFury(fighter: Fighter, value: number): void {
    this.number(fighter, 'FURY', value, 'gain', 'TweenType1');
  }

  /** Shows a word as a picture, optionally with a number. It follows the fighter. */
  ShowImageTween(picture: string, fighter: Fighter, count = 0): void {
    const item = ObjectPool.pop('BattleImageNumItem');
    item.setData(picture, count);
    const move = fighter.isBattleBoss ? 'NormalBossImageTween' : 'NormalImageTween';
    this.show(item, fighter, 'word', this.words, move);
  }

  /** Shows a word below the health bar when a buff ends or resists. */
  ShowExpireImageTween(picture: string, fighter: Fighter): void {
    const item = ObjectPool.pop('BattleImageNumItem');
    item.setData(picture, 0);
    this.show(item, fighter, 'mark', this.marks, 'NormalImageTween');
  }

  ShowSkillImageTween(picture: string, fighter: Fighter): void {
    const item = ObjectPool.pop('BattleSkillImageName');
    item.setData(picture);
    this.put(item, { x: this.inView(fighter.x, NAME_WIDTH), y: fighter.barTop - NAME_ABOVE }, this.numbers);
    item.play(() => this.drop(item));
  }

  // ---- placement

  private number(
    fighter: Fighter,
    name: NumberName,
    value: number | undefined,
    row: Row,
    move: FloatName,
    scale = 1,
  ): void {
    const item = ObjectPool.popWithExtraKey('BloodItem', name, name);
    item.text = textOf(name, value);
    this.show(item, fighter, row, this.numbers, move, scale, GROWTH * scale * item.textWidth);
  }

  private show(
    item: DisplayObject,
    fighter: Fighter,
    row: Row,
    layer: Group,
    move: FloatName,
    scale = 1,
    width?: number,
  ): void {
    this.put(item, this.place(fighter, row, width), layer);
    item.scaleX = item.scaleY = scale;
    this.keep({ item, fighter, row, lines: 1 });
    float(item, move, () => this.drop(item));
  }

  private put(item: DisplayObject, { x, y }: Place, layer: Group): void {
    Object.assign(item, { x, y, scaleX: 1, scaleY: 1, alpha: 1, visible: true });
    layer.addChild(item);
  }

  private keep(shown: Shown): void {
    this.shown.push(shown);
  }

  private drop(item: DisplayObject): void {
    this.shown = this.shown.filter((shown) => shown.item !== item);
    item.removeFromParent();
    ObjectPool.push(item);
  }

  private newest(fighter: Fighter, row: Row): Shown | undefined {
    return this.shown.findLast((shown) => shown.fighter === fighter && shown.row === row);
  }

  /** Returns a free position for the next text of a row. */
  private place(fighter: Fighter, row: Row, width = 0): Place {
    const { x: body, y: middle } = fighter.getBecastGlobalPos();
    // Move away from the opponent, who is often very close.
    const aside = body + (fighter.m_Info.side === 1 ? -ASIDE : ASIDE);
    const x = this.inView(aside, Math.max(width, row === 'critical' ? CRITICAL_WIDTH : NUMBER_WIDTH));
    const newest = this.newest(fighter, row)?.item;
    const y = middle - OVER_BODY;
    switch (row) {
      case 'critical':
        return { x, y: newest && newest.y < y - 10 ? newest.y + CRITICAL_LINE : y };
      case 'gain':
        return { x, y: newest ? newest.y + CRITICAL_LINE : y };
      case 'word': {
        // Beside his opponent, leave space for the numbers that rise there.
        const isAway = Math.abs(fighter.x - fighter.home.x) > AWAY;
        return { x: fighter.x, y: newest ? newest.y + WORD_LINE : fighter.barTop - 22 - (isAway ? WORD_LINE : 0) };
      }
      case 'mark':
        return { x: fighter.x, y: newest ? newest.y + WORD_LINE : fighter.barTop + 40 };
      default: {
        const element = this.newest(fighter, 'element');
        if (element && !newest) return { x, y: element.item.y + LINE * element.lines };
        return { x, y: newest && newest.y >= y - LINE ? newest.y + LINE : y };
      }
    }
  }

  private follow(): void {
    for (const { item, fighter, row } of this.shown) if (row === 'word') item.x = fighter.x;
  }

  Clear(): void {
    frame.stop(this.follow, this);
    for (const layer of [this.marks, this.words, this.numbers])
      for (const item of [...layer.children]) {
        Tween.removeTweens(item);
        this.drop(item);
      }
    this.removeFromParent();
  }
}
