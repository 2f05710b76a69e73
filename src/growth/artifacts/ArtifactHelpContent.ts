/*
 * Fills a help window with the rule text about forging and a table of refunds. returned() builds
 * the table's lines from the forging costs, and each ArtifactHelpContentItem draws one of them.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Image, Label } from '../../engine';
import type { Stack } from '../../ui/rows';
import { PRECIOUS } from './growing';
import { starsOf } from './rules';

const ABOUT_FORGING = 9;
const STARS = 30033964; // {0}星器魂

/**
 * Either refund may be absent, in which case its column shows a dash.
 */
interface Returned {
  title: string;
  fit?: Stack;
  unfit?: Stack;
}

/** Refund of forging costs when an artifact is dismantled: without forging, and by stars. */
function returned(): Returned[] {
  const { ArtifactForgeConfig: rows = {} } = GameModules.Config;
  const [least, most] = starsOf(GameModules.Config, PRECIOUS);
  // Only star levels that artifacts of the precious quality can have are listed, both ends
  // included: a range of 2 to 4 gives three lines. Of each refund, the first stack is shown.
  const byStars = Object.values(rows).flatMap((row) =>
    row && row.level >= least && row.level <= most
      ? [{ title: text(STARS, row.level), fit: row.fitReturns[0], unfit: row.unfitReturns[0] }]
      : [],
  );
  // The line for unforged artifacts takes its refund from row 1. It has no value for a fitting
  // skill, as there is no skill yet.
  return [{ title: say('未锻造'), unfit: rows[1]?.unfitReturns[0] }, ...byStars];
}

export interface ArtifactHelpContentItem extends ArtifactHelpContentItemSkin {}
export class ArtifactHelpContentItem extends ItemRenderer<Returned> {
  protected override dataChanged(): void {
    const { title, fit, unfit } = this.data;
    // Both branches set picture and label, so nothing of an earlier line remains when the item
    // receives new data.
    const show = (image: Image, label: Label, stack: Stack | undefined): void => {
      image.source = stack ? ResDataPath.GetImgByID(stack.id) : '';
      label.text = stack ? `×${stack.count}` : '—';
    };
    this.titleLab.text = title;
    show(this.fitImg, this.fitLab, fit);
    show(this.unfitImg, this.unfitLab, unfit);
  }
}

export interface ArtifactHelpContent extends ArtifactHelpContentSkin {}
/** Help about forging and the refund. */
export class ArtifactHelpContent extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    const help = GameModules.Config.RuleConfig?.[ABOUT_FORGING];
    this.commonWin.Title = text(help?.name ?? 0);
    this.contentLab.textFlow = TextFlowUtils.generateTextFlow(text(help?.text ?? 0));
    this.list.updateData(returned());
  }
}
