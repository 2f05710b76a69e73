/**
 * Numbers of the messages that the operator's server names in its own way. They begin at 64000 here, so that they meet no other; an
 * operator sets the real ones in this place.
 */
export const Own = {
  // pushes
  playerInfo: 64000,
  playerLevel: 64001,
  playerDay: 64002,

  // requests
  itemReward: 64100,
  commentGift: 64101,
  playerDetail: 64102,
  playerDetailCross: 64103,
  changeBattlePlan: 64104,
  planRename: 64105,
  changeFashion: 64110,
  changeSuit: 64111,
  dressStarUp: 64112,
  suitColorUnlock: 64113,
  fashionChangeSet: 64114,
  fashionPlanRename: 64115,
  purchaseEmojiGroup: 64116,
  kungfuSkillSequence: 64120,
  resetKungfuSkill: 64121,
  kungfuSwitch: 64122,
  kungfuSkillUpgrade: 64123,
  formationUpgrade: 64130,
  saleItem: 64140,
  rename: 64150,
  changeBirth: 64151,
  silencePrivilege: 64152,
  subscribeSwitch: 64153,
  triggerPackage: 64160,
  monthCardRewards: 64161,
  advertResult: 64170,
  advertReward: 64171,
  boxLevelUp: 64180,
  boxStageUp: 64181,
  boxLevelSkip: 64182,
  stageCheck: 64183,
  towerSweep: 64184,
  chapterReward: 64185,
} as const;
