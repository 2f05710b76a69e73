/*
 * Plays through the equipment grid in a simulated game and checks what becomes of its last piece.
 * Both tests start from comeToLastPiece and then accept the replacement. The first watches the
 * grid frame by frame until it leaves the stage, the second looks at what the grid holds
 * afterwards. They share one playing session, so state left by the first is still there for the
 * second.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { makePiece } from '../../../sandbox/equip/pieces';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { storage } from '../../engine';
import { centreOf, tap, tapAt } from '../../ui/testStage';
import { type EquipMatrixItem, EquipMatrixView } from './EquipMatrix';
import { EquipReplaceView } from './EquipReplaceView';

const EQUIP = 6;
const [ROBE, BELT] = [3, 4];
let playing: Playing;
const grid = () => GameModules.ViewManager.getView(EquipMatrixView)!;
const question = () => GameModules.ViewManager.getView(EquipReplaceView)!;
/**
 * Counts only visible items, since the list can keep hidden children.
 */
const shown = ({ list }: EquipMatrixView) => (list.children as EquipMatrixItem[]).filter(({ visible }) => visible);

beforeAll(async () => {
  playing = await startPlaying({ level: 40, isSettled: true });
});

/** Opens the grid with two better pieces and puts on the first one. Returns with the question about the last one. */
async function comeToLastPiece(): Promise<void> {
  await playing.gm('dress 20 2');
  await playing.pass(1);
  playing.me.equip.open = [ROBE, BELT].map((type) => makePiece(() => 0.5, 9000 + type, 40, 3, type));
  // The model gets a clone, so a change to its pieces does not reach those of the simulated
  // player.
  GameModules.EquipModel.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  GameModules.BoxLayerModel.changeState(EQUIP);
  await playing.pass(1);
  tap(shown(grid())[0]);
  await playing.pass(1);
  tap(question().replaceBtn);
  await playing.pass(1);
  tap(shown(grid())[0]);
  await playing.pass(1);
}

test('the closing grid keeps its last piece, but ignores taps on it', async () => {
  await comeToLastPiece();
  const view = grid();
  // Measured before the answer, so that later taps hit the same spot whatever the grid does
  // meanwhile.
  const place = centreOf(shown(view)[0]);
  const deals = vi.spyOn(GameModules.BoxLayerModel, 'dealSingleEquip');
  // Collects the distinct numbers of pieces seen; a result of [1] means that the count was one in
  // each frame.
  const seen = new Set<number>();
  tap(question().replaceBtn);
  while (view.stage) {
    seen.add(shown(view).length);
    if (!question()) tapAt(playing.stage, place);
    await playing.pass(1 / 60, 60);
  }
  expect([[...seen], deals.mock.calls.length]).toEqual([[1], 0]);
});

test('a replaced piece that is not sold takes the place of the last one in the grid', async () => {
  await comeToLastPiece();
  storage.setItem(EquipReplaceView.AUTO_SALE_KEY, 'false');
  // The belt worn before the swap, which has to be read before the tap replaces it.
  const { uid } = GameModules.EquipModel.getMapEquipInfo(BELT)!;
  tap(question().replaceBtn);
  await playing.pass(1);
  expect(shown(grid()).map(({ data }) => data.equip.uid)).toEqual([uid]);
});
