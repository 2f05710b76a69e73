import { DoubleTowerSkillConst } from '../../constants';

/** Times at which buffs act. */
export const Trigger = DoubleTowerSkillConst.TriggerTimeType;
