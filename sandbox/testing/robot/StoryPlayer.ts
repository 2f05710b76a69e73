import { TaskKind } from '../../../content/tasks/kinds';
import { GameModules } from '../../../src/core/modules/GameModules';
import { text } from '../../../src/core/text/words';
import type { Button, DisplayObject } from '../../../src/engine';
import type { TaskRow } from '../../../src/shop/tasks/rules';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { isGolden } from './Experience';
import { FIGHTS, fits, MAIN } from './names';
import { controlsIn, isGrey, nameOf, pointedIn } from './screen';
import { Traveller } from './Traveller';

const [STORY, FIRST] = [1, 10_001];
/** Number of taps for a task, and for each unit of its target, after which the player is lost. */
const [PATIENCE, EACH] = [24, 8];
/** Number of taps on a control without progress after which the player looks for another way. */
const DULL = 5;
const MORNING = 10;
/** Golden buttons of announcements. */
const ELSEWHERE = /去看看/;

const BOX = [/EquipReplaceView\.(replace|sale)Btn/, /EquipMatrixView\.saleAllBtn/, /BoxLayer\.touchGroup1/];

/** Controls that mean what a task asks for, by name and caption. Hands and golden buttons are enough for the other tasks. */
export const ways: { [kind in TaskKind]?: RegExp[] } = {
  [TaskKind.OpenBoxes]: BOX,
  [TaskKind.WearPieces]: BOX,
  [TaskKind.MakeHaste]: BOX,
  [TaskKind.SummonBosses]: BOX.slice(0, 2),
  [TaskKind.DigInMine]: [/^MineMainBaseBlock/],
  [TaskKind.ShowFeelings]: [/MainPopupEmojiItem/],
  [TaskKind.BoxLevel]: [/btnBuyExp/, /btnLevelUp/, /btnSkip/, /btnOK/],
  [TaskKind.HatchPets]: [/eggBtn/],
  [TaskKind.MergePets]: [/autoComposeBtn/],
  [TaskKind.JoinGuild]: [/allBtn/],
  [TaskKind.ForgeArtifacts]: [/selectBtn/, /ArtifactSelectItem/],
  [TaskKind.MeetElves]: [/ElfSummonView\.oneBtn/],
  [TaskKind.RaiseElves]: [/ElfHeroCell/],
  [TaskKind.LightTalents]: [/FateNewTalentPointItem/, /confirmBtn 解锁/],
  [TaskKind.CatchFish]: [/castBtn|FishMainPanel\.touchGroup/, /FishRewardPanel\.(put|sell|sale|replace)/],
  [TaskKind.OpenCabinets]: [/house1/, /buyBtn/],
  [TaskKind.CarrySouls]: [/PetSoulSelectItem (?!.*不合)/],
  [TaskKind.RaiseSouls]: [/oneKeyBtn/],
  [TaskKind.SetGems]: [/GemFieldCell .*级/, /putOnBtn/],
  [TaskKind.MergeGems]: [/oneKeyComposeBtn/],
  [TaskKind.PlantSeeds]: [/harvestBtn/, /LandBlockItem\.plantBtn/],
  [TaskKind.SendMice]: [/LandMainPanel\.stealBtn/, /LandStealItem\.goBtn/, /LandBlockItem\.stealBtn/],
};

/** Does the tasks of the story: taps the task, then what its window offers. Owns only what the tasks before have given him. */
export class StoryPlayer extends Traveller {
  /** Control → number of taps since the last progress. */
  private readonly taps = new Map<string, number>();

  private get task() {
    return this.playing.me.tasks[STORY].at(-1)!;
  }

  private get isRunning(): boolean {
    return this.task.status === TaskStatus.Running;
  }

  /** Does the tasks from one number to another. Returns those that he could not do. */
  async follow(from: number, to: number): Promise<string[]> {
    const failed: string[] = [];
    await this.playing.gm(`story ${from}`);
    for (let { task } = this; task.id < FIRST + to && task.status !== TaskStatus.Rewarded; task = this.task) {
      const row = GameModules.TaskModel.rowOf(task.id)!;
      const name = `${row.id} ${text(row.textId)}`;
      this.log(`— ${name}`);
      if (!this.isRunning || (await this.doTask(row))) await this.tapTask();
      else {
        failed.push(name);
        if (!row.nextId) break;
        await this.playing.gm(`story ${row.nextId - FIRST + 1}`);
      }
    }
    return failed;
  }

  private async doTask({ id, activeId, taskValue1 }: TaskRow): Promise<boolean> {
    if (await this.skipDays(activeId, taskValue1)) await this.playing.gm(`story ${id - FIRST + 1}`);
    this.taps.clear();
    if (this.isRunning) await this.tapTask();
    for (let taps = 0; this.isRunning && taps < PATIENCE + EACH * taskValue1; taps++) {
      const { progress } = this.task;
      await this.step(activeId);
      if (this.task.progress !== progress) this.taps.clear();
    }
    return !this.isRunning;
  }

  /** Raises levels, stages and power by console. Of many boxes, bosses and stones, leaves only the last one. Returns whether the task is done. */
  private async skipDays(kind: TaskKind, value: number): Promise<boolean> {
    const { me, gm } = this.playing;
    switch (kind) {
      case TaskKind.Level:
        await gm(`level ${value}`);
        return true;
      case TaskKind.PassLevel:
        await gm(`chapter ${value + 1}`);
        return true;
      case TaskKind.Power:
        await gm(`dress ${me.level} 7`);
        return true;
      case TaskKind.BoxStage:
        me.box.tier = Math.max(value, me.box.tier);
        return true;
      case TaskKind.BoxLevel:
        if (value > 3) me.box.level = Math.max(value, me.box.level);
        return value > 3;
      case TaskKind.Ascend:
        for (const line of ['give 3 100000', 'tasks realm']) await gm(line);
        return false;
      case TaskKind.SummonBosses:
        // Some summons are free each day.
        await this.sleep(MORNING);
    }
    const isLong = [TaskKind.OpenBoxes, TaskKind.SummonBosses, TaskKind.DigInMine].includes(kind) && value > 2;
    if (isLong) this.task.progress = value - 1;
    return false;
  }

  private async tapTask(): Promise<void> {
    await this.goBackTo(MAIN);
    const part = controlsIn(this.front, this.playing.stage).find((one) => /MainTaskLayer/.test(nameOf(one)));
    if (part) await this.touch(part);
    await this.playing.pass(1);
  }

  private async step(kind: TaskKind): Promise<void> {
    const part = this.next(kind);
    const front = this.windows.at(-1)!;
    if (part) await this.touch(part);
    else if (FIGHTS.test(front)) await this.watchFight();
    else if (front === MAIN) await this.tapTask();
    else {
      // Something may still move or open.
      await this.playing.pass(2, 5);
      if (!this.next(kind)) await this.leave();
    }
  }

  /** What a hand shows, a control that means the task, or a golden button: the one that was tapped least. */
  private next(kind: TaskKind): DisplayObject | undefined {
    const { stage } = this.playing;
    const pointed = pointedIn(stage)?.part;
    const parts = controlsIn(this.front, stage).filter(
      (part) => !isGrey(part) && (part as Partial<Button>).enabled !== false && this.tapsOn(part) < DULL,
    );
    const choices = [
      pointed ? [pointed] : [],
      ...(ways[kind] ?? []).map((name) => parts.filter((part) => fits(part, name))),
      parts.filter((part) => isGolden(part) && !fits(part, ELSEWHERE)),
    ].filter(({ length }) => length);
    const tapsOnAll = (all: DisplayObject[]) => all.reduce((sum, part) => sum + this.tapsOn(part), 0);
    const [choice = []] = choices.sort((one, other) => tapsOnAll(one) - tapsOnAll(other));
    return choice.sort((one, other) => this.tapsOn(one) - this.tapsOn(other))[0];
  }

  private tapsOn(part: DisplayObject): number {
    return this.taps.get(this.placeOf(part)) ?? 0;
  }

  /** Cells of a list may differ only by their place. */
  private placeOf(part: DisplayObject): string {
    const { x, y } = part.localToGlobal(0, 0);
    return `${this.keyOf(part)} ${Math.round(x)} ${Math.round(y)}`;
  }

  private async touch(part: DisplayObject): Promise<void> {
    const hand = pointedIn(this.playing.stage);
    const isShown = hand?.part === part;
    this.taps.set(this.placeOf(part), this.tapsOn(part) + 1);
    this.log(`${isShown ? 'The hand shows: ' : ''}${this.keyOf(part)}`);
    await this.finger.use(part, isShown ? hand : this.finger.placeOn(part));
    // The hand moves on.
    if (isShown) await this.playing.pass(1);
  }
}
