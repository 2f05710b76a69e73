export { TeamFightBagPanel, TeamFightBagPanelTipItem } from './TeamFightBagPanel';
