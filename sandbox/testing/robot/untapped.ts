/** Requests that the robot's taps do not cause, by reason. */
const reasons = {
  'the game sends them itself': 'fashionTimeUp boxStageCheck homeUpgrades mapFly',
  'only some hosts offer them': `hostName socialReward subscriptions subscribeSwitch advertResult templeGames
    circleData circleDeeds circleFirstReward circleSignReward firstInviteReward dayShareReward inviteReward inviteRebate
    shared shareReward allShareRewards`,
  'they need another player': `dungeonDuel dungeonAcceptDuel islandDismiss islandOrderAttack islandOrderMove`,
  'for developers': 'deliverTestOrder',
};

export const untapped: readonly string[] = Object.values(reasons).flatMap((names) => names.split(/\s+/));
