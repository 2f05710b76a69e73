import { playIn, type SkeletonAnimation } from '../../../ui/spine';

/** How a run has ended. `over` is for games without a goal. */
export type Outcome = 'won' | 'lost' | 'over';

const BANNERS: Record<Outcome, string> = {
  won: 'sp_ui_tiaozhanwancheng',
  lost: 'sp_ui_weitongguan',
  over: 'sp_ui_tiaozhanjieshu',
};

/** Shows the banner of a result. Only a victory has the shining background. */
export function showOutcome(outcome: Outcome, banner: SkeletonAnimation, shine: SkeletonAnimation): void {
  shine.visible = outcome === 'won';
  banner.res = BANNERS[outcome];
  for (const figure of [shine, banner]) playIn(figure);
}
