import { Ease, type EaseFunction, Group, Label, Tween } from '../../engine';
import type { Fighter } from '../fight/Fighter';
import { HitKind } from '../record/types';

interface Step {
  frames: number;
  y?: number;
  scale?: number;
  alpha?: number;
  ease?: EaseFunction;
}

const FRAME = 1000 / 30;
const APART = 34;

/** How a number moves: heights from where it begins, sizes as a share of its own. */
const MOVES = {
  hit: [
    { frames: 10, y: -55, scale: 1.08, alpha: 1, ease: Ease.cubicOut },
    { frames: 8, y: -80, scale: 0.9 },
    { frames: 6, y: -90, scale: 0.66, alpha: 0 },
  ],
  critical: [
    { frames: 2, y: -53, scale: 2.1 },
    { frames: 1, y: -66, scale: 0.75 },
    { frames: 4, scale: 1.02 },
    { frames: 8, y: -90, scale: 1 },
    { frames: 10, y: -120, alpha: 0 },
  ],
  gain: [
    { frames: 4, y: -36, scale: 0.93 },
    { frames: 7, y: -47, scale: 1 },
    { frames: 10, y: -60, alpha: 0 },
  ],
  word: [
    { frames: 2, scale: 1.85 },
    { frames: 3, scale: 0.95 },
    { frames: 10, y: -19, scale: 1 },
    { frames: 5, y: -45, alpha: 0 },
  ],
} satisfies Record<string, Step[]>;

interface Look {
  size: number;
  textColor: number;
  strokeColor?: number;
}
const LOOKS = {
  hit: { size: 34, textColor: 0xffffff, strokeColor: 0x5a1d14 },
  critical: { size: 48, textColor: 0xffd05a, strokeColor: 0x8a2a12 },
  gain: { size: 34, textColor: 0x9df07a, strokeColor: 0x1f4f23 },
  harm: { size: 30, textColor: 0xffa26b, strokeColor: 0x5a1d14 },
  word: { size: 36, textColor: 0xfff1c4, strokeColor: 0x7a4a14 },
} satisfies Record<string, Look>;

/** The numbers and words of a fight. Those of one fighter never cover each other. */
export class BloodView extends Group {
  override touchEnabled = false;
  override touchChildren = false;
  private readonly shown = new Map<Fighter, Label[]>();

  constructor(private readonly speed: () => number) {
    super();
  }

  showHit(fighter: Fighter, value: number, kind: HitKind): void {
    if (!value) return;
    const critical = kind === HitKind.Critical;
    this.show(
      fighter,
      `${critical ? '暴击 ' : ''}${value}`,
      critical ? 'critical' : 'hit',
      critical ? 'critical' : 'hit',
    );
  }

  /** Health that something takes or gives over time. */
  showChange(fighter: Fighter, value: number, word = ''): void {
    if (value)
      this.show(
        fighter,
        `${word}${value > 0 ? '+' : ''}${value}`,
        value > 0 ? 'gain' : 'harm',
        value > 0 ? 'gain' : 'hit',
      );
  }

  showWord(fighter: Fighter, word: string): void {
    this.show(fighter, word, 'word', 'word');
  }

  showSkill(fighter: Fighter, name: string): void {
    this.show(fighter, `【${name}】`, 'word', 'word', -70);
  }

  private show(fighter: Fighter, text: string, look: keyof typeof LOOKS, move: keyof typeof MOVES, above = 0): void {
    const others = this.shown.get(fighter) ?? [];
    const label = new Label(text);
    Object.assign(label, { bold: true, stroke: 3, wordWrap: false, ...LOOKS[look] });
    label.validateNow();
    label.anchorOffsetX = label.width / 2;
    label.anchorOffsetY = label.height / 2;
    label.x = fighter.x;
    const newest = others.at(-1);
    const start = fighter.point().y - 36 + above;
    label.y = newest && newest.y > start - APART ? newest.y + APART : start;
    this.shown.set(fighter, [...others, label]);
    this.addChild(label);
    const { y } = label;
    label.scaleX = label.scaleY = 0.4;
    const tween = Tween.get(label);
    for (const step of MOVES[move] as Step[]) {
      const values: Record<string, number> = {};
      if (step.y !== undefined) values.y = y + step.y;
      if (step.scale !== undefined) values.scaleX = values.scaleY = step.scale;
      if (step.alpha !== undefined) values.alpha = step.alpha;
      tween.to(values, (step.frames * FRAME) / this.speed(), step.ease);
    }
    tween.call(() => {
      label.removeFromParent();
      const left = (this.shown.get(fighter) ?? []).filter((other) => other !== label);
      if (left.length) this.shown.set(fighter, left);
      else this.shown.delete(fighter);
    });
  }

  Clear(): void {
    for (const label of this.children) Tween.removeTweens(label);
    this.removeChildren();
    this.shown.clear();
  }
}
