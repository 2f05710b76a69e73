/** The actions or values that a task counts. */
export enum TaskKind {
  /** Boxes opened while the task is active. */
  OpenBoxes = 1,
  WearPieces = 2,
  Power = 3,
  BoxLevel = 4,
  BoxStage = 5,
  Level = 6,
  /** A level of the story, passed or not. */
  PassLevel = 7,
  SummonBosses = 8,
  /** Taps on the chest while it is being opened. */
  MakeHaste = 9,
  ShowFeelings = 10,
  Fight = 11,
  SellPieces = 12,
  /** Today's fights in the arena of the player's own server. */
  FightInArena = 13,
  GrowFormation = 14,
  /** All upgrade steps of the companions so far. */
  GrowSpirit = 15,
  /** Breakthroughs to a new stage. */
  Ascend = 16,
  /** The levels that the player has added to his kung-fu skills. */
  RaiseSkills = 17,
  HatchPets = 20,
  MergePets = 21,
  /** Pets that carry a soul. */
  CarrySouls = 61,
  WashSouls = 62,
  SendSouls = 63,
  /** Counts new stars, not failed attempts. */
  RaiseSouls = 64,
  /** On the hunting ground, with or without incense. */
  CallSouls = 65,
  RefineBloodlines = 71,
  /** Including failed attempts. */
  BrewPills = 72,
  /** The elves that the player has, and their total stars. */
  MeetElves = 75,
  RaiseElves = 76,
  /** The levels added to the player's best artifact so far. */
  RaiseArtifacts = 80,
  ForgeArtifacts = 81,
  /** The current number of active talents and placed gems. */
  LightTalents = 85,
  SetGems = 86,
  MergeGems = 87,
  /** All fish that the player ever caught. */
  CatchFish = 88,
  /** Purchases in the curio market. */
  OpenCabinets = 90,
  /** Counts each piece, but no failed attempts. */
  MakeMooncakes = 95,
  /** Whether the player is in a guild now. */
  JoinGuild = 101,
  /** Today's donations. */
  GiveToGuild = 102,
  BlessGuild = 103,
  HelpMembers = 104,
  /** Today's fights against the guild boss. */
  HuntWithGuild = 105,
  CheerHunters = 106,
  TalkInGuild = 107,
  /** Fights for a rank on the player's own server, and sweeps. */
  ClimbLadder = 120,
  /** Fights for a rank in the qualification of the top arena, and sweeps; bets in its tournament. */
  FightForPlaces = 121,
  BackPlayers = 122,
  /** Fights of this season's race. */
  WinRaces = 123,
  HonourChampion = 124,
  /** In Valhalla. Each summon brings five heroes. */
  SummonHeroes = 130,
  /** Won stages, finished runs and purchases in the team fight. */
  WinTeamFights = 140,
  EndTeamRuns = 141,
  BuyForTeam = 142,
  /** Ranked horse races of this season: all, those among the first two, and won ones. */
  RideRankedRaces = 150,
  LeadRankedRaces = 151,
  WinRankedRaces = 152,
  /** Fishing lines cast, including those without a catch. */
  CastLines = 160,
  /** Copies that stand in the homeland after a change of its layout and did not before. */
  PlaceBuildings = 170,
  /** Started upgrades of workshops, and new stars of decorations. */
  RaiseBuildings = 171,
  /** The current level of the homeland. */
  HomeLevel = 172,
  PlantSeeds = 175,
  /** Mice sent to the farms of others. */
  SendMice = 176,
  /** Strokes in the mine, with any tool. */
  DigInMine = 177,
  /** Money in 1/100 yuan. */
  Pay = 202,
  /** Activity in the players' community of a host. */
  CircleLikes = 30,
  CircleComments = 31,
  CircleOfficialLikes = 32,
  CircleOfficialComments = 33,
  CirclePosts = 34,
}
