import type { XY } from '../../core/random/MathUtils';

export interface Person {
  /** Id within the chapter. */
  chat: number;
  nameID: number;
  icon: string;
  /** Place of the person, from the centre of the net. */
  pos: [x: number, y: number];
  link?: { line: number; desc: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/relativeNetwork': {
      RelationshipNetChapterConfig: Rows<{ id: number; timeLimit: number }>;
      RelationshipNetBaseConfig: { upSecond: number };
      /** People by chapter and place in the list. */
      RelationshipNetLineConfig: Rows<Rows<Person>>;
    };
  }
}

/** A line of the net from one person to another. */
export interface Relation extends XY {
  length: number;
  /** Angle in degrees, from left to right 0. */
  rot: number;
  desc: number;
  isMutual: boolean;
}

const linkTo = (from: Person, { chat }: Person) => from.link?.find(({ line }) => line === chat);

/** One line for each pair. Where both name each other, the words of the first one count. */
export function relationsOf(people: readonly Person[]): Relation[] {
  return people.flatMap((from, i) =>
    people.flatMap((to, j) => {
      const link = linkTo(from, to);
      const isMutual = !!linkTo(to, from);
      if (!link || i === j || (isMutual && j < i)) return [];
      const [x, y] = [to.pos[0] - from.pos[0], to.pos[1] - from.pos[1]];
      return {
        x: from.pos[0] + x / 2,
        y: from.pos[1] + y / 2,
        length: Math.hypot(x, y),
        rot: (Math.atan2(y, x) * 180) / Math.PI,
        desc: link.desc,
        isMutual,
      };
    }),
  );
}

/** Two people who are both still missing, and who are related. */
export function hintFor(left: readonly Person[], random: () => number): [Person, Person] | undefined {
  const person = left.find(({ link }) => link?.length);
  if (!person) return undefined;
  const { line } = person.link![Math.floor(random() * person.link!.length)];
  const other = left.find(({ chat }) => chat === line);
  return other && [person, other];
}
