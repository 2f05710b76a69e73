/*
 * Answers the questions of a hub entrance for the rebirth simulation: playable levels, a life in
 * progress, rewards taken, and the figure of a chapter. The answers are read from `RebornSimModel`
 * at each call, with defaults while there is no model. The only state kept here is the figure that
 * stands in each place.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Group } from '../../engine';
import type { Stack } from '../../ui/rows';
import { RoleShowSpine } from '../../ui/spine';

/** This entrance only displays the state of the rebirth simulation, which starts and continues its lives itself. */
const model = () => GameModules.RebornSimModel;

/** A silhouette: the chapter's character is not known yet. */
const BLACK = 0x000001;

export const levels = () => ({
  _canPlayLevelIds: model()?.getCanPlayLevelIds() ?? [1],
  _allLevels: model()?.getAllLevelIds() ?? [1],
});

export function isLiving(): boolean {
  const manager = model()?.RebornSimManager;
  return !!(manager?.getRoundData() || manager?.getInitData());
}

/**
 * Daily rewards are counted per chapter up to `dailyRewardCount`, or 1 without a config. The clear
 * reward is a high-water mark: with `rewardChapter` 3, chapters 1 to 3 are taken and 4 is not.
 */
export function taken(chapter: number): { daily: boolean; clear: boolean } {
  const { dailyChapterReward = {}, rewardChapter = 0 } = model()?.rebornInfo ?? {};
  const most = GameModules.Config.RebornSimBaseConfig?.dailyRewardCount ?? 1;
  return { daily: (dailyChapterReward[chapter] ?? 0) >= most, clear: rewardChapter >= chapter };
}

export function start(chapter: number, [cost]: Stack[]): void {
  // A life in progress is continued before the cost is looked at, so it needs no items. Otherwise
  // only the first cost is checked, and nothing is deducted here.
  if (isLiving()) model().openEntrance();
  else if (!cost || GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) model()?.startNewGame(chapter);
}

interface Place {
  figureGr: Group;
}
const figures = new WeakMap<Place, RoleShowSpine>();

export function showFigure(place: Place, chapter: number): void {
  // The old figure goes first, so a place never holds two, and a chapter without data leaves it
  // empty.
  hideFigure(place);
  const data = model()?.getRoleShowSpineData(chapter, GameModules.RoleModel.getSelfSex());
  if (!data) return;
  const figure = new RoleShowSpine();
  figure.tint = BLACK;
  figure.setLoadCallBack(() => figure.setAnimtion(0, 'm_stand_2', true));
  figure.setData(data);
  place.figureGr.addChild(figure);
  figures.set(place, figure);
}

export function hideFigure(place: Place): void {
  const figure = figures.get(place);
  figure?.Dispose();
  figure?.removeFromParent();
  figures.delete(place);
}
