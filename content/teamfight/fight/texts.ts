import type { Ability } from './rules';
import { ECHO, toldOf, toldThings } from './tables';
import { echoes } from './things';

/** What it says, with its numbers: those of one level, or of all. */
const filled = ({ says, amounts }: Ability, level?: number): string =>
  says.replace(/\{(\d)\}/g, (_, at) => {
    const { levels, isShare } = amounts[Number(at)];
    return (level ? [levels[level - 1]] : levels).map((value) => `${value}${isShare ? '%' : ''}`).join('/');
  });

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    [...[...toldOf.values()].flat(), ...toldThings].flatMap(({ ability, name, text }) => [
      [name, ability.name],
      [text, ability.says],
    ]),
  ),
  ...Object.fromEntries(toldThings.map(({ ability, text }) => [text + 1, filled(ability)])),
  ...Object.fromEntries(
    echoes.flatMap((echo, at) =>
      [1, 2, 3].flatMap((level) => {
        const id = ECHO + at * 10 + level * 2;
        const words = filled(echo, level);
        return [
          [id, words],
          [id + 1, `${level + 1}名：${words}`],
        ];
      }),
    ),
  ),
};
