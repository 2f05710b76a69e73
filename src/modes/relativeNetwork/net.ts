import type { XY } from '../../core/random/MathUtils';

export interface Person {
  /** Id within the chapter. */
  chat: number;
  nameID: number;
  icon: string;
  /** Position relative to the centre of the network. */
  pos: [x: number, y: number];
  link?: { line: number; desc: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/relativeNetwork': {
      RelationshipNetChapterConfig: Rows<{ id: number; timeLimit: number }>;
      RelationshipNetBaseConfig: { upSecond: number };
      /** By chapter, then by index in the list. */
      RelationshipNetLineConfig: Rows<Rows<Person>>;
    };
  }
}

/** A line between two people. */
export interface Relation extends XY {
  length: number;
  /** Angle in degrees; 0 points from left to right. */
  rot: number;
  desc: number;
  isMutual: boolean;
}

const linkTo = (from: Person, { chat }: Person) => from.link?.find(({ line }) => line === chat);

/** Returns one line for each related pair. If both people have a description, the first one's is used. */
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

/** Returns two related people who are both without a place, if there are any. */
export function hintFor(left: readonly Person[], random: () => number): [Person, Person] | undefined {
  for (const person of left) {
    const others = left.filter((other) => other !== person && linkTo(person, other));
    if (others.length) return [person, others[Math.floor(random() * others.length)]];
  }
  return undefined;
}
