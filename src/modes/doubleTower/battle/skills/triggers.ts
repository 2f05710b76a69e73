import { DoubleTowerSkillConst } from '../../constants';

/** Activation times of buffs. */
export const Trigger = DoubleTowerSkillConst.TriggerTimeType;
