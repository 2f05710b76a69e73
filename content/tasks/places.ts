import { System } from '../../src/core/ids';
import { Guides, pointsTo } from './guides';
import { TaskKind } from './kinds';

/** The part of a task's row that opens this place. */
export const wayTo = (jump: number) => ({ guide: 2, guideValue: jump, guideValueATest: jump });

/** The windows in which tasks are done: ids of `jumps`. */
const placeOf: { [kind in TaskKind]?: number } = {
  [TaskKind.Fight]: 301,
  [TaskKind.GrowFormation]: 501,
  [TaskKind.GrowSpirit]: 507,
  [TaskKind.Ascend]: 12,
  [TaskKind.RaiseSkills]: 64_001,
  [TaskKind.PassLevel]: 301,
  [TaskKind.SummonBosses]: 16,
  [TaskKind.JoinGuild]: 1010,
  [TaskKind.GiveToGuild]: 1011,
  [TaskKind.HatchPets]: 504,
  [TaskKind.MergePets]: 504,
  [TaskKind.RefineBloodlines]: 5122,
  [TaskKind.BrewPills]: 2021,
  [TaskKind.MeetElves]: 5144,
  [TaskKind.RaiseElves]: 514,
  [TaskKind.RaiseArtifacts]: 505,
  [TaskKind.ForgeArtifacts]: 5053,
  [TaskKind.LightTalents]: 510,
  [TaskKind.SetGems]: 509,
  [TaskKind.CatchFish]: 508,
  [TaskKind.MergeGems]: 5091,
  [TaskKind.OpenCabinets]: 5133,
  [TaskKind.CastLines]: 508,
  [TaskKind.CarrySouls]: 2066,
  [TaskKind.WashSouls]: 2061,
  [TaskKind.SendSouls]: 2064,
  [TaskKind.RaiseSouls]: 2062,
  [TaskKind.CallSouls]: 2065,
  [TaskKind.PlantSeeds]: 201,
  [TaskKind.SendMice]: 2014,
  [TaskKind.DigInMine]: 204,
  [TaskKind.MakeMooncakes]: 1752,
};

/** Tasks that are done on the main screen. A hand shows how. */
const shownBy: { [kind in TaskKind]?: Guides } = {
  [TaskKind.OpenBoxes]: Guides.NextBox,
  [TaskKind.WearPieces]: Guides.NextBox,
  [TaskKind.SellPieces]: Guides.NextBox,
  [TaskKind.MakeHaste]: Guides.Haste,
  [TaskKind.Level]: Guides.Experience,
  [TaskKind.Power]: Guides.Power,
  [TaskKind.ShowFeelings]: Guides.Faces,
  [TaskKind.BoxLevel]: Guides.BoxLevel,
  [TaskKind.BoxStage]: Guides.BoxStage,
};

/** Where the "go" button of a task leads. `jump` and `shown` are for tasks that are not done at the usual place of their kind. */
export function wayOf(kind: TaskKind, jump = placeOf[kind], shown = shownBy[kind]) {
  if (jump) return wayTo(jump);
  return shown ? { ...pointsTo(shown), ...(kind === TaskKind.Level && { needsBreakthrough: 1 }) } : {};
}

/** The system that a task of this kind needs. The treasure box, bosses and the story's fights open by tasks themselves. */
export const systemOf: { [kind in TaskKind]?: System } = {
  [TaskKind.GrowFormation]: System.Formation,
  [TaskKind.GrowSpirit]: System.Spirits,
  [TaskKind.JoinGuild]: System.Guild,
  [TaskKind.GiveToGuild]: System.Guild,
  [TaskKind.HatchPets]: System.Pets,
  [TaskKind.MergePets]: System.Pets,
  [TaskKind.RefineBloodlines]: System.Bloodlines,
  [TaskKind.BrewPills]: System.Alchemy,
  [TaskKind.MeetElves]: System.Elves,
  [TaskKind.RaiseElves]: System.Elves,
  [TaskKind.RaiseArtifacts]: System.Artifacts,
  [TaskKind.ForgeArtifacts]: System.Artifacts,
  [TaskKind.LightTalents]: System.Fate,
  [TaskKind.SetGems]: System.Gems,
  [TaskKind.MergeGems]: System.Gems,
  [TaskKind.CatchFish]: System.Fishing,
  [TaskKind.OpenCabinets]: System.Curios,
  [TaskKind.CarrySouls]: System.PetSouls,
  [TaskKind.WashSouls]: System.PetSouls,
  [TaskKind.SendSouls]: System.PetSouls,
  [TaskKind.RaiseSouls]: System.PetSouls,
  [TaskKind.CallSouls]: System.PetSouls,
  [TaskKind.PlantSeeds]: System.Farm,
  [TaskKind.SendMice]: System.Farm,
  [TaskKind.DigInMine]: System.Mine,
};
