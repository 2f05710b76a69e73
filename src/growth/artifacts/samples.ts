/*
 * Supplies opening arguments for artifact windows, keyed by window name. They are functions, so
 * the model is read, and the sample record stored, only when one is called.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { putRecord } from '../base/records';
import type { Artifact } from './rules';

/**
 * Requires that the player has a main artifact.
 */
const first = () => GameModules.ArtifactModel.getMainArtifactData()!;

/** Adds a fully upgraded artifact on the client only. */
function grown(): Artifact {
  const artifact = {
    ...first(),
    uid: 999_999,
    id: 16_711,
    attr: { type: 105, value: 1400, level: 60 },
    skillGroup: 1,
    skillLv: 4,
    quenchLv: 1,
    element: 4,
    eSkillGroup: 14,
  };
  // Windows that receive only a uid look the artifact up in the model, so it must be stored there
  // first.
  putRecord(GameModules.ArtifactModel.getArtifactInfo()[1], artifact);
  return artifact;
}

export const samples: Samples = {
  ArtifactForgeSkillListShow: () => [first().uid],
  ArtifactQuenchPanel: () => [grown().uid],
  ArtifactQuenchRefreshPanel: () => [grown().uid],
  ArtifactQuenchResultPanel: () => [grown()],
  ArtifactDetailPanel: () => [grown()],
  ChatArtifactDetailPanel: () => [grown()],
  OtherPlayerArtifactDetailPanel: () => [{ 1: grown(), 2: first() }, { attrMap: { 3: 40 } }],
};
