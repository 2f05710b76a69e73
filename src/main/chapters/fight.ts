/*
 * Handles a story fight in two steps. The reply's progress is stored at once, and the returned
 * function runs with the result: it reports a win, then passes the record to RaidInfoModel.end,
 * whose callback offers the panel again.
 */
import type { Course } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { TTReport } from '../../launcher/host/TTReport';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';

const DAYS_REPORTED = 2;

function reportChapter(id: number): void {
  // Nothing is reported once this check holds for DAYS_REPORTED.
  if (GameUtil.checkIsOverCreateRoleTime(DAYS_REPORTED)) return;
  TTReport.getInstance().report('complete_section', {
    section_type: '0',
    main_section_no: id,
    section_id: id,
    section_sum: id,
    section_name: GameModules.Config.LevelConfig?.[id]?.name,
  });
}

/** Fights for a stage of the story. The next stage is offered afterwards. */
export const chapterFight: Course = ({ reply, record }) => {
  const { RaidInfoModel, UnlockSystem } = GameModules;
  RaidInfoModel.setChapter(reply.id);
  return (win) => {
    if (win) reportChapter(reply.id ?? 0);
    RaidInfoModel.end(FightType.Chapter, win, record, () => {
      if (UnlockSystem.isSystemUnlockTip(System.Chapters)) openWindow('LevelChallengePanel');
    });
  };
};
