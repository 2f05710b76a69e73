/*
 * Lets the player choose artifacts that are neither equipped nor locked and dismantles them for
 * materials. The class itself only describes the choice to DecomposePanel: what is offered, how it
 * looks, what is refused and what comes back. Sending goes through askAndSend(), which chains up
 * to three questions, each handing over to the next, and ends with the request of ArtifactModel.
 * Typing a number comes last and is asked only for artifacts with much work in them.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { askCostOnceADay, askInTurn, UserWarn } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { type Decompose, DecomposePanel } from '../base/DecomposePanel';
import { lookOf } from './describe';
import { PRECIOUS } from './growing';
import { ArtifactDetailPanel } from './OtherPlayerArtifactDetailPanel';
import { type Artifact, inOrder, qualityOf, TYPES } from './rules';

const TITLE = 30035012; // 分解
const RETURNS = 30032778; // 分解后将得到
const PRECIOUS_TOO = 30032744; // 其中有七品法宝，分解后无法恢复。确定继续吗？
const GROWN_TOO = 30032797; // 其中有培养已久的珍贵法宝，请确认。
const PLANNED = 30096007; // 该法宝正在方案中使用
const NOTHING = 30032739; // 请先选择一件法宝
/** Values from which dismantling requires typing a number: level and stars. */
const [GROWN, STARS] = [30, 4];
const tables = () => GameModules.Config;

/**
 * Quality is required, and then one sign of effort is enough: level 30 without stars counts, level
 * 29 with 3 stars and no quenching does not.
 */
const isGrown = (artifact: Artifact): boolean =>
  qualityOf(tables(), artifact) >= PRECIOUS &&
  (artifact.attr.level >= GROWN || artifact.skillLv >= STARS || artifact.quenchLv > 0);

/** Asks once for each reason why the player might regret it. */
function askAndSend(artifacts: readonly Artifact[], returns: readonly Stack[]): void {
  const { ArtifactModel: model } = GameModules;
  const send = (): void => model.sendArtifactDecompose(artifacts.map(({ uid }) => uid));
  const isPrecious = artifacts.some((artifact) => qualityOf(tables(), artifact) >= PRECIOUS);
  const asksNumber = (): void => {
    if (artifacts.some(isGrown))
      // Wait until the window of the previous question is closed.
      TimerManager.ins().doNext(() => UserWarn.ins().showInputText({ func: send }, text(GROWN_TOO)), model);
    else send();
  };
  const askPrecious = (): void =>
    askInTurn([isPrecious && { text: text(PRECIOUS_TOO), key: 'ArtifactDecompose' }], asksNumber);
  // With an empty refund there are no materials to list, so a plain question replaces the one with
  // the list.
  if (returns.length) askCostOnceADay('ArtifactDecompose', text(RETURNS), returns, askPrecious);
  else askInTurn([{ text: say('分解所选法宝不会得到任何材料。确定继续吗？') }], askPrecious);
}

/** Dismantles artifacts into upgrade materials. */
export class ArtifactDecompose extends DecomposePanel<Artifact> {
  static override NAME = TITLE;
  /**
   * Each of these changes what can be offered: artifacts leave, are locked or unlocked, or arrive.
   */
  protected override events = [MessageDef.ARTIFACT_DECOMPOSE, MessageDef.ARTIFACT_LOCK, MessageDef.ARTIFACT_ADD];

  protected override decompose(): Decompose<Artifact> {
    const { ArtifactModel: model, PresetModel: plans } = GameModules;
    // Artifacts that are only part of a preset stay in the list, but are grayed and refused with a
    // message. Equipped ones are left out by the filter below.
    const isUsed = ({ uid }: Artifact): boolean => !!plans?.IsArtifactUsed(uid);
    /** The weakest first. */
    const free = () =>
      inOrder(
        tables(),
        TYPES.flatMap((type) => model.getArtifactInfo()[type] ?? []).filter(
          ({ uid, lock }) => !lock && !model.checkArtifactIsEquipped(uid),
        ),
      ).reverse();
    return {
      items: free,
      keyOf: ({ uid }) => uid,
      // The overrides must follow lookOf() in the spread, otherwise its badge would win over the
      // mark for used artifacts.
      look: (artifact) => ({
        ...lookOf(artifact),
        ...(isUsed(artifact) && { badge: undefined, used: true, gray: true }),
        tell: () => void openWindow(ArtifactDetailPanel, artifact),
      }),
      qualityOf: (artifact) => qualityOf(tables(), artifact),
      upTo: [
        { quality: 0, text: 30035013 }, // 快速选择
        { quality: 4, text: 30035014 }, // 四品及以下
        { quality: 6, text: 30035015 }, // 六品及以下
        { quality: 7, text: 30035016 }, // 七品及以下
      ],
      // Quenched artifacts are spared whatever their quality.
      isSpared: ({ quenchLv }) => quenchLv > 0,
      refusal: (artifact) => (isUsed(artifact) ? PLANNED : undefined),
      // The refund is worked out from the player's current records, by uid, and not from the
      // objects in the list.
      returns: (chosen) => model.getArtifactsDecomposeMaterial(chosen.map(({ uid }) => uid)),
      send: askAndSend,
      nothing: NOTHING,
      rule: say('没有佩戴、也没有锁定的法宝，才可以分解'),
    };
  }
}
