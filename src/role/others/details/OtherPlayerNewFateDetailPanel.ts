import { GameConst } from '../../../core/constants/GameConst';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { tables } from '../../../ui/neighbours';
import { SkillDetailType } from '../../../ui/skills';
import type { Attributes } from '../../../ui/values/attributes';
import { attrLines, type Detail, DetailPanel } from './DetailPanel';

const PAGE = GameConst.OTHER_FATE_SKILL_PAGE_COUNT;

/** The talents of another player, six at a time. */
export class OtherPlayerNewFateDetailPanel extends DetailPanel<
  [skills: number[], values: Attributes, kungfuId: number]
> {
  private page = 0;

  protected override initUI(): void {
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
  }

  protected override OnOpen(...record: typeof this.record): void {
    this.page = 0;
    super.OnOpen(...record);
    Util.setIncludeInLayoutVisible(this.pageGroup, this.lastPage > 0);
  }

  private get lastPage(): number {
    return Math.floor(Math.max(0, this.record[0].length - 1) / PAGE);
  }

  private turn(by: number): void {
    const page = this.page + by;
    if (page < 0 || page > this.lastPage) return;
    this.page = page;
    this.show();
  }

  protected override describe(skills: number[], values: Attributes, kungfuId: number): Detail {
    const known = skills.slice(this.page * PAGE, (this.page + 1) * PAGE).filter((id) => tables().FateSkillConfig?.[id]);
    return {
      title: say('天赋'),
      skills: {
        entries: Array.from({ length: PAGE }, (_, i) => {
          const id = known[i];
          const quality = tables().FateSkillConfig?.[id]?.quality;
          return { id, skillType: SkillDetailType.Talent, type: kungfuId || undefined, quality, blockClick: !id };
        }),
      },
      attrs: attrLines(values),
    };
  }
}
