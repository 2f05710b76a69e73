/*
 * Gives the event its entry icon and red dots. The icon and both red keys use the same check, so
 * they agree.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityGrassTasteData } from './ActivityGrassTasteData';
import { HERBS } from './rules';

/**
 * Without event data there is no red dot.
 */
const isRed = (): boolean => !!ActivityGrassTasteData.getActivityData()?.hasRed();

export const GrassTasteIconRule = activity({
  type: HERBS,
  window: 'GrassTasteMainView',
  red: isRed,
  draw: (rule) => rule.setIcon('entry_herbs_png'),
});

/** An event for alchemists. Related events have links to it. */
export const herbs = feature({ red: { GrassTaste: isRed, ActivityNewAlchemyGrassTaste: isRed } });
