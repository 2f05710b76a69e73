export { ActivationPassBuyWin, ActivationPassPanel } from './ActivationPassPanel';
export { ActivityActivationData } from './ActivityActivationData';
export { activation } from './feature';
