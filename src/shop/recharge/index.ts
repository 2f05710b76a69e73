export { recharge } from './feature';
export { RechargeModel } from './RechargeModel';
export { InfullSelView, RechargeWaySelectWin } from './ways';
