/** Requests that the robot's taps do not cause, by reason. */
const reasons = {
  'the game sends them itself, some only after a failure':
    'boxStageCheck fashionTimeUp homeUpgrades hubGameInfo islandTrack mapFly',
  'only some hosts offer them': `hostName socialReward subscriptions subscribeSwitch advertResult templeGames
    circleData circleDeeds circleFirstReward circleSignReward firstInviteReward dayShareReward inviteReward inviteRebate
    shared shareReward allShareRewards horseRaceGroupChat`,
  'the operator enables them, or opens another server': 'activityRebate reportFight returnMove returnWelcome',
  'they need another player': `dungeonDuel dungeonAcceptDuel islandDismiss islandOrderAttack islandOrderMove
    horseRaceEnter playerSummaries rivalPlayerDetail`,
  'the robot does not understand the recipe': 'makeMooncake',
  'for developers': 'deliverTestOrder',
};

export const untapped: readonly string[] = Object.values(reasons).flatMap((names) => names.split(/\s+/));
