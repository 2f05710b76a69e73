/*
 * Shows talents page by page, with the attributes below them. Opening hands the full list to
 * `Pages`, whose callback stores the current page in `shown` and then draws it through the
 * inherited `show`. `describe` therefore reads `shown` and ignores its first argument.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { attrLines, type Detail, DetailPanel } from '../../../ui/details';
import { Pages } from '../../../ui/lists';
import { SkillDetailType } from '../../../ui/skills';
import type { Attributes } from '../../../ui/values/attributes';

const PAGE = GameConst.OTHER_FATE_SKILL_PAGE_COUNT;

/** The talents of another player, in rows of six. */
export class OtherPlayerNewFateDetailPanel extends DetailPanel<
  [skills: number[], values: Attributes, kungfuId: number]
> {
  private pages!: Pages<number>;
  private shown: readonly number[] = [];

  protected override initUI(): void {
    this.pages = new Pages({
      left: this.leftBtn,
      right: this.rightBtn,
      size: PAGE,
      // `shown` must be set before `super.show()`, or the previous page would be drawn. Calling
      // `this.show()` here would open the pages again instead of drawing.
      show: (skills) => {
        this.shown = skills;
        super.show();
      },
    });
  }

  protected override show(): void {
    this.pages.open(this.record[0]);
    Util.setIncludeInLayoutVisible(this.pageGroup, this.pages.count > 1);
  }

  protected override describe(_skills: number[], values: Attributes, kungfuId: number): Detail {
    // Unknown ids are dropped within the page, so later pages do not move up to fill the gap.
    const known = this.shown.filter((id) => GameModules.Config.FateSkillConfig?.[id]);
    return {
      title: say('天赋'),
      skills: {
        entries: Array.from({ length: PAGE }, (_, i) => {
          // Past the end of `known` the id is undefined, which pads the page with cells that
          // ignore taps.
          const id = known[i];
          const quality = GameModules.Config.FateSkillConfig?.[id]?.quality;
          return { id, skillType: SkillDetailType.Talent, type: kungfuId || undefined, quality, blockClick: !id };
        }),
      },
      attrs: attrLines(values),
    };
  }
}
