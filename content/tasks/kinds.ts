/** What a task asks for. */
export enum TaskKind {
  /** Boxes that are opened while the task runs. */
  OpenBoxes = 1,
  WearPieces = 2,
  Power = 3,
  BoxLevel = 4,
  BoxStage = 5,
  Level = 6,
  /** A level of the story, passed or not. */
  PassLevel = 7,
  SummonBosses = 8,
  /** Presses of the chest while it is being opened. */
  MakeHaste = 9,
  ShowFeelings = 10,
  Fight = 11,
  SellPieces = 12,
  /** Fights of today in the arena of the own world. */
  FightInArena = 13,
  GrowFormation = 14,
  GrowSpirit = 15,
  HatchPets = 20,
  MergePets = 21,
  /** A pet carries one. */
  CarrySouls = 61,
  WashSouls = 62,
  SendSouls = 63,
  /** By a star; bad luck does not count. */
  RaiseSouls = 64,
  /** In their wood, with an incense or without. */
  CallSouls = 65,
  RefineBloodlines = 71,
  /** Whether they succeed or not. */
  BrewPills = 72,
  /** Elves that he has now, and stars that they have got. */
  MeetElves = 75,
  RaiseElves = 76,
  /** By a level; a failure does not count. */
  RaiseArtifacts = 80,
  ForgeArtifacts = 81,
  /** All that are lit or laid now. */
  LightTalents = 85,
  SetGems = 86,
  MergeGems = 87,
  /** Purchases in the market of curios. */
  OpenCabinets = 90,
  /** Once a batch; a failure does not count. */
  MakeMooncakes = 95,
  /** He is in one now. */
  JoinGuild = 101,
  GiveToGuild = 102,
  BlessGuild = 103,
  HelpMembers = 104,
  /** Fights of today against its boss. */
  HuntWithGuild = 105,
  CheerHunters = 106,
  TalkInGuild = 107,
  /** Fights of today for a place on the ladder of the own world. */
  ClimbLadder = 120,
  /** Fights for a place in the audition of the top arena, and stakes on players of its race. */
  FightForPlaces = 121,
  BackPlayers = 122,
  /** Fights of this season's race. */
  WinRaces = 123,
  HonourChampion = 124,
  /** In the hall of heroes; five come each time. */
  SummonHeroes = 130,
  /** Won stages, runs that have ended, and purchases in the team fight. */
  WinTeamFights = 140,
  EndTeamRuns = 141,
  BuyForTeam = 142,
  /** Money, in hundredths of a yuan. */
  Pay = 202,
  /** What is done in the players' circle of a host. */
  CircleLikes = 30,
  CircleComments = 31,
  CircleOfficialLikes = 32,
  CircleOfficialComments = 33,
  CirclePosts = 34,
}
