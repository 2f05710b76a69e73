import type { FormationInfo } from './rules';

export type GradeReply = Pick<FormationInfo, 'grade' | 'level' | 'exp'>;

declare module '../../net/protocol/messages' {
  interface Requests {
    formationEquip(fields: { id: number }): { id: number };
    /** Uses up so many feathers. `up`: a level was reached. */
    formationUpgrade(fields: { count: number }): GradeReply & { up?: boolean };
    formationUpgradeGrade(fields: object): GradeReply;
    /** One place, or with −1 all that can be paid. 1: nothing has worked. */
    formationEnchant(fields: { index: number }): { result: number; enchant: number[] };
  }
  interface Pushes {
    formation: FormationInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    FORMATION_CHANGE_SELECT: [id: number];
  }
}
