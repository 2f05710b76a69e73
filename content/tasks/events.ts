import type { TaskKind } from './kinds';
import { placeOf } from './places';

/** A task of an event: what it counts, how much of it, what it brings, where it leads, and 1 when it is there anew each day. */
export interface EventTask {
  kind: TaskKind;
  target: number;
  reward?: [item: number, count: number];
  jump?: number;
  cycle?: number;
}

/** Their rows in `TaskConfig`, with ids and texts that follow one another. */
export const eventTasks = (firstId: number, firstText: number, tasks: readonly EventTask[]) =>
  Object.fromEntries(
    tasks.map(({ kind, target, reward, jump = placeOf[kind], cycle = 0 }, i) => [
      firstId + i,
      {
        id: firstId + i,
        type: 0,
        textId: firstText + i,
        activeId: kind,
        taskValue1: target,
        updateCycle: cycle,
        reward: reward ? [{ id: reward[0], count: reward[1] }] : [],
        preId: 0,
        nextId: 0,
        ...(jump && { guide: 2, guideValue: jump, guideValueATest: jump }),
      },
    ]),
  );
