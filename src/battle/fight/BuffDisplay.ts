/*
 * Keeps the buff visuals of one fighter in two maps keyed by buff group: one icon per group, and
 * any number of lasting effects. Adding or removing an icon recentres the row, and removing a
 * group drops both its icon and its effects.
 */
import { Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';
import { BecastPos } from '../idle/attackRows';
import type { Fighter } from './Fighter';
import { MiniBuffItem } from './MiniBuffItem';

const ICON = 36;

/** Visible buffs of a fighter: lasting effects, and small icons above the health bar. */
export class BuffDisplay {
  readonly icons = new Group();
  private readonly items = new Map<number, MiniBuffItem>();
  private readonly lasting = new Map<number, Group[]>();

  constructor(private readonly fighter: Fighter) {}

  addIcon(group: number, picture: string, count: number, moves = false): void {
    const item = new MiniBuffItem();
    item.setData(picture, count);
    if (moves) item.playAnim();
    this.items.get(group)?.removeFromParent();
    // Setting an existing key keeps its place in the map, so a replaced icon stays where it was in
    // the row, while a new group goes to the end.
    this.items.set(group, item);
    this.icons.addChild(item);
    this.arrange();
  }

  setCount(group: number, count: number): void {
    this.items.get(group)?.setCount(count);
  }

  /** Adds an effect that is visible as long as its buff. */
  addLasting(group: number, file: string, place = BecastPos.Center, isBelow = false): void {
    const effect = SpineHelper.createAsyncSpine(file);
    if (!effect) return;
    const holder = new Group();
    this.fighter.hang(effect, place);
    holder.addChild(effect);
    effect.setAnimation(0, 'a_1', true);
    // Index 0 puts the effect behind everything else in the fighter, the child count in front.
    this.fighter.addChildAt(holder, isBelow ? 0 : this.fighter.numChildren);
    // Appending keeps earlier effects of the group reachable, so that remove can take them all
    // off.
    this.lasting.set(group, [...(this.lasting.get(group) ?? []), holder]);
  }

  remove(group: number): void {
    this.items.get(group)?.removeFromParent();
    this.items.delete(group);
    for (const effect of this.lasting.get(group) ?? []) effect.removeFromParent();
    this.lasting.delete(group);
    this.arrange();
  }

  clear(): void {
    // The keys are copied first because remove deletes from both maps; a group found in both is
    // removed twice, the second time without effect.
    for (const group of [...this.items.keys(), ...this.lasting.keys()]) this.remove(group);
  }

  private arrange(): void {
    const items = [...this.items.values()];
    // Centres the row on x = 0: three icons stand at -36, 0 and 36, two at -18 and 18.
    for (const [i, item] of items.entries()) item.x = (i - (items.length - 1) / 2) * ICON;
  }
}
