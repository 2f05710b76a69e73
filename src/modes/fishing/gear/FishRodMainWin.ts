/*
 * Puts the rod page and the raft page into one window of the fishing system, with the raft page
 * also tied to a system of its own.
 */
import { System } from '../../../core/ids';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { FishRaftPanel } from './FishRaftPanel';
import { FishRodPanel } from './FishRodPanel';

/** Rods and rafts. */
export class FishRodMainWin extends SystemWindow {
  static override SYSTEM = System.Fishing;

  protected override pages(): SystemPage[] {
    return [
      { page: FishRodPanel, type: 1, red: 'fishRod' },
      { page: FishRaftPanel, type: 2, system: System.Raft, red: 'fishRaft' },
    ];
  }
}
