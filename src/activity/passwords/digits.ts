/*
 * Displays a password as a row of single digits, for the windows of this event. `showPassword`
 * splits the number and gives each digit to a cell.
 */
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { List } from '../../engine';
import { digitsOf } from './rules';

interface Digit {
  num: number | undefined;
}

export interface SecretTreasurePasswordCell extends SecretTreasurePasswordCellSkin {}
/** A digit of a password. */
export class SecretTreasurePasswordCell extends ItemRenderer<Digit> {
  protected override dataChanged(): void {
    // Both `undefined` and 0 leave the cell blank, which is unambiguous because passwords contain
    // no 0.
    this.numLab.text = this.data.num ? String(this.data.num) : '';
  }
}
/** Variants for task rows, the winner list, the announcement and the input. */
export class SecretTreasurePasswordCell0 extends SecretTreasurePasswordCell {}
export class SecretTreasurePasswordCell1 extends SecretTreasurePasswordCell {}
export class SecretTreasurePasswordCell2 extends SecretTreasurePasswordCell {}
export class SecretTreasurePasswordCell3 extends SecretTreasurePasswordCell {}

/**
 * 52113 fills five cells with 5, 2, 1, 1 and 3.
 */
export const showPassword = (list: List, password: number): void =>
  list.updateData(digitsOf(password).map((num): Digit => ({ num })));
