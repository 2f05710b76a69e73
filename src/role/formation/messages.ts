import type { FormationInfo } from './rules';

export type GradeReply = Pick<FormationInfo, 'grade' | 'level' | 'exp'>;

declare module '../../net/protocol/messages' {
  interface Requests {
    formationEquip(fields: { id: number }): { id: number };
    /** Uses feathers, as many as `used`. `up`: a level was gained. */
    formationUpgrade(fields: { count: number }): GradeReply & { up?: boolean; used: number };
    formationUpgradeGrade(fields: object): GradeReply;
    /** The price of wings that the player does not own. */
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
